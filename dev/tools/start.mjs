// npm start: the application, open on a crew, on a fresh clone too.
import { installPackages } from './install.mjs';

installPackages();
const { register } = await import('tsx/esm/api');
register();
await import('./startApplication.ts');
