import type MaterialCommunityIcons from '@expo/vector-icons/MaterialCommunityIcons';
import { type ColorKey, getThemeColors } from '../palette';
import { type KeysOf, textsOf } from '../texts/Localization';
import type { Texts } from '../texts/Texts';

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

type AttributeRow<Key> = readonly [
  text: Key | null,
  color: ColorKey | null,
  icon: GlyphName | null,
  textColor?: ColorKey,
];

export type Value = string | null | undefined;

/** What describes values whose captions stand in these families of texts. */
export function captionsOf<Families extends Texts[]>(...families: Families) {
  const texts = textsOf(...families);
  type Row = AttributeRow<KeysOf<Families>>;

  /** A new record in the language and palette of this moment, which the caller may change. */
  const describe = ([text, color, icon, textColor]: Row): DisplayAttributes => {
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

  /**
   * The look of an enumeration, by its values. The rows are read at the first call, since records and their looks
   * load each other.
   */
  const attributes = (rows: () => Record<string, Row>, fallback: Row = [null, null, null]) => {
    let table: Record<string, Row> | null = null;
    return (value: Value): DisplayAttributes => {
      table ??= rows();
      return describe(value && Object.hasOwn(table, value) ? table[value] : fallback);
    };
  };

  return { texts, describe, attributes };
}
