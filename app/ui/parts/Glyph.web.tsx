import community from '@expo/vector-icons/build/vendor/react-native-vector-icons/glyphmaps/MaterialCommunityIcons.json';
import { Text, type TextStyle } from 'react-native';
import { iconFonts } from '../base/fonts';
import type { IconProps } from './Icon';

const glyphs: Record<string, Record<string, number>> = { community };
// The page's style sheet hides what carries this mark until the font is here.
const mark = { dataSet: { icon: '' } };

/** The browser has the font from the page's style sheet, so a glyph is one plain letter. */
export const Glyph = ({ name, type, size = 24, color, style }: IconProps & Required<Pick<IconProps, 'type'>>) => {
  const look: TextStyle = { fontFamily: iconFonts[type].family, fontSize: size, lineHeight: size, color };
  return (
    <Text {...mark} style={[look, style]} selectable={false} aria-hidden>
      {String.fromCodePoint(glyphs[type][name] ?? glyphs[type].help)}
    </Text>
  );
};
