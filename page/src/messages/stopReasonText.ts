import { translate } from '../text/translation';

/** Why a reply stopped short; null for one that ended as it should. */
export function stopReasonText(stopReason: string | null): string | null {
  switch (stopReason) {
    case null:
    case '':
    case 'stop':
    case 'tool-calls':
      return null;
    case 'interrupted':
      return translate('stop.interrupted');
    case 'length':
      return translate('stop.length');
    case 'content-filter':
      return translate('stop.contentFilter');
    default:
      return translate('stop.unfinished');
  }
}
