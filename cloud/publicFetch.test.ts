import { fetchPublicText, isPublicAddress } from './publicFetch';

it.each([
  ['93.184.216.34', true],
  ['2606:2800:220:1::1', true],
  ['127.0.0.1', false],
  ['10.1.2.3', false],
  ['172.31.0.1', false],
  ['192.168.1.1', false],
  ['169.254.169.254', false],
  ['0.0.0.0', false],
  ['::1', false],
  ['fd00::1', false],
  ['fe80::1', false],
  ['::ffff:192.168.1.1', false],
  ['2002:c0a8:0101::1', false],
])('takes %s for an address that everybody reaches: %s', (address, expected) => {
  expect(isPublicAddress(address)).toBe(expected);
});

it.each([
  'http://localhost:1/',
  'http://127.0.0.1:1/',
  'http://[::1]:1/',
  'http://2130706433:1/',
  'file:///etc/passwd',
])('does not fetch %s', async address => {
  await expect(fetchPublicText(address)).rejects.toThrow('not open to everybody');
});
