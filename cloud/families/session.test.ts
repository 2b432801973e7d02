/*
 * Opens a test cloud once, checks the signed-in member and her business by name, then closes it.
 */
import { openTestCloud } from '../testing';

let cloud: Awaited<ReturnType<typeof openTestCloud>>;
beforeAll(async () => {
  cloud = await openTestCloud();
});
afterAll(() => cloud.close());

test('a member signs in and finds her business', async () => {
  expect(cloud.user.firstName).toBe('Elena');
  expect(cloud.user.businesses?.[0].name).toBe('Harbor Café');
});
