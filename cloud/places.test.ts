import { ConnectionManager } from '@/api/ConnectionManager';
import { PlacesApi } from '@/api/places';
import { openTestCloud } from './testing';

const client = ConnectionManager.getInstance(PlacesApi);
let cloud: Awaited<ReturnType<typeof openTestCloud>>;
beforeAll(async () => {
  cloud = await openTestCloud();
});
afterAll(() => cloud.close());

test('a known address is found by its words and by its place, and no other is made up', async () => {
  const [found] = await client.requestAddressLookup('passeig de gracia 92');
  const address = await client.requestAddressGeocoding(found);
  expect(address).toMatchObject({ firstLine: 'Passeig de Gràcia 92', city: 'Barcelona', postalCode: '08008' });
  expect(address.country?.isoCode2).toBe('es');
  expect((await client.requestReverseGeocoding(address.getLocation())).formatted).toBe(address.formatted);
  for (const description of ['Calle Mayor, 17, Madrid', 'Barcelona', ''])
    await expect(client.requestAddressGeocoding({ description, placeId: null })).rejects.toThrow('ZERO_RESULTS');
});
