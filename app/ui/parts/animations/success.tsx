/*
 * Draws a ring and a tick by sliding one dash along each path, from the frame number alone: the
 * ring over frames 0 to 24, the tick over 20 to 44.
 */
import Svg, { Circle, Path } from 'react-native-svg';
import type { Animation } from '../LottieComponent';

const RING = 2 * Math.PI * 44;
/**
 * Slightly longer than the tick's path, about 19.8 + 39.6 = 59.4, so a full offset hides all of
 * it.
 */
const TICK = 62;
/**
 * Clamped, so a part before the start or after the end holds at 0 or 1; half way gives 0.875.
 */
const easeOut = (part: number) => 1 - (1 - Math.min(1, Math.max(0, part))) ** 3;

/** A ring closes, then the tick is written into it. */
export const createSuccessAnimation = (color: string): Animation => ({
  frames: 45,
  framesPerSecond: 60,
  draw: frame => (
    <Svg width="100%" height="100%" viewBox="0 0 100 100">
      <Circle cx={50} cy={50} r={44} fill={color} opacity={0.12 * easeOut(frame / 24)} />
      <Circle
        cx={50}
        cy={50}
        r={44}
        fill="none"
        stroke={color}
        strokeWidth={5}
        strokeLinecap="round"
        strokeDasharray={RING}
        strokeDashoffset={RING * (1 - easeOut(frame / 24))}
        transform="rotate(-90 50 50)"
      />
      <Path
        d="M30 52 L44 66 L71 37"
        fill="none"
        stroke={color}
        strokeWidth={7}
        strokeLinecap="round"
        strokeLinejoin="round"
        strokeDasharray={TICK}
        strokeDashoffset={TICK * (1 - easeOut((frame - 20) / 24))}
        opacity={frame > 20 ? 1 : 0}
      />
    </Svg>
  ),
});
