import { Button } from '@heroui/react';
import { CalendarClock, Eye, Monitor, Plug, Plus, type LucideIcon } from 'lucide-react';
import { AVATAR_COLORS } from '../avatar/avatarColors';
import { ShapeMascot } from '../avatar/ShapeMascot';
import type { MessageKey } from '../text/messages';
import { useT } from '../text/translation';

interface FirstBotCard {
  Icon: LucideIcon;
  title: MessageKey;
  body: MessageKey;
}

const FIRST_BOT_CARDS: readonly FirstBotCard[] = [
  {
    Icon: Monitor,
    title: 'bots.firstBotWelcome.itsOwnComputer',
    body: 'bots.firstBotWelcome.eachBotWorksOnA',
  },
  {
    Icon: Eye,
    title: 'bots.firstBotWelcome.learnsByWatchingYou',
    body: 'bots.firstBotWelcome.doATaskOnceWhile',
  },
  {
    Icon: Plug,
    title: 'bots.firstBotWelcome.connectsToYourTools',
    body: 'bots.firstBotWelcome.pluginsGiveItAccessTo',
  },
  {
    Icon: CalendarClock,
    title: 'bots.firstBotWelcome.worksOnASchedule',
    body: 'bots.firstBotWelcome.routinesLetItCheckReport',
  },
];

/** What stands in the main column until the person has a first bot. */
export function FirstBotWelcome({ onCreateBot }: { onCreateBot(): void }) {
  const t = useT();
  return (
    <div className="flex size-full overflow-y-auto p-6">
      <section
        aria-labelledby="first-bot-welcome"
        className="m-auto grid w-full max-w-150 justify-items-center text-center"
      >
        <WelcomeMascots />
        <h1 id="first-bot-welcome" className="mt-6 text-2xl font-semibold tracking-tight">
          {t('bots.firstBotWelcome.createYourFirstBot')}
        </h1>
        <p className="mt-2 max-w-110 text-balance text-muted">
          {t('bots.firstBotWelcome.aBotIsAnAi')}
        </p>
        <ul className="mt-8 grid w-full grid-cols-2 gap-3 text-start">
          {FIRST_BOT_CARDS.map(({ Icon, title, body }) => (
            <li key={title} className="rounded-2xl border border-border bg-surface p-4">
              <span className="grid size-8 place-items-center rounded-lg border border-border bg-surface-secondary text-accent">
                <Icon aria-hidden className="size-4" />
              </span>
              <h2 className="mt-3 text-base font-medium">{t(title)}</h2>
              <p className="mt-1 line-clamp-3 text-sm text-muted">{t(body)}</p>
            </li>
          ))}
        </ul>
        <div className="mt-8 flex flex-wrap items-center justify-center gap-x-4 gap-y-2">
          <Button variant="primary" onPress={onCreateBot}>
            <Plus aria-hidden />
            {t('bots.firstBotWelcome.createABot')}
          </Button>
          <span className="text-sm text-muted">{t('bots.firstBotWelcome.orPressN')}</span>
        </div>
      </section>
    </div>
  );
}

/** Three teammates to come. Their names only vary the drawings. */
function WelcomeMascots() {
  return (
    <div aria-hidden="true" className="flex items-end justify-center -space-x-1">
      <span className="size-12">
        <ShapeMascot name="Welcome Wren" shape="egg" color={AVATAR_COLORS[6]} />
      </span>
      <span className="relative z-1 size-18">
        <ShapeMascot
          name="Welcome Ada"
          shape="circle"
          color={AVATAR_COLORS[4]}
          activity="acting"
          detail
        />
      </span>
      <span className="size-12">
        <ShapeMascot name="Welcome Juno" shape="cloud" color={AVATAR_COLORS[0]} />
      </span>
    </div>
  );
}
