import MaterialCommunityIcons from '@expo/vector-icons/MaterialCommunityIcons';
import type { StyleProp, TextStyle } from 'react-native';

/** The icon families that the application ships. */
const families = { community: MaterialCommunityIcons };
export type IconType = keyof typeof families;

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
export const Icon = ({ name, type = 'community', size = 24, color, style }: IconProps) => {
  const Family = families[type];
  return (
    <Family
      name={(aliases[name] ?? name) as keyof typeof Family.glyphMap}
      size={size}
      color={color}
      style={style}
      aria-hidden
      accessible={false}
    />
  );
};
