/*
 * Checks PlacesApi without a network: the client's axios adapter is replaced by one that records
 * each request and returns whatever `answer` holds at that moment. A test therefore sets `answer`
 * before the call it is meant for. Both tests share the client, `asked` and `answer`, so the last
 * entry of `asked` belongs to the latest call.
 */
import { Location } from '@/models/places/Location';
import { ConnectionManager } from './ConnectionManager';
import { PlacesApi } from './places';

const client = ConnectionManager.getInstance(PlacesApi);
const asked: { params?: object; data?: string }[] = [];
let answer: unknown;
client.http.defaults.adapter = async config => {
  asked.push(config);
  return { data: answer, status: 200, statusText: '', headers: {}, config };
};

it('finds an address with its place on the map', async () => {
  const street = { long_name: 'Calle Mayor', short_name: 'C. Mayor', types: ['route'] };
  const found = { formatted_address: 'C. Mayor, Madrid', address_components: [street] };
  answer = { status: 'OK', results: [{ ...found, geometry: { location: { lat: 40.4, lng: -3.7 } } }] };
  const address = await client.requestAddressGeocoding({ description: 'Calle Mayor', placeId: 'abc' });
  // The identifier wins over the description, which is not sent at all.
  expect(asked.at(-1)?.params).toEqual({ key: '', place_id: 'abc' });
  expect(address).toMatchObject({ firstLine: 'Calle Mayor', formatted: 'C. Mayor, Madrid', latitude: 40.4 });

  // Without `geometry` the status is still OK, so the failure comes from findAddress and not from
  // `find`.
  answer = { status: 'OK', results: [found] };
  await expect(client.requestReverseGeocoding(new Location(40.4, -3.7))).rejects.toThrow('location not retrieved');
  answer = { status: 'ZERO_RESULTS', predictions: [] };
  await expect(client.requestAddressLookup('qwxz')).rejects.toThrow('ZERO_RESULTS');
});

it('reads the way by car, or that there is none', async () => {
  const [from, to] = [new Location(40.4, -3.7), new Location(41.4, 2.2)];
  answer = { routes: [{ distanceMeters: 620_000, duration: '754s', polyline: { encodedPolyline: '_p~iF' } }] };
  expect(await client.requestDirection(from, to)).toEqual({
    distanceMeters: 620_000,
    durationSeconds: 754,
    polyline: '_p~iF',
  });
  answer = {};
  expect(await client.requestDirection(from, to)).toBeNull();
});
