import { Button, ToggleButton, ToggleButtonGroup } from '@heroui/react';
import type { Template } from '@tovrane/shared/templates';
import { ChevronRight, SearchX } from 'lucide-react';
import { Button as PlainButton } from 'react-aria-components/Button';
import { BotAvatar } from '../avatar/BotAvatar';
import { EmptyState } from '../kit/EmptyState';
import { SearchBox } from '../kit/SearchBox';
import { Segment } from '../kit/Segment';
import { useT } from '../text/translation';
import { filterTemplates, templateCategories, type BrowseState } from './browseTemplates';
import { CrewFaces } from './TemplateParts';

interface TemplateBrowserProps {
  templates: readonly Template[];
  browse: BrowseState;
  onBrowse(browse: BrowseState): void;
  onOpen(id: string): void;
}

export function TemplateBrowser({ templates, browse, onBrowse, onOpen }: TemplateBrowserProps) {
  const t = useT();
  const { kind, query, category } = browse;
  const shown = filterTemplates(templates, browse);

  return (
    <div className="flex flex-col gap-4">
      <div className="flex flex-wrap items-center gap-3">
        <Segment
          aria-label={t('experience.templateBrowse.templateType')}
          selectedKey={kind}
          onSelectionChange={(key) => onBrowse({ ...browse, kind: key as Template['kind'] })}
        >
          <Segment.Item id="crew">{t('experience.templateBrowse.crews')}</Segment.Item>
          <Segment.Item id="bot">{t('experience.templateBrowse.bots')}</Segment.Item>
        </Segment>
        <SearchBox
          label={t('experience.templateBrowse.searchTemplates')}
          placeholder={t('experience.templateBrowse.searchByRoleTaskOutcome')}
          value={query}
          onChange={(typed) => onBrowse({ ...browse, query: typed })}
          className="min-w-56 flex-1"
        />
      </div>
      <CategoryChips
        categories={templateCategories(templates)}
        category={category}
        onChange={(chosen) => onBrowse({ ...browse, category: chosen })}
      />
      <p role="status" className="text-xs text-muted">
        <ShownCount
          kind={kind}
          shown={shown.length}
          count={templates.filter((template) => template.kind === kind).length}
        />
      </p>
      {shown.length === 0 ? (
        <NothingFound
          query={query.trim()}
          onClear={() => onBrowse({ ...browse, query: '', category: '' })}
        />
      ) : (
        <ul className="-mx-3 flex flex-col">
          {shown.map((template) => (
            <li key={template.id}>
              <TemplateEntry template={template} onPress={() => onOpen(template.id)} />
            </li>
          ))}
        </ul>
      )}
    </div>
  );
}

interface CategoryChipsProps {
  categories: readonly string[];
  category: string;
  onChange(category: string): void;
}

function CategoryChips({ categories, category, onChange }: CategoryChipsProps) {
  const t = useT();
  return (
    <ToggleButtonGroup
      aria-label={t('experience.templateBrowse.category')}
      isDetached
      size="sm"
      selectionMode="single"
      disallowEmptySelection
      selectedKeys={[category]}
      onSelectionChange={([key]) => onChange(String(key))}
      className="flex-wrap"
    >
      {['', ...categories].map((name) => (
        <ToggleButton key={name} id={name}>
          {name || t('experience.templateBrowse.all')}
        </ToggleButton>
      ))}
    </ToggleButtonGroup>
  );
}

interface ShownCountProps {
  kind: Template['kind'];
  shown: number;
  count: number;
}

function ShownCount({ kind, shown, count }: ShownCountProps) {
  const t = useT();
  if (shown === count) return t(`experience.templateBrowse.${kind}Count`, { count });
  return t(`experience.templateBrowse.${kind}ShownOf`, { shown, count });
}

function NothingFound({ query, onClear }: { query: string; onClear(): void }) {
  const t = useT();
  return (
    <EmptyState>
      <EmptyState.Header>
        <EmptyState.Media variant="icon">
          <SearchX aria-hidden />
        </EmptyState.Media>
        <EmptyState.Title>
          {query
            ? t('experience.templateBrowse.noTemplatesMatch', { query })
            : t('experience.templateBrowse.noTemplatesHereYet')}
        </EmptyState.Title>
        <EmptyState.Description>
          {t('experience.templateBrowse.tryARoleTaskOr')}
        </EmptyState.Description>
      </EmptyState.Header>
      <EmptyState.Content>
        <Button size="sm" variant="secondary" onPress={onClear}>
          {t('experience.templateBrowse.clearSearchFilters')}
        </Button>
      </EmptyState.Content>
    </EmptyState>
  );
}

function TemplateEntry({ template, onPress }: { template: Template; onPress(): void }) {
  const t = useT();
  const { kind, title, summary, bots, tools, memberOf } = template;
  const [bot] = bots;
  const isBot = kind === 'bot' && bot !== undefined;
  const belonging =
    memberOf.length > 0
      ? t('experience.templateBrowse.alsoIn', { list: memberOf.join(', ') })
      : t('experience.templateBrowse.worksOnItsOwn');
  return (
    <PlainButton
      onPress={onPress}
      className="flex w-full cursor-(--cursor-interactive) items-center gap-4 rounded-2xl px-3 py-3 text-start outline-focus transition-colors data-focus-visible:outline-2 data-hovered:bg-default data-pressed:bg-default-hover"
    >
      {isBot && <BotAvatar bot={bot} size="md" />}
      <span className="min-w-0 flex-1">
        <span className="block text-sm font-medium text-foreground">
          {title}
          {isBot && <span className="font-normal text-muted"> · {bot.role}</span>}
        </span>
        <span dir="auto" className="block text-sm text-pretty text-muted">
          {summary}
        </span>
        <span className="mt-1 block text-xs text-muted">
          {isBot ? belonging : bots.map(({ role }) => role).join(' · ')}
        </span>
      </span>
      {!isBot && <CrewFaces bots={bots} />}
      {isBot && tools.length > 0 && (
        <span className="shrink-0 text-end text-xs text-muted max-sm:hidden">
          <span className="block">{t('experience.templateBrowse.supportedTools')}</span>
          <span className="block text-foreground">
            {tools
              .slice(0, 2)
              .map(({ label }) => label)
              .join(' · ')}
          </span>
        </span>
      )}
      <ChevronRight aria-hidden className="size-4 shrink-0 text-muted rtl:-scale-x-100" />
    </PlainButton>
  );
}
