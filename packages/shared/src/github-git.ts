// Git operations on GitHub repositories in a bot's workspace, and the review of a commit.
import { z } from './zod';

/** An owner and a repository's name with a slash between them. */
export const GitHubRepositorySchema = z
  .string()
  .max(160)
  // The name becomes a folder, so it may not be "." or "..".
  .regex(/^[A-Za-z0-9][A-Za-z0-9-]*\/(?!\.{1,2}$)[A-Za-z0-9_.-]+$/);

export const GitBranchSchema = z
  .string()
  .min(1)
  .max(200)
  .regex(/^[A-Za-z0-9][A-Za-z0-9._/-]*$/)
  .refine((name) => !/\.\.|\/\/|\.lock$|\/$|\.$/.test(name), { error: 'Invalid Git branch' });

export const GitObjectIdSchema = z.string().regex(/^[a-f0-9]{40}$/);

export const GitRelativeDirectorySchema = z.string().min(1).max(240).refine(isRelativeDirectory, {
  error: 'A relative workspace directory is required',
});

function isRelativeDirectory(directory: string): boolean {
  return (
    !directory.includes('\\') &&
    directory.split('/').every((segment) => !['', '.', '..'].includes(segment)) &&
    Array.from(directory, (character) => character.charCodeAt(0)).every(
      (code) => code >= 32 && code !== 127,
    )
  );
}

export const GitCloneInputSchema = z.strictObject({
  repository: GitHubRepositorySchema,
  branch: GitBranchSchema.optional(),
  /** Where in the workspace to clone. */
  directory: GitRelativeDirectorySchema.optional(),
});
export type GitCloneInput = z.infer<typeof GitCloneInputSchema>;

export const GitFetchInputSchema = z.strictObject({ checkoutId: z.string().min(1) });
export type GitFetchInput = z.infer<typeof GitFetchInputSchema>;

export const GitPushInputSchema = z.strictObject({
  checkoutId: z.string().min(1),
  branch: GitBranchSchema,
  /** Set to push to another repository than the one cloned. */
  targetRepository: GitHubRepositorySchema.optional(),
});
export type GitPushInput = z.infer<typeof GitPushInputSchema>;

export const GitCheckoutResultSchema = z.strictObject({
  checkoutId: z.string(),
  path: z.string(),
  repository: GitHubRepositorySchema,
  /** As git reports it, so not held to our own rules for names. */
  branch: z.string(),
  head: GitObjectIdSchema,
});
export type GitCheckoutResult = z.infer<typeof GitCheckoutResultSchema>;

export const GitPushResultSchema = z.strictObject({
  status: z.enum(['committed', 'uncertain', 'refused']),
  repository: GitHubRepositorySchema,
  branch: GitBranchSchema,
  head: GitObjectIdSchema,
  reference: z.string().optional(),
  message: z.string().optional(),
});
export type GitPushResult = z.infer<typeof GitPushResultSchema>;

/** What a person looks at before they approve a commit. */
export const GitChangeReviewSchema = z.strictObject({
  repository: GitHubRepositorySchema,
  branch: GitBranchSchema,
  commit: GitObjectIdSchema,
  files: z.array(z.string()).max(200),
  summary: z.string().max(16_000),
});
export type GitChangeReview = z.infer<typeof GitChangeReviewSchema>;
