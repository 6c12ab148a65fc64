// npm run cloud --prefix app/packaging
// TOVRANE_ORCHESTRATOR_URL is the address that the build will always talk to.
// The macOS build is signed when CSC_LINK or CSC_NAME gives the certificate.
import { packaging } from './packaging.mjs';

const { TOVRANE_ORCHESTRATOR_URL: orchestratorUrl, CSC_LINK, CSC_NAME } = process.env;
if (!orchestratorUrl?.startsWith('https://')) {
  throw new Error('Set TOVRANE_ORCHESTRATOR_URL to the https:// address of the orchestrator.');
}

export default packaging(
  { edition: 'cloud', orchestratorUrl, macSigned: Boolean(CSC_LINK || CSC_NAME) },
  {
    productName: 'Tovrane',
    executableName: 'tovrane',
    scheme: 'tovrane',
  },
);
