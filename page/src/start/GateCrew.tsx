import type { AvatarShape } from '@tovrane/shared/models';
import type { CSSProperties } from 'react';
import { ShapeMascot } from '../avatar/ShapeMascot';

/** From the middle outwards, so that a narrow window keeps the best of them. */
const CREW: { place: number; shape: AvatarShape; color: string }[] = [
  { place: -3.5, shape: 'splat', color: '#ae3ec9' },
  { place: -2.5, shape: 'egg', color: '#2f9e44' },
  { place: -1.5, shape: 'cloud', color: '#4c6ef5' },
  { place: -0.5, shape: 'circle', color: '#e8590c' },
  { place: 0.5, shape: 'bulb', color: '#1098ad' },
  { place: 1.5, shape: 'square', color: '#d6336c' },
  { place: 2.5, shape: 'shield', color: '#8d6e4e' },
  { place: 3.5, shape: 'polygon', color: '#f03e3e' },
];

/** The bots that wait behind the hill for whoever arrives. */
export default function GateCrew() {
  return (
    <div className="tovrane-gate-crew" aria-hidden>
      {CREW.map(({ place, shape, color }) => (
        <span key={shape} style={{ '--place': place } as CSSProperties}>
          <ShapeMascot name={shape} shape={shape} color={color} />
        </span>
      ))}
    </div>
  );
}
