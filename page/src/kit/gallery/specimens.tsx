import { Button } from '@heroui/react';
import { Inbox, LogOut, Palette, Server } from 'lucide-react';
import { useState, type ComponentType } from 'react';
import { EmptyState } from '../EmptyState';
import { ListView } from '../ListView';
import { Segment } from '../Segment';
import { Sheet, SheetCloseButton } from '../Sheet';

const nothing = () => {};

/** By name, in the order of the alphabet. */
export const specimens: Record<string, ComponentType> = {
  EmptyState: () => (
    <>
      {(['sm', 'md', 'lg'] as const).map((size) => (
        <EmptyState key={size} size={size} className="rounded-2xl bg-surface">
          <EmptyState.Header>
            <EmptyState.Media variant="icon">
              <Inbox />
            </EmptyState.Media>
            <EmptyState.Title>Nothing to review</EmptyState.Title>
            <EmptyState.Description>
              What your crew delivers waits here until you have seen it.
            </EmptyState.Description>
          </EmptyState.Header>
          <EmptyState.Content>
            <Button size="sm">Give a task</Button>
          </EmptyState.Content>
        </EmptyState>
      ))}
    </>
  ),

  ListView: () => (
    <>
      <ListView aria-label="Rows that lead somewhere">
        <ListView.Item icon={Palette} label="General" onPress={nothing} />
        <ListView.Item
          icon={Server}
          label="Connections to everything this computer has ever been paired with"
          description="3 folders, the last of them with a name that is far too long for one line"
          onPress={nothing}
        />
        <ListView.Item icon={Server} label="Snapshots" trailing="2 new" onPress={nothing} />
        <ListView.Item icon={LogOut} label="Log out" tone="danger" onPress={nothing} />
      </ListView>
      <ListView aria-label="Rows to read">
        <ListView.Item label="Version" trailing={<span className="text-muted">1.4.0</span>} />
        <ListView.Item label="Orchestrator" description="https://crew.example" />
      </ListView>
    </>
  ),

  Segment: () => (
    <>
      {(['sm', 'md', 'lg'] as const).map((size) => (
        <Segment key={size} size={size} aria-label={size} defaultSelectedKey="board">
          <Segment.Item id="board">Board</Segment.Item>
          <Segment.Item id="list">A longer list</Segment.Item>
          <Segment.Item id="calendar" isDisabled>
            Calendar
          </Segment.Item>
        </Segment>
      ))}
    </>
  ),

  Sheet: function SheetSpecimen() {
    const [isOpen, setOpen] = useState(false);
    return (
      <>
        <Button variant="secondary" onPress={() => setOpen(true)}>
          Open the sheet
        </Button>
        <Sheet isOpen={isOpen} onOpenChange={setOpen} aria-label="A sheet">
          <header className="flex items-center justify-between p-4">
            <h2 className="text-lg font-semibold">A sheet</h2>
            <SheetCloseButton label="Close" onPress={() => setOpen(false)} />
          </header>
          <input aria-label="A field" className="mx-4 rounded-lg bg-surface p-2" />
        </Sheet>
      </>
    );
  },
};
