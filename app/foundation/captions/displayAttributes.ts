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

/** The table is read at the first call, since records and their looks load each other. */
const lookup = <Entry>(entries: () => Record<string, Entry>, fallback: Entry) => {
  let table: Record<string, Entry> | null = null;
  return (value: Value): Entry => {
    table ??= entries();
    return value && Object.hasOwn(table, value) ? table[value] : fallback;
  };
};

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

  /** The look of an enumeration, by its values. */
  const attributes = (rows: () => Record<string, Row>, fallback: Row = [null, null, null]) => {
    const find = lookup(rows, fallback);
    return (value: Value): DisplayAttributes => describe(find(value));
  };

  /** The words alone. */
  const captions = (keys: () => Record<string, KeysOf<Families>>, fallback: KeysOf<Families> | null = null) => {
    const find = lookup(keys, fallback);
    return (value: Value): string => {
      const key = find(value);
      return key ? texts[key] : '';
    };
  };

  return { texts, describe, attributes, captions };
}
