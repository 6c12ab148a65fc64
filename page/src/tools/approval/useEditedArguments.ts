import type { Json } from '@tovrane/shared/primitives';
import { useState } from 'react';
import { safeStringify } from '../../messages/toolText';

export interface EditedArguments {
  isEditing: boolean;
  setEditing(isEditing: boolean): void;
  text: string;
  setText(text: string): void;
  isValid: boolean;
  /** What the call would run with, as far as the text can be read. */
  current: unknown;
  /** What the person made of them; undefined while they are the bot's own. */
  changed: Json | undefined;
}

/** Lets the person change what a call is given before they approve it. */
export function useEditedArguments(args: unknown): EditedArguments {
  const [proposed] = useState(() => safeStringify(args, 2));
  const [text, setText] = useState(proposed);
  const [isEditing, setEditing] = useState(false);
  const edited = isEditing ? parseJson(text) : null;
  return {
    isEditing,
    setEditing,
    text,
    setText,
    isValid: !isEditing || edited !== null,
    current: edited ? edited.value : args,
    changed: edited && text !== proposed ? edited.value : undefined,
  };
}

function parseJson(text: string): { value: Json } | null {
  try {
    return { value: JSON.parse(text) as Json };
  } catch {
    return null;
  }
}
