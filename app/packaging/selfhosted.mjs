// npm run selfhosted --prefix app/packaging
import { packaging } from './packaging.mjs';

/**
 * No orchestratorUrl is passed, and macSigned: false makes packaging() set the mac identity to
 * '-'.
 */
export default packaging(
  { edition: 'selfhosted', macSigned: false },
  {
    productName: 'Tovrane Self-Hosted',
    executableName: 'tovrane-selfhosted',
    scheme: 'tovrane-selfhosted',
  },
);
