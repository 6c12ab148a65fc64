// The tools that every bot has, with the input of each. The orchestrator offers them to the
// bots with these schemas and descriptions. The page reads a call's fields as it finds them.
import { computerTools } from './native-tools/computer';
import { crewTools } from './native-tools/crew';
import { screenTools } from './native-tools/screen';
import { workTools } from './native-tools/work';

export { MAX_CONTENT_CHARS } from './native-tools/work';

export const NativeToolInputs = { ...workTools, ...screenTools, ...crewTools, ...computerTools };
export type NativeToolName = keyof typeof NativeToolInputs;
