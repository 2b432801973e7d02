import community from '@expo/vector-icons/build/vendor/react-native-vector-icons/glyphmaps/MaterialCommunityIcons.json';

// The glyphs that the sources name, and a font with these alone: `scripts/usedGlyphs.mjs` writes both in the place of
// this file when it builds for the browser. What stands here serves tests.
export const usedGlyphs: Record<string, number> = community;
export const usedGlyphsFont = '';
