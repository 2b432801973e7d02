import { Asset } from 'expo-asset';
import { fontFiles, iconFonts, wholeFont } from './fonts';
import { firstGlyphsFont, latinFonts, latinRange, otherGlyphsFont } from './usedGlyphs';

/** A face that the device has, so that the page can be read before the real one is here. */
const standIns =
  "local('Roboto'), local('Arial'), local('Helvetica Neue'), local('Liberation Sans'), local('DejaVu Sans')";

const face = (family: string, source: string) => `@font-face { font-family: '${family}'; src: ${source}; }`;
const addressOf = (file: number) => Asset.fromModule(file).uri;
const shipped = (file: number) => `url('${addressOf(file)}')`;

/** The whole font is fetched only for letters that its Latin part lacks. */
function latinOf(family: string, file: number) {
  const name = /(\w+)-\w+\.ttf$/.exec(addressOf(file))?.[1] ?? '';
  return face(family, `url('${latinFonts[name]}'); font-display: swap; unicode-range: ${latinRange}`);
}

const { family: icons, file: allIcons } = iconFonts.community;

/** Where icon fonts keep their glyphs. */
const GLYPHS = 'U+F0000-FFFFD';
const FIRST_GLYPH = '\u{f0000}';

const interaction = `
  [data-touchable] { transition: opacity 120ms ease-out, filter 120ms ease-out; }
  @media (hover: hover) { [data-touchable]:hover { filter: brightness(0.95); } }
  :focus-visible { outline: 2px solid #0078d4; outline-offset: 2px; }
  /* Headings and sheets take the focus for readers alone. */
  [tabindex="-1"]:focus { outline: none; }
`;

/** Adds to the page what styles of single elements cannot say. */
export const prepareLooks = () => {
  const sheet = document.createElement('style');
  sheet.textContent = [
    // Of two sources for one face the later counts once it has arrived; the browser fetches it when a text needs it.
    ...Object.entries(fontFiles).flatMap(([family, file]) => [
      face(family, standIns),
      face(family, `${shipped(file)}; font-display: swap`),
      latinOf(family, file),
    ]),
    // The icons beyond the first screens; the browser looks for a glyph in the later face first.
    face(icons, `url('${otherGlyphsFont}'); unicode-range: ${GLYPHS}`),
    face(icons, `url('${firstGlyphsFont}')`),
    // Fetched when a glyph needs it.
    face(wholeFont(icons), shipped(allIcons)),
    interaction,
  ].join('\n');
  const curtain = document.createElement('style');
  curtain.textContent = '[data-icon] { visibility: hidden; }';
  document.head.append(sheet, curtain);
  // Without their font, icons would show as empty boxes.
  Promise.resolve(document.fonts?.load(`24px ${icons}`)).finally(() => {
    curtain.remove();
    // Now, so that no screen waits for them, with a network or without.
    document.fonts?.load(`24px ${icons}`, FIRST_GLYPH).catch(() => {});
  });
};
