import type MaterialCommunityIcons from '@expo/vector-icons/MaterialCommunityIcons';
import { type ColorKey, getThemeColors } from '../palette';
import { type TextKey, texts } from '../texts/Localization';

/** "verified-user" is missing from the icon font; where icons are drawn, another glyph stands in. */
type GlyphName = keyof typeof MaterialCommunityIcons.glyphMap | 'verified-user';

/** How the screens show one value of an enumeration. What it does not set is the empty text. */
export interface DisplayAttributes {
  text: string;
  color: string;
  icon: string;
  /** For captions and glyphs drawn on `color`. */
  textColor: string;
  nameLabel: string;
  extra: string;
  description: string;
}

export type AttributeRow = readonly [
  text: TextKey | null,
  color: ColorKey | null,
  icon: GlyphName | null,
  textColor?: ColorKey,
];
const nothing: AttributeRow = [null, null, null];

/** A new record in the language and palette of this moment, which the caller may change. */
export const describe = ([text, color, icon, textColor]: AttributeRow): DisplayAttributes => {
  const palette = getThemeColors();
  return {
    text: text ? texts[text] : '',
    color: color ? palette[color] : '',
    icon: icon ?? '',
    textColor: textColor ? palette[textColor] : '',
    nameLabel: '',
    extra: '',
    description: '',
  };
};

export type Value = string | null | undefined;

/**
 * The look of an enumeration, by its values. The rows are read at the first call, since records and their looks load
 * each other.
 */
export const attributes = (rows: () => Record<string, AttributeRow>, fallback = nothing) => {
  let table: Record<string, AttributeRow> | null = null;
  return (value: Value): DisplayAttributes => {
    table ??= rows();
    return describe(value && Object.hasOwn(table, value) ? table[value] : fallback);
  };
};
