import { Description, Input, Label, TextField } from '@heroui/react';
import { TITLE_MAX } from '@tovrane/shared/work';

interface TitleFieldProps {
  label: string;
  placeholder: string;
  value: string;
  onChange(value: string): void;
  maxLength?: number;
  description?: string;
}

/** What a new piece of work is called: the first thing that its dialog asks. */
export const TitleField = ({
  label,
  placeholder,
  description,
  maxLength = TITLE_MAX,
  ...field
}: TitleFieldProps) => (
  <TextField
    {...field}
    maxLength={maxLength}
    autoFocus
    autoComplete="off"
    fullWidth
    className="text-foreground"
  >
    <Label>{label}</Label>
    <Input placeholder={placeholder} />
    {description && <Description>{description}</Description>}
  </TextField>
);
