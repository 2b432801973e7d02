import { useEffect, useState } from 'react';
import { Text, type TextStyle } from 'react-native';
import { iconFonts, wholeFont } from '../base/fonts';
import { usedGlyphs } from '../base/usedGlyphs';
import type { IconProps } from './Icon';

type GlyphProps = IconProps & Required<Pick<IconProps, 'type'>>;

// The page's style sheet hides what carries this mark until the font is here.
const mark = { dataSet: { icon: '' } };
const BLANK = 0xa0;

/** The browser has the font from the page's style sheet, so a glyph is one plain letter. */
const Letter = ({ place, family, size = 24, color, style }: GlyphProps & { place: number; family: string }) => {
  const look: TextStyle = { fontFamily: family, fontSize: size, lineHeight: size, color };
  return (
    <Text {...mark} style={[look, style]} selectable={false} aria-hidden>
      {String.fromCodePoint(place)}
    </Text>
  );
};

/** Nobody knew while building that a record would name this one. */
const RareGlyph = (props: GlyphProps) => {
  const { name } = props;
  const [places, setPlaces] = useState<Record<string, number>>({});
  useEffect(() => {
    import('../base/allGlyphs').then(
      ({ findGlyph }) => setPlaces(found => ({ ...found, [name]: findGlyph(name) })),
      () => {}, // decoration: without a network its place stays empty
    );
  }, [name]);
  return <Letter place={places[name] ?? BLANK} family={wholeFont(iconFonts[props.type].family)} {...props} />;
};

export const Glyph = (props: GlyphProps) =>
  Object.hasOwn(usedGlyphs, props.name) ? (
    <Letter place={usedGlyphs[props.name]} family={iconFonts[props.type].family} {...props} />
  ) : (
    <RareGlyph {...props} />
  );
