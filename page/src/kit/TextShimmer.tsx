import './textShimmer.css';
import { part } from './part';

/** A text that is still becoming something. */
export const TextShimmer = part('span', 'text-shimmer', 'tovrane-shimmer');
