// What each REST route takes and answers. The orchestrator serves by this table and
// the page calls by it, so that neither can pair a route with another's records.
import {
  CreateConnectorBodySchema,
  CreateConnectorResponseSchema,
  ListConnectorsResponseSchema,
  RotateConnectorResponseSchema,
} from './connectors';
import {
  BotGroupSchema,
  BotSchema,
  MessageWithAttachmentsSchema,
  RoutineSchema,
  SkillRunSchema,
  SkillSchema,
} from './models';
import {
  ListModelOptionsResponseSchema,
  ProviderConnectionSchema,
  ProviderModelSchema,
} from './providers';
import * as rest from './rest';
import { ScreenGrantResponseSchema } from './screen-stream';
import * as telegramRecords from './telegram';
import {
  TemplateInstallBodySchema,
  TemplateInstallResponseSchema,
  TemplateListSchema,
  TemplateSchema,
} from './templates';
import * as work from './work';
import { z } from './zod';

export interface RouteContract {
  query?: z.ZodType;
  /** Of a JSON body; forms and files have none. */
  body?: z.ZodType;
  /** Of a JSON answer. Without it, nobody reads what comes back. */
  answer?: z.ZodType;
}

const {
  telegram,
  onboarding,
  templates,
  bots,
  computer,
  groups,
  recordings,
  skills,
  tools,
  mcp,
  projects,
  tasks,
  taskSeries,
  goals,
  deliverables,
  routines,
  providers,
  settings,
  voice,
  calls,
  connectors,
  ...single
} = rest.API_ROUTES;

export const REST_CONTRACT = {
  [telegram.status]: { answer: telegramRecords.TelegramStatusSchema },
  [telegram.link]: { answer: telegramRecords.TelegramLinkResponseSchema },
  [telegram.registerBot]: {
    body: telegramRecords.TelegramBotTokenRequestSchema,
    answer: telegramRecords.TelegramBotRegisteredSchema,
  },
  [telegram.confirm]: { answer: telegramRecords.TelegramConfirmResponseSchema },
  [telegram.disconnect]: { answer: telegramRecords.TelegramDisconnectResponseSchema },

  [onboarding.bootstrap]: {
    body: rest.OnboardingBootstrapBodySchema,
    answer: rest.OnboardingBootstrapSchema,
  },
  [onboarding.get]: {},
  [onboarding.update]: {
    body: rest.UpdateOnboardingBodySchema,
    answer: rest.OnboardingStateSchema,
  },

  [templates.list]: { answer: TemplateListSchema },
  [templates.get]: { answer: TemplateSchema },
  [templates.install]: { body: TemplateInstallBodySchema, answer: TemplateInstallResponseSchema },

  [bots.list]: { answer: rest.ListBotsResponseSchema },
  [bots.create]: { body: rest.CreateBotBodySchema, answer: BotSchema },
  [bots.update]: { body: rest.UpdateBotBodySchema, answer: BotSchema },
  [bots.remove]: {},
  [bots.duplicate]: { answer: BotSchema },
  /** To a query for a run it answers that run's stream instead. */
  [bots.chat]: { query: rest.ChatQuerySchema, answer: rest.ChatHydrationSchema },
  [bots.clearMessages]: {
    query: rest.DeleteMessagesQuerySchema,
    answer: rest.DeleteMessagesResponseSchema,
  },
  [bots.deleteMessage]: {
    query: rest.DeleteMessagesQuerySchema,
    answer: rest.DeleteMessagesResponseSchema,
  },
  [bots.startTopic]: { answer: MessageWithAttachmentsSchema },
  [bots.turns]: { query: rest.ListTurnsQuerySchema, answer: z.array(rest.TurnSummarySchema) },
  [bots.approvals]: { answer: rest.ListApprovalsResponseSchema },
  [bots.sandboxStart]: { answer: rest.SandboxStatusResponseSchema },
  [bots.sandboxStop]: {},
  [bots.sandbox]: { answer: rest.SandboxStatusResponseSchema },
  [bots.screenGrant]: { answer: ScreenGrantResponseSchema },
  [bots.releaseIdentity]: {},
  [bots.startRecording]: {
    body: rest.StartRecordingBodySchema,
    answer: rest.StartRecordingResponseSchema,
  },
  [bots.plugins]: { answer: rest.ListBotPluginsResponseSchema },
  [bots.setPlugins]: {
    body: rest.SetBotPluginsBodySchema,
    answer: rest.ListBotPluginsResponseSchema,
  },
  [bots.markRead]: { body: rest.MarkBotReadBodySchema, answer: rest.MarkBotReadResponseSchema },
  [bots.workflows]: { answer: rest.ListWorkflowsResponseSchema },
  [bots.stopWorkflow]: {
    body: rest.WorkflowControlBodySchema,
    answer: rest.StopWorkflowResponseSchema,
  },
  [bots.wrapUpWorkflow]: {
    body: rest.WorkflowControlBodySchema,
    answer: rest.WrapUpWorkflowResponseSchema,
  },

  [computer.snapshot]: { answer: rest.ComputerSnapshotStatusResponseSchema },
  [computer.snapshotSave]: { answer: rest.ComputerSnapshotStatusResponseSchema },
  [computer.snapshotRestore]: { answer: rest.ComputerSnapshotStatusResponseSchema },

  [groups.list]: { answer: rest.ListBotGroupsResponseSchema },
  [groups.create]: { body: rest.CreateBotGroupBodySchema, answer: BotGroupSchema },
  [groups.update]: { body: rest.UpdateBotGroupBodySchema, answer: BotGroupSchema },
  [groups.remove]: {},

  [recordings.stop]: { answer: rest.RecordingStatusResponseSchema },
  [recordings.discard]: { answer: rest.RecordingStatusResponseSchema },
  [recordings.get]: { answer: rest.RecordingStatusResponseSchema },

  [skills.list]: { query: rest.ListSkillsQuerySchema, answer: rest.ListSkillsResponseSchema },
  [skills.get]: { answer: SkillSchema },
  [skills.update]: { body: rest.UpdateSkillBodySchema, answer: SkillSchema },
  [skills.remove]: {},
  [skills.revise]: { body: rest.ReviseSkillBodySchema, answer: SkillSchema },
  [skills.approve]: { answer: SkillSchema },
  [skills.run]: { body: rest.RunSkillBodySchema, answer: rest.RunSkillResponseSchema },
  [skills.getRun]: { answer: SkillRunSchema },

  [tools.list]: { answer: rest.ListToolsResponseSchema },

  [mcp.directory]: { answer: rest.ListMcpDirectoryResponseSchema },
  [mcp.servers]: { answer: rest.ListMcpServersResponseSchema },
  [mcp.install]: { body: rest.InstallMcpServerBodySchema, answer: rest.McpServerSummarySchema },
  [mcp.uninstall]: {},
  [mcp.connect]: { answer: rest.ConnectMcpServerResponseSchema },
  [mcp.refreshTools]: { answer: rest.McpServerSummarySchema },
  [mcp.setCredential]: {
    body: rest.SetMcpCredentialBodySchema,
    answer: rest.McpServerSummarySchema,
  },
  [mcp.setAccess]: { body: rest.PluginAccessSchema, answer: rest.PluginAccessSchema },
  [mcp.oauthCallback]: {},

  [projects.list]: { query: work.ListProjectsQuerySchema, answer: work.ListProjectsResponseSchema },
  [projects.create]: { body: work.CreateProjectBodySchema, answer: work.ProjectWithCountsSchema },
  [projects.update]: { body: work.UpdateProjectBodySchema, answer: work.ProjectWithCountsSchema },
  [projects.remove]: {},

  [tasks.list]: { query: work.ListTasksQuerySchema, answer: work.ListTasksResponseSchema },
  [tasks.create]: { body: work.CreateTaskBodySchema, answer: work.CreateTaskResponseSchema },
  [tasks.get]: { answer: work.TaskDetailResponseSchema },
  [tasks.update]: { body: work.UpdateTaskBodySchema, answer: work.TaskCardSchema },
  [tasks.remove]: {},
  [tasks.start]: { answer: work.StartTaskResponseSchema },
  [tasks.addNote]: { body: work.AddTaskNoteBodySchema, answer: work.TaskEventSchema },

  [taskSeries.get]: { answer: work.TaskSeriesDetailResponseSchema },
  [taskSeries.update]: { body: work.UpdateTaskSeriesBodySchema, answer: work.TaskSeriesSchema },
  [taskSeries.remove]: {},

  [goals.list]: { query: work.ListGoalsQuerySchema, answer: work.ListGoalsResponseSchema },
  [goals.create]: { body: work.CreateGoalBodySchema, answer: work.GoalWithProgressSchema },
  [goals.get]: { answer: work.GoalDetailResponseSchema },
  [goals.update]: { body: work.UpdateGoalBodySchema, answer: work.GoalWithProgressSchema },
  [goals.remove]: {},

  [deliverables.list]: {
    query: work.ListDeliverablesQuerySchema,
    answer: work.ListDeliverablesResponseSchema,
  },
  [deliverables.get]: { answer: work.DeliverableViewSchema },
  [deliverables.create]: {
    body: work.CreateDeliverableBodySchema,
    answer: work.DeliverableViewSchema,
  },
  [deliverables.update]: {
    body: work.UpdateDeliverableBodySchema,
    answer: work.DeliverableViewSchema,
  },
  [deliverables.remove]: {},

  [single.search]: { query: work.SearchQuerySchema, answer: work.SearchResponseSchema },

  [routines.list]: { answer: rest.ListRoutinesResponseSchema },
  [routines.create]: { body: rest.CreateRoutineBodySchema, answer: RoutineSchema },
  [routines.update]: { body: rest.UpdateRoutineBodySchema, answer: RoutineSchema },
  [routines.remove]: {},
  [routines.runNow]: { answer: RoutineSchema },

  [providers.list]: { answer: rest.ListProviderConnectionsResponseSchema },
  [providers.create]: {
    body: rest.CreateProviderConnectionBodySchema,
    answer: ProviderConnectionSchema,
  },
  [providers.update]: {
    body: rest.UpdateProviderConnectionBodySchema,
    answer: ProviderConnectionSchema,
  },
  [providers.remove]: {},
  [providers.setCredential]: { body: rest.SetProviderCredentialBodySchema },
  [providers.clearCredential]: {},
  [providers.createModel]: {
    body: rest.CreateProviderModelBodySchema,
    answer: ProviderModelSchema,
  },
  [providers.updateModel]: {
    body: rest.UpdateProviderModelBodySchema,
    answer: ProviderModelSchema,
  },
  [providers.removeModel]: {},

  [settings.get]: { answer: rest.UserSettingsResponseSchema },
  [settings.update]: {
    body: rest.UpdateUserSettingsBodySchema,
    answer: rest.UserSettingsResponseSchema,
  },

  [single.memory]: { query: rest.MemoryQuerySchema, answer: rest.MemoryResponseSchema },
  [single.memoryUpdate]: { body: rest.UpdateMemoryBodySchema },
  [single.memoryRemove]: {},

  [single.models]: { answer: ListModelOptionsResponseSchema },

  [single.attachmentUpload]: { answer: rest.AttachmentUploadResponseSchema },
  [single.attachmentRemove]: {},
  [single.attachmentDownload]: {},

  [voice.transcribe]: { answer: rest.VoiceTranscriptionResponseSchema },
  [voice.note]: { answer: rest.VoiceNoteResponseSchema },
  [voice.voices]: { answer: rest.VoiceListResponseSchema },
  [voice.status]: { answer: rest.VoiceStatusResponseSchema },

  [calls.start]: { answer: rest.StartCallResponseSchema },
  [calls.update]: { body: rest.UpdateCallBodySchema, answer: rest.VoiceCallResponseSchema },

  [connectors.list]: { answer: ListConnectorsResponseSchema },
  [connectors.create]: { body: CreateConnectorBodySchema, answer: CreateConnectorResponseSchema },
  [connectors.rotate]: { answer: RotateConnectorResponseSchema },
  [connectors.remove]: {},

  [single.health]: { answer: rest.HealthResponseSchema },
} satisfies Record<rest.Route, RouteContract>;

type ContractOf<Entry extends rest.Route> = (typeof REST_CONTRACT)[Entry];

/** What a caller may put into a route's body. */
export type BodyOf<Entry extends rest.Route> =
  ContractOf<Entry> extends { body: infer Schema } ? z.input<Schema> : undefined;

/** A route's query as the orchestrator reads it from the address. */
export type QueryOf<Entry extends rest.Route> =
  ContractOf<Entry> extends { query: infer Schema } ? z.output<Schema> : undefined;

/** What a caller gets back. */
export type AnswerOf<Entry extends rest.Route> =
  ContractOf<Entry> extends { answer: infer Schema } ? z.output<Schema> : void;
