import type { CrewRow } from '../crew/model/crewRow';

/** Whom a person sees first: a newcomer the main bot, everybody else one of their own. */
export function defaultBotId(rows: readonly CrewRow[], isNewAccount: boolean): string | null {
  const main = rows.find(isMain);
  if (isNewAccount && main) return main.id;
  return (rows.find((row) => !isMain(row)) ?? rows[0])?.id ?? null;
}

const isMain = ({ bot }: CrewRow) => bot.kind === 'MAIN';
