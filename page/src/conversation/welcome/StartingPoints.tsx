import { withoutDirectionMarks } from '@tovrane/shared/file-name';
import { FileText, Megaphone, Search } from 'lucide-react';
import { PromptSuggestion } from '../../kit/PromptSuggestion';
import { useT } from '../../text/translation';

const STARTING_POINTS = [
  { text: 'experience.welcome.exampleResearchCompetitors', Icon: Search },
  { text: 'experience.welcome.exampleClientUpdate', Icon: FileText },
  { text: 'experience.welcome.exampleLinkedInPost', Icon: Megaphone },
] as const;

/** First tasks for somebody who can't think of one. */
export function StartingPoints({ onCompose }: { onCompose: (text: string) => void }) {
  const t = useT();
  return (
    <PromptSuggestion
      role="group"
      aria-label={t('experience.welcome.startingPoints')}
      className="items-end pt-4"
    >
      {STARTING_POINTS.map(({ text, Icon }) => (
        <PromptSuggestion.Item
          key={text}
          showEndIcon={false}
          onPress={() => onCompose(withoutDirectionMarks(t(text)))}
          className="tovrane-welcome-choice"
        >
          <Icon aria-hidden className="size-4 shrink-0 text-muted" />
          {t(text)}
        </PromptSuggestion.Item>
      ))}
    </PromptSuggestion>
  );
}
