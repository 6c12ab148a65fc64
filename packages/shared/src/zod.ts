// Every schema takes zod from here. In its usual mode zod probes `new Function`
// on first use, which the page's content policy forbids.
import { z } from 'zod';

z.config({ jitless: true });

export { z };
