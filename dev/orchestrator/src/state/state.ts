// Everything the orchestrator remembers. It serves one person, and forgets when it ends.
import type {
  Attachment,
  Bot,
  BotGroup,
  MessageWithAttachments,
  Routine,
  Sandbox,
  Skill,
  User,
} from '@tovrane/shared/models';
import type { ProviderConnectionWithModels, UserSettings } from '@tovrane/shared/providers';
import type {
  McpServerSummary,
  MemoryRow,
  OnboardingState,
  VoiceProvider,
} from '@tovrane/shared/rest';
import type { Deliverable, Goal, Project, Task, TaskEvent, TaskSeries } from '@tovrane/shared/work';
import type { ApprovalRequestedPayload } from '@tovrane/shared/ws';
import { Table } from './table';

/** A bot's conversation with the person. */
export interface Thread {
  id: string;
  botId: string;
  /** Oldest first. */
  messages: MessageWithAttachments[];
  unreadCount: number;
}

export interface StoredFile extends Omit<Attachment, 'messageId'> {
  /** Null until a message claims it. */
  messageId: string | null;
}

export function createState() {
  const createdAt = new Date();
  const person: User = {
    id: 'person-robin',
    name: 'Robin Castellan',
    email: 'robin@tovrane.example',
    emailVerified: true,
    image: null,
    createdAt,
    updatedAt: createdAt,
  };
  const settings: UserSettings = {
    userId: person.id,
    defaultModelId: null,
    codingModelId: null,
    language: null,
    timezone: null,
    systemLanguage: null,
    systemTimezone: null,
    updatedAt: createdAt,
  };
  const onboarding: OnboardingState = {
    userId: person.id,
    welcomeSeen: false,
    discovery: 'NEW',
    createdAt,
    updatedAt: createdAt,
  };
  return {
    person,
    settings,
    onboarding,
    bots: new Table<Bot>('bot'),
    groups: new Table<BotGroup>('group'),
    computers: new Table<Sandbox>('computer'),
    /** By their bot's id. */
    threads: new Map<string, Thread>(),
    projects: new Table<Project>('project'),
    goals: new Table<Goal>('goal'),
    tasks: new Table<Task>('task'),
    taskEvents: new Table<TaskEvent>('event'),
    series: new Table<TaskSeries>('series'),
    deliverables: new Table<Deliverable>('deliverable'),
    files: new Table<StoredFile>('file'),
    /** By their file's id. */
    fileContents: new Map<string, Uint8Array<ArrayBuffer>>(),
    routines: new Table<Routine>('routine'),
    skills: new Table<Skill>('skill'),
    memories: new Table<MemoryRow>('memory'),
    /** The tool calls that wait for the person's yes. */
    approvals: [] as ApprovalRequestedPayload[],
    /** Who speaks in calls. */
    voiceProvider: 'elevenlabs' as VoiceProvider,
    plugins: new Table<McpServerSummary>('plugin'),
    connections: new Table<ProviderConnectionWithModels>('connection'),
  };
}

export type State = ReturnType<typeof createState>;
