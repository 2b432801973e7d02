import type { StyleProp, TextStyle } from 'react-native';
import { Glyph } from './Glyph';

/** The icon families that the application ships: so far the Material community icons. */
export type IconType = 'community';

export interface IconProps {
  name: string;
  type?: IconType;
  size?: number;
  color?: string;
  style?: StyleProp<TextStyle>;
}

/** Glyphs that records and statuses name, but the font calls otherwise. */
const aliases: Record<string, string> = { 'verified-user': 'shield-check' };

/** A glyph of an icon font. It is decoration: what it means belongs in the control's label. */
export const Icon = ({ name, type = 'community', size = 24, ...rest }: IconProps) => (
  <Glyph name={aliases[name] ?? name} type={type} size={size} {...rest} />
);
