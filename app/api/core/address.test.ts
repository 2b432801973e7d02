// Checks that a replacement address is looked up by the template `atOwner` settles on, here the
// business one when no `userId` is given.
test('a server with addresses of its own is asked there, and at all others as ever', () => {
  process.env.EXPO_PUBLIC_API_ADDRESSES = JSON.stringify({
    'v1/businesses/:businessId/taxes/:taxId': 'shops/:businessId/tax?id=:taxId',
  });
  // The replacements are parsed once, as the module loads, so the variable must be set before
  // this.
  const { atOwner } = require('./address');
  const template = 'v1/users/:userId/taxes/:taxId';
  const paths = [
    { businessId: 3, taxId: 7 },
    { userId: 4, taxId: 7 },
  ].map(values => atOwner(template, values).url.replace(/^https?:..[^/]+/, ''));
  expect(paths).toEqual(['/shops/3/tax?id=7', '/v1/users/4/taxes/7']);
});
