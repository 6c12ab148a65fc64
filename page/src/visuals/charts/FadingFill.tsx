interface FadingFillProps {
  id: string;
  color: string;
  /** At the top; nearly nothing is left of it at the bottom. */
  opacity: number;
}

export const FadingFill = ({ id, color, opacity }: FadingFillProps) => (
  <linearGradient id={id} x1="0" y1="0" x2="0" y2="1">
    <stop offset="0" stopColor={color} stopOpacity={opacity} />
    <stop offset="1" stopColor={color} stopOpacity={0.02} />
  </linearGradient>
);
