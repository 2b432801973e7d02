/*
 * Runs readAuthorizationPage on whole addresses. The rows also fix that plus signs and percent
 * codes are decoded, that missing error values leave the details empty, and that other pages give
 * null.
 */
import { readAuthorizationPage } from './authorizationPages';

test.each([
  ['https://shop.test/v1/uber-eats/oauth/callback?code=7', { kind: 'callback' }],
  // A sign-in that will come back there is still being filled in.
  ['https://sign-in.test/login?next=https://shop.test/uber-eats/oauth/callback', null],
  [
    'https://shop.test/oauth/errors?error=denied&error_description=Not+this%20store',
    { kind: 'error', details: ['Error: denied', 'Error Description: Not this store'] },
  ],
  ['https://shop.test/oauth/errors', { kind: 'error', details: [] }],
  ['about:blank', null],
])('%s', (url, page) => {
  expect(readAuthorizationPage(url)).toEqual(page);
});
