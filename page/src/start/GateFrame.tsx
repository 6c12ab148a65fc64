import { lazy, Suspense, type ReactNode } from 'react';
import { useT } from '../text/translation';
import './gate.css';

/** Their drawings would hold up the first text, and most starts are over before they arrive. */
const GateCrew = lazy(async () => {
  await new Promise((resolve) => setTimeout(resolve, 300));
  return import('./GateCrew');
});

const APP_MARK_URL = new URL('./appMark.svg', import.meta.url).href;

/** What every screen before the room stands in. */
export function GateFrame({ children }: { children: ReactNode }) {
  return (
    <div className="tovrane-gate">
      <Suspense>
        <GateCrew />
      </Suspense>
      <div className="window-drag h-12 shrink-0" />
      <main className="tovrane-gate-content">
        <div className="tovrane-gate-card">
          <GateWordmark />
          {children}
        </div>
      </main>
    </div>
  );
}

function GateWordmark() {
  const t = useT();
  return (
    <div className="mb-8 flex flex-col items-center gap-3">
      <img src={APP_MARK_URL} width={64} height={64} alt="" draggable={false} />
      <span className="tovrane-gate-wordmark">{t('launch.launchGate.tovrane')}</span>
    </div>
  );
}
