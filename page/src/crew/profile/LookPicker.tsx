import { AvatarShapeSchema, type AvatarShape } from '@tovrane/shared/models';
import { Check } from 'lucide-react';
import { Radio, RadioGroup } from 'react-aria-components/RadioGroup';
import { AVATAR_COLORS } from '../../avatar/avatarColors';
import { ShapeMascot } from '../../avatar/ShapeMascot';
import { useT } from '../../text/translation';
import type { BotProfileDraft } from '../model/botProfileDraft';

interface LookPickerProps {
  draft: BotProfileDraft;
  onChange(draft: BotProfileDraft): void;
}

/** Every shape as the mascot that the bot would be in it; the one under the pointer waves. */
export function ShapePicker({ name, draft, onChange }: LookPickerProps & { name: string }) {
  const t = useT();
  return (
    <RadioGroup
      aria-label={t('bots.botFields.avatarShape')}
      orientation="horizontal"
      value={draft.avatarShape}
      onChange={(shape) => onChange({ ...draft, avatarShape: shape as AvatarShape })}
      className="grid grid-cols-4 gap-1 @sm:grid-cols-8"
    >
      {AvatarShapeSchema.options.map((shape) => (
        <Radio
          key={shape}
          value={shape}
          aria-label={t('bots.avatarShape', { shape })}
          className={({ isSelected, isFocusVisible }) =>
            `grid aspect-square cursor-(--cursor-interactive) place-items-center rounded-xl border transition-[background-color,border-color,scale] duration-150 active:scale-95 motion-reduce:transition-none ${
              isSelected ? 'border-accent bg-accent-soft' : 'border-transparent hover:bg-default'
            } ${isFocusVisible ? 'status-focused' : ''}`
          }
        >
          {({ isHovered, isFocusVisible }) => (
            <span className="size-10">
              <ShapeMascot
                name={name}
                color={draft.avatarColor}
                shape={shape}
                activity={isHovered || isFocusVisible ? 'greeting' : undefined}
              />
            </span>
          )}
        </Radio>
      ))}
    </RadioGroup>
  );
}

/** A colour that is none of these stays the bot's until another is picked. */
export function ColourPicker({ draft, onChange }: LookPickerProps) {
  const t = useT();
  return (
    <RadioGroup
      aria-label={t('bots.botFields.avatarColour')}
      orientation="horizontal"
      value={draft.avatarColor.toLowerCase()}
      onChange={(avatarColor) => onChange({ ...draft, avatarColor })}
      className="mx-auto grid w-full max-w-80 grid-cols-8 justify-items-center"
    >
      {AVATAR_COLORS.map((color) => (
        <Radio
          key={color}
          value={color}
          aria-label={t('bots.avatarColour', { color })}
          style={{ backgroundColor: color }}
          className={({ isSelected, isFocusVisible }) =>
            `grid size-7 cursor-(--cursor-interactive) place-items-center rounded-full text-white transition-[scale] duration-150 hover:scale-110 active:scale-95 motion-reduce:transition-none ${
              isSelected || isFocusVisible ? 'ring-accent ring-offset-2 ring-offset-overlay' : ''
            } ${isFocusVisible ? 'ring-4' : isSelected ? 'ring-2' : ''}`
          }
        >
          {({ isSelected }) =>
            isSelected && <Check aria-hidden className="size-4" strokeWidth={3} />
          }
        </Radio>
      ))}
    </RadioGroup>
  );
}
