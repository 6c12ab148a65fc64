import { Input, TextField } from '@heroui/react';
import { TITLE_MAX } from '@tovrane/shared/work';
import { useState } from 'react';
import { isComposingKey } from '../../kit/isComposingKey';
import { useT } from '../../text/translation';

/** A task in one line. `onAdd` tells whether it worked: if not, the person has their words back. */
export function BoardQuickAdd({ onAdd }: { onAdd(title: string): Promise<boolean> }) {
  const t = useT();
  const [typed, setTyped] = useState('');

  async function add() {
    const title = typed.trim();
    if (title === '') return;
    setTyped('');
    if (!(await onAdd(title))) setTyped((since) => since || title);
  }

  return (
    <TextField
      aria-label={t('work.tasksView.addATask')}
      variant="secondary"
      maxLength={TITLE_MAX}
      value={typed}
      onChange={setTyped}
      onKeyDown={(press) => {
        if (press.key === 'Enter' && !isComposingKey(press)) void add();
      }}
    >
      <Input
        placeholder={t('work.tasksView.addTask2')}
        className="h-9 border-transparent bg-transparent shadow-none hover:bg-surface focus:bg-surface"
      />
    </TextField>
  );
}
