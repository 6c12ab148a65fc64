import { toApiFailure } from '../api/apiFailure';
import { workFailureText } from './model/workFailureText';

/** Carries out a change of the work. Gives why it was refused, or nothing once it is done. */
export async function refusalOf(change: () => Promise<unknown>): Promise<string | undefined> {
  try {
    await change();
    return undefined;
  } catch (error) {
    return workFailureText(toApiFailure(error));
  }
}
