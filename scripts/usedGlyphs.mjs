// A loader of `bundle-web.mjs`: writes the icons that the sources name, as their places in the font and as two fonts of
// these alone, which are thirty times smaller. One has the icons of the first screens and comes with the first script,
// the other is a file. The whole font stays for the icons that only records name. The faces for texts are parted, too:
// nearly everybody reads with their Latin letters alone, a third of each.
import { createHash } from 'node:crypto';
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import subsetFont from 'subset-font';

const ICONS = 'node_modules/@expo/vector-icons/build/vendor/react-native-vector-icons';
const FACES = 'app/ui/base/fonts.ts';
/** Letters with all accents of western and central Europe, punctuation and the signs of currencies. */
const LATIN = [
  [0x20, 0x24f],
  [0x2000, 0x206f],
  [0x20a0, 0x20bf],
];
const WORD = /(['"`])([a-z][a-z0-9-]*)\1/g;
/** Whose icons nobody sees before the first screen stands. */
const LATER = /^(features\/(?!access|home|signIn)|platform\/simulator|ui\/gallery)/;

const names = readdirSync('app', { recursive: true }).filter(
  name => /\.tsx?$/.test(name) && !/\.(test|native)\./.test(name),
);
const wordsOf = files =>
  new Set(files.flatMap(name => [...readFileSync(join('app', name), 'utf8').matchAll(WORD)].map(([, , word]) => word)));

const lettersOf = ranges =>
  ranges.map(([from, to]) => String.fromCodePoint(...Array.from({ length: to - from + 1 }, (_, at) => from + at)));
const rangeOf = ranges => ranges.map(ends => `U+${ends.map(end => end.toString(16)).join('-')}`).join(', ');

export default async function writeUsedGlyphs() {
  const finish = this.async();
  const places = JSON.parse(readFileSync(`${ICONS}/glyphmaps/MaterialCommunityIcons.json`, 'utf8'));
  const whole = readFileSync(`${ICONS}/Fonts/MaterialCommunityIcons.ttf`);
  const [all, first] = [wordsOf(names), wordsOf(names.filter(name => !LATER.test(name)))];
  const used = Object.entries(places).filter(([name]) => all.has(name));
  const fontOf = icons =>
    subsetFont(whole, icons.map(([, place]) => String.fromCodePoint(place)).join(''), { targetFormat: 'woff2' });
  const emit = (name, font) => {
    const file = `assets/${name}-${createHash('sha256').update(font).digest('hex').slice(0, 8)}.woff2`;
    this.emitFile(file, font);
    return `/${file}`;
  };
  const latinFonts = {};
  for (const [, path, name] of readFileSync(FACES, 'utf8').matchAll(
    /require\('(@expo-google-fonts\/.*\/(\w+)\.ttf)'\)/g,
  )) {
    const face = readFileSync(join('node_modules', path));
    latinFonts[name] = emit(name, await subsetFont(face, lettersOf(LATIN).join(''), { targetFormat: 'woff2' }));
  }
  const early = await fontOf(used.filter(([name]) => first.has(name)));
  const late = await fontOf(used.filter(([name]) => !first.has(name)));
  const made = {
    usedGlyphs: Object.fromEntries(used),
    firstGlyphsFont: `data:font/woff2;base64,${early.toString('base64')}`,
    otherGlyphsFont: emit('icons', late),
    latinFonts,
    latinRange: rangeOf(LATIN),
  };
  finish(
    null,
    Object.entries(made)
      .map(([name, value]) => `export const ${name} = ${JSON.stringify(value)};`)
      .join('\n'),
  );
}
