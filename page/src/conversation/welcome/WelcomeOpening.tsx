import type { AvatarSubject } from '../../avatar/BotAvatar';
import { ShapeMascot } from '../../avatar/ShapeMascot';
import { useT } from '../../text/translation';

/** The main assistant waves to somebody whose crew is new. */
export function WelcomeOpening({ bot }: { bot: AvatarSubject }) {
  const t = useT();
  return (
    <div
      data-welcome-opening
      className="flex flex-col items-center gap-1.5 px-6 pt-10 pb-8 text-center"
    >
      <div aria-hidden className="tovrane-welcome-mascot mb-3 size-24">
        <ShapeMascot
          name={bot.name}
          color={bot.avatarColor}
          shape={bot.avatarShape}
          activity="greeting"
          detail
        />
      </div>
      <h2 className="tovrane-welcome-title text-2xl font-semibold tracking-tight">
        {t('experience.welcome.welcome')}
      </h2>
      <p className="max-w-95 text-muted">{t('experience.welcome.everyTaskCrewAndResult')}</p>
    </div>
  );
}
