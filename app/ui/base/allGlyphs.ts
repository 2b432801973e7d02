import community from '@expo/vector-icons/build/vendor/react-native-vector-icons/glyphmaps/MaterialCommunityIcons.json';

/** The place of a glyph in its font. Large, so it is fetched only when a record names one that no source does. */
export const findGlyph = (name: string): number => (community as Record<string, number>)[name] ?? community.help;
