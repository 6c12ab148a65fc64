import type { ComponentProps } from 'react';
import { IconButton } from '../../kit/IconButton';

export const VoiceButton = ({ className = '', ...button }: ComponentProps<typeof IconButton>) => (
  <IconButton {...button} placement="top" className={`rounded-full ${className}`} />
);
