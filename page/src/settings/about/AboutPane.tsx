import { useEffect, useState } from 'react';
import { fetchServerVersion } from '../../account/serverVersion';
import { useEdition } from '../../account/useEdition';
import { appBridgeClient, readToken } from '../../bridge/bridgeClients';
import { SafeLink } from '../../kit/SafeLink';
import { SettingsRow } from '../../kit/SettingsRow';
import { SettingsSection } from '../../kit/SettingsSection';
import { useT } from '../../text/translation';

// The site leads on to wherever the repository is: releases outlive its address.
const LINKS = [
  { label: 'settings.about.website', href: 'https://tovrane.example', name: 'tovrane.example' },
  { label: 'settings.about.source', href: 'https://tovrane.example/source', name: 'GitHub' },
  { label: 'settings.about.license', href: 'https://tovrane.example/license', name: 'LICENSE' },
] as const;

async function readServerVersion(): Promise<string | null> {
  const { orchestratorBaseUrl = '' } = await readToken();
  const address = orchestratorBaseUrl.trim();
  return address ? fetchServerVersion(address) : null;
}

export function AboutPane() {
  const t = useT();
  const isSelfHosted = useEdition() === 'selfhosted';
  return (
    <div className="flex flex-col gap-6">
      <SettingsSection title={t('settings.about.versions')}>
        <VersionRow label={t('settings.about.app')} read={appBridgeClient.version} />
        {isSelfHosted && <VersionRow label={t('settings.about.server')} read={readServerVersion} />}
      </SettingsSection>
      <SettingsSection title={t('settings.about.links')}>
        {LINKS.map(({ label, href, name }) => (
          <SettingsRow
            key={label}
            label={t(label)}
            control={
              <SafeLink
                href={href}
                className="rounded-sm text-link underline-offset-4 outline-focus hover:underline focus-visible:outline-2"
              >
                {name}
              </SafeLink>
            }
          />
        ))}
      </SettingsSection>
    </div>
  );
}

function VersionRow({ label, read }: { label: string; read: () => Promise<string | null> }) {
  const t = useT();
  const [version, setVersion] = useState<string | null>(null);
  useEffect(() => {
    let isShown = true;
    void read().then((answer) => isShown && setVersion(answer));
    return () => {
      isShown = false;
    };
  }, [read]);
  return (
    <SettingsRow
      label={label}
      control={
        <span data-selectable className="text-muted tabular-nums">
          {version ?? t('settings.about.unknown')}
        </span>
      }
    />
  );
}
