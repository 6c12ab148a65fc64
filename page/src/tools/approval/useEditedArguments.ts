import type { Json } from '@tovrane/shared/primitives';
import { useState } from 'react';
import type { PendingApproval } from '../../chat/conversationState';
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

/** Lets the person change what a call is given before they approve it, or see how they have. */
export function useEditedArguments(
  { args, editedArgs }: Pick<PendingApproval, 'args' | 'editedArgs'>,
  onEdit: () => void,
): EditedArguments {
  const [proposed] = useState(() => safeStringify(args, 2));
  const [text, setText] = useState(() =>
    editedArgs === undefined ? proposed : safeStringify(editedArgs, 2),
  );
  const [isEditing, setEditing] = useState(editedArgs !== undefined);
  const edited = isEditing ? parseJson(text) : null;
  return {
    isEditing,
    setEditing(isWanted) {
      setEditing(isWanted);
      onEdit();
    },
    text,
    setText(typed) {
      setText(typed);
      onEdit();
    },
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
