import Svg, { Circle, G, LinearGradient, Path, Rect, Stop } from 'react-native-svg';

/** The colours that a shop gives its cards. */
export interface CardLook {
  background: string;
  title: string;
  content: string;
  /** Stands for the shop's name. */
  logoUrl?: string | null;
  /** Lies under the letters in place of the ribbon. */
  stripUrl?: string | null;
}

interface CardFaceProps {
  look: CardLook;
  width: number;
  height: number;
  /** Only the bow, for places that are too small for a whole card. */
  close?: boolean;
}

const WIDTH = 340;
const HEIGHT = 212;
/** Where the ribbons cross. */
const X = 252;
const Y = 84;
const LOOP = 'M0 0C-10 -34 -58 -44 -58 -14C-58 12 -22 10 0 0Z';
const TAIL = 'M-4 2C-14 16 -20 30 -34 42L-18 46C-10 34 -2 20 4 4Z';

/** A gift card in the colours of its shop: a ribbon around it, and a bow where it crosses. */
export const CardFace = ({ look, width, height, close }: CardFaceProps) => {
  const { background, title } = look;
  const shine = `shine-${background.slice(1)}`;
  const view = close ? `${X - 76} ${Y - 70} 140 140` : `0 0 ${WIDTH} ${HEIGHT}`;
  return (
    <Svg width={width} height={height} viewBox={view} preserveAspectRatio="xMidYMid slice" aria-hidden>
      <LinearGradient id={shine} x1="0" y1="0" x2="1" y2="1">
        <Stop offset="0" stopColor="#ffffff" stopOpacity={0.22} />
        <Stop offset="0.6" stopColor="#ffffff" stopOpacity={0} />
      </LinearGradient>
      <Rect width={WIDTH} height={HEIGHT} fill={background} />
      <Circle cx={40} cy={230} r={130} fill="#ffffff" opacity={0.05} />
      <Rect width={WIDTH} height={HEIGHT} fill={`url(#${shine})`} />
      <Rect x={X - 10} width={20} height={HEIGHT} fill={title} opacity={0.9} />
      <Rect y={Y - 10} width={WIDTH} height={20} fill={title} opacity={0.9} />
      <G transform={`translate(${X} ${Y})`}>
        <Path d={TAIL} fill={title} />
        <Path d={TAIL} fill={title} transform="scale(-1 1)" />
        <Path d={LOOP} fill={title} stroke={background} strokeWidth={2.5} />
        <Path d={LOOP} fill={title} stroke={background} strokeWidth={2.5} transform="scale(-1 1)" />
        <Circle r={11} fill={title} stroke={background} strokeWidth={2.5} />
      </G>
    </Svg>
  );
};
