// electron-builder --config app/packaging/selfhosted.mjs
import { packaging } from './packaging.mjs';

export default packaging(
  { edition: 'selfhosted', macSigned: false },
  {
    appId: 'com.tovrane.desktop.selfhosted',
    productName: 'Tovrane Self-Hosted',
    executableName: 'tovrane-selfhosted',
    scheme: 'tovrane-selfhosted',
  },
);
