import Svg, { Rect } from 'react-native-svg';
import type { Animation } from '../LottieComponent';

const PIECES = [...Array(36).keys()];
const FRAMES = 100;

/** Between 0 and 1, and the same at each drawing. */
const scatter = (piece: number, salt: number) => {
  const value = Math.sin(piece * 12.9898 + salt * 78.233) * 43758.5453;
  return value - Math.floor(value);
};

/** Paper falls from above, turning, and is gone before it lands on what can be read. */
export const createConfettiAnimation = (colors: readonly string[]): Animation => ({
  frames: FRAMES,
  framesPerSecond: 60,
  draw: frame => (
    <Svg width="100%" height="100%" viewBox="0 0 100 100" preserveAspectRatio="xMidYMin slice">
      {PIECES.map(piece => {
        const age = frame - 30 * scatter(piece, 1);
        const x = 100 * scatter(piece, 2) + 6 * Math.sin(age / 12 + piece);
        const y = age * (0.6 + 0.7 * scatter(piece, 3)) - 4;
        return (
          <Rect
            key={piece}
            x={x}
            y={y}
            width={1.6}
            height={2.6}
            rx={0.3}
            fill={colors[piece % colors.length]}
            opacity={Math.min(1, Math.max(0, (FRAMES - frame) / 30))}
            transform={`rotate(${age * 6 + piece * 40} ${x} ${y})`}
          />
        );
      })}
    </Svg>
  ),
});
