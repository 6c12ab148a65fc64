import './theme/theme.css';
import { createRoot } from 'react-dom/client';
import { loadStartupLocale } from './preferences/language';
import { applyStoredTheme } from './preferences/theme';
import { AppRoot } from './start/AppRoot';
import { keepToOwnScripts } from './start/keepToOwnScripts';
import { LocaleRoot } from './text/LocaleRoot';

const root = document.getElementById('root');
if (!root) throw new Error('#root not found — check index');

keepToOwnScripts();
applyStoredTheme();
await loadStartupLocale();
createRoot(root).render(
  <LocaleRoot>
    <AppRoot />
  </LocaleRoot>,
);
