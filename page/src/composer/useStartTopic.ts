import { useConversation } from '../chat/ConversationContext';
import { apiFailureText } from '../crew/model/apiFailureText';
import { useCrew } from '../live/CrewContext';
import { useCrewReport } from '../navigation/CrewReport';
import { translate } from '../text/translation';

/** What came before stays to be read, and the bot no longer hears of it. */
export function useStartTopic(botId: string) {
  const { startTopic } = useCrew();
  const { appendStoredRow } = useConversation();
  const { setBotActionFailure } = useCrewReport();
  return async () => {
    setBotActionFailure(null);
    const result = await startTopic(botId);
    if (result.ok) appendStoredRow(result.value);
    else setBotActionFailure(apiFailureText(result.failure, translate));
  };
}
