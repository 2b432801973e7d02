import { calculatedColorHex, contrastingColor, hslToHex, lettersOn, markOn } from './colors';

test.each([
  [0, 100, 50, '#FF0000'],
  [200, 60, 42, '#2B81AB'],
  [75, 0, 100, '#FFFFFF'],
  [310, 80, 0, '#000000'],
])('hue %d, saturation %d, lightness %d', (hue, saturation, lightness, hex) => {
  expect(hslToHex(hue, saturation, lightness)).toBe(hex);
});

test('a name has one colour, however it is written', () => {
  expect(calculatedColorHex('Coffee')).toBe(calculatedColorHex('COFFEE'));
  expect(calculatedColorHex('')).toMatch(/^#[0-9A-F]{6}$/);
});

test.each([
  ['#1A1A1A', '#FFFFFF'],
  ['#757575', '#FFFFFF'],
  ['#767676', '#000000'],
  ['none', '#FFFFFF'],
])('on %s letters are %s', (ground, ink) => {
  expect(contrastingColor(ground)).toBe(ink);
});

test('a mark is lit up only where nobody would see it', () => {
  expect(markOn('#ffffff', '#004578')).toBe('#004578');
  expect(markOn('#232323', '#0aaf98')).toBe('#0aaf98');
  expect(markOn('#232323', '#004578')).not.toBe('#004578');
  expect(markOn('#232323', 'hsl(1, 2%, 3%)')).toBe('hsl(1, 2%, 3%)');
});

test.each([
  ['#ffffff', '#05574c', '#05574c'],
  ['#232323', '#ff642e', '#ff642e'],
])('on %s, letters in %s stay as they are', (ground, color, letters) => expect(lettersOn(ground, color)).toBe(letters));

test('letters get deeper on light grounds and brighter on dark ones until they can be read', () => {
  expect(contrastingColor(lettersOn('#ffffff', '#ff642e'))).toBe('#FFFFFF');
  expect(contrastingColor(lettersOn('#232323', '#be1000'))).toBe('#000000');
});
