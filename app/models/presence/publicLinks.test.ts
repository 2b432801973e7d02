/*
 * Checks how typed text becomes a profile link, a button's link or the end of a web address, and
 * which input is refused with null or an empty string.
 */
import { type SocialNetwork, toPublicLink, toSocialLink, toWebName } from './publicLinks';

// An address with a deeper path or a query is no plain profile name, so it is kept whole through
// toPublicLink, which also turns down the script. For WhatsApp only digits count, less a leading
// 00.
test.each<[SocialNetwork, string, string | null]>([
  ['facebook', 'harbor.cafe', 'https://facebook.com/harbor.cafe'],
  ['instagram', ' @harbor ', 'https://instagram.com/harbor'],
  ['twitter', 'https://twitter.com/harbor', 'https://x.com/harbor'],
  ['tiktok', 'www.tiktok.com/@harbor/', 'https://tiktok.com/@harbor'],
  ['youtube', 'https://youtube.com/channel/UC12', 'https://youtube.com/channel/UC12'],
  ['facebook', 'facebook.com/profile.php?id=7', 'https://facebook.com/profile.php?id=7'],
  ['whatsapp', '+1 (207) 555-0142', 'https://wa.me/12075550142'],
  ['whatsapp', 'https://wa.me/0034600000142', 'https://wa.me/34600000142'],
  ['whatsapp', 'harbor', null],
  ['facebook', 'javascript:alert(1)//x', null],
  ['instagram', '  ', null],
])('%s: %s', (network, typed, link) => {
  expect(toSocialLink(network, typed)).toBe(link);
});

// The host needs a dot before any colon or @, which the script and the data address lack.
test.each([
  ['harbor.example/book?day=1', 'https://harbor.example/book?day=1'],
  ['HTTP://harbor.example', 'HTTP://harbor.example'],
  ['ana@harbor.example', 'mailto:ana@harbor.example'],
  ['+1 207 555 0142', 'tel:+12075550142'],
  ['javascript:alert(1)', null],
  ['data:text/html,<b>.example', null],
  ['https://harbor.example@evil', null],
  ['book a table', null],
  ['', null],
])('a button may lead to %s', (typed, link) => {
  expect(toPublicLink(typed)).toBe(link);
});

// Accents go before other characters become hyphens, so é stays as e; a text without Latin letters
// or digits leaves nothing.
test('a name of any language becomes the end of an address, or nothing', () => {
  expect(['Café Olmo & Niños 2', ' --x-- ', '咖啡'].map(toWebName)).toEqual(['cafe-olmo-ninos-2', 'x', '']);
});
