// npm start: the application, open on a crew, on a fresh clone too.
import { hasScreen } from './chromium.mjs';
import { need } from './install.mjs';

need('folder', 'packages', ...(hasScreen() ? [] : ['browser']));
const { register } = await import('tsx/esm/api');
register();
await import('./startApplication.ts');
