import community from '@expo/vector-icons/build/vendor/react-native-vector-icons/glyphmaps/MaterialCommunityIcons.json';

// The glyphs that the sources name, and two fonts with these alone: `scripts/usedGlyphs.mjs` writes them in the place of
// this file when it builds for the browser. What stands here serves tests.
export const usedGlyphs: Record<string, number> = community;
export const firstGlyphsFont = '';
export const otherGlyphsFont = '';
/** By the names of the faces' files; and the letters that these fonts hold, as style sheets write them. */
export const latinFonts: Record<string, string> = {};
export const latinRange = 'U+20-24f';
