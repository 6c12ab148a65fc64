import { pluginLogoBySlug } from '@tovrane/brand/pluginLogos';
import { useState } from 'react';
import { pluginMonogram } from './pluginMonogram';
import type { PluginRow } from './pluginRows';

const TILE = 'size-8 shrink-0 rounded-lg';

/** Our own picture of a well-known service, or what the directory has, or two letters. */
export function PluginLogo({ row }: { row: PluginRow }) {
  const [missingIcon, setMissingIcon] = useState<string>();
  const logo = pluginLogoBySlug(row.slug);
  if (logo) {
    return (
      <span aria-hidden className={`${TILE} grid place-items-center border border-border bg-white`}>
        <img src={logo} alt="" className="size-5.5 object-contain" />
      </span>
    );
  }
  const { iconUrl } = row;
  if (iconUrl !== null && iconUrl !== missingIcon) {
    return (
      <img
        src={iconUrl}
        alt=""
        aria-hidden
        className={`${TILE} object-cover`}
        onError={() => setMissingIcon(iconUrl)}
      />
    );
  }
  const { initial, color } = pluginMonogram(row);
  return (
    <span
      aria-hidden
      className={`${TILE} grid place-items-center text-xs font-semibold text-white`}
      style={{ backgroundColor: color }}
    >
      {initial}
    </span>
  );
}
