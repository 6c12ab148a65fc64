import { MASCOT_EYE_CENTERS, MASCOT_LAYERS } from '@tovrane/brand/mascots';
import { useId, type CSSProperties } from 'react';
import { clayTint, mascotPhase, mascotVariant } from './mascotTraits';
import './mascot.css';

interface ClayMascotProps {
  name: string;
  color: string;
  variant: number;
  activity?: string;
  /** Adds the ring while acting and the dots while thinking, which reach outside the box. */
  detail?: boolean;
  className?: string;
}

export function ClayMascot({
  name,
  color,
  variant,
  activity = 'idle',
  detail = false,
  className = '',
}: ClayMascotProps) {
  const row = mascotVariant(variant, name);
  const eyes = MASCOT_EYE_CENTERS[row]!;
  const layers = MASCOT_LAYERS[row]!;
  const tint = clayTint(color);
  const filterId = `clay-${useId().replaceAll(/[^\w-]/g, '')}`;
  const moving = activity === 'idle' ? undefined : activity;

  return (
    <svg
      viewBox="0 0 100 100"
      aria-hidden="true"
      className={`tovrane-clay-mascot ${className}`}
      data-mascot-shape={eyes.id}
      style={
        {
          '--tovrane-mascot-phase': `${mascotPhase(name)}s`,
          '--mascot-eye-origin': `${eyes.x}px ${eyes.y}px`,
        } as CSSProperties
      }
    >
      <filter id={filterId} x="0" y="0" width="100%" height="100%" colorInterpolationFilters="sRGB">
        <feComponentTransfer>
          <feFuncR type="table" tableValues={tint.red} />
          <feFuncG type="table" tableValues={tint.green} />
          <feFuncB type="table" tableValues={tint.blue} />
        </feComponentTransfer>
      </filter>
      {detail && activity === 'acting' && (
        <circle
          className="tovrane-mascot-ring"
          cx="50"
          cy="50"
          r="55"
          fill="none"
          stroke={color}
          strokeOpacity="0.45"
          strokeWidth="5"
          strokeLinecap="round"
          strokeDasharray="16 14"
        />
      )}
      <g className="tovrane-mascot-body" data-activity={moving}>
        <Picture of={layers.body} filter={`url(#${filterId})`} />
        <Picture of={layers.face} />
        <g className="tovrane-mascot-eyes" data-activity={moving}>
          <g className="tovrane-mascot-blink">
            <Picture of={layers.eyes} />
          </g>
          <Picture of={layers.nose} />
        </g>
      </g>
      {detail && activity === 'thinking' && (
        <g data-mascot-thinking="" fill={color}>
          <circle className="tovrane-mascot-dot" cx="74" cy="-4" r="5" />
          <circle className="tovrane-mascot-dot" cx="88" cy="-13" r="6.5" />
          <circle className="tovrane-mascot-dot" cx="105" cy="-24" r="8" />
        </g>
      )}
    </svg>
  );
}

function Picture({ of, filter }: { of: string; filter?: string }) {
  return <image href={of} width="100" height="100" filter={filter} />;
}
