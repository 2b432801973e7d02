// A loader of `bundle-web.mjs`: writes the icons that the sources name, as their places in the font and as a font of
// these alone, which is thirty times smaller. The whole font stays for the icons that only records name.
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import subsetFont from 'subset-font';

const ICONS = 'node_modules/@expo/vector-icons/build/vendor/react-native-vector-icons';
const WORD = /(['"`])([a-z][a-z0-9-]*)\1/g;

const sources = readdirSync('app', { recursive: true })
  .filter(name => /\.tsx?$/.test(name) && !/\.(test|native)\./.test(name))
  .map(name => readFileSync(join('app', name), 'utf8'));

export default async function writeUsedGlyphs() {
  const finish = this.async();
  const places = JSON.parse(readFileSync(`${ICONS}/glyphmaps/MaterialCommunityIcons.json`, 'utf8'));
  const words = new Set(sources.flatMap(source => [...source.matchAll(WORD)].map(([, , word]) => word)));
  const used = Object.entries(places).filter(([name]) => words.has(name));
  const letters = used.map(([, place]) => String.fromCodePoint(place)).join('');
  const whole = readFileSync(`${ICONS}/Fonts/MaterialCommunityIcons.ttf`);
  const font = await subsetFont(whole, letters, { targetFormat: 'woff2' });
  const address = `data:font/woff2;base64,${font.toString('base64')}`;
  finish(
    null,
    `export const usedGlyphs = ${JSON.stringify(Object.fromEntries(used))}; export const usedGlyphsFont = '${address}';`,
  );
}
