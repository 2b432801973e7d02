import MaterialCommunityIcons from '@expo/vector-icons/MaterialCommunityIcons';
import type { StyleProp, TextStyle } from 'react-native';

export interface IconProps {
  name: string;
  size?: number;
  color?: string;
  style?: StyleProp<TextStyle>;
}

/** Glyphs that records and statuses name, but the font calls otherwise. */
const aliases: Record<string, string> = { 'verified-user': 'shield-check' };

/** A glyph of the Material community icons. It is decoration: what it means belongs in the control's label. */
export const Icon = ({ name, size = 24, color, style }: IconProps) => (
  <MaterialCommunityIcons
    name={(aliases[name] ?? name) as keyof typeof MaterialCommunityIcons.glyphMap}
    size={size}
    color={color}
    style={style}
    aria-hidden
    accessible={false}
  />
);
