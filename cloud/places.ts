import { Refusal } from './http';
import { Tries } from './identity/tries';
import type { CloudPart } from './server';

// Where addresses are. Only a map service knows streets: with a key the questions go on to it, and its answers come back
// as they are. Without one, the few addresses below are known, and nothing else is.

const KEY = process.env.TANDREL_MAPS_KEY;
const SERVICE = 'https://maps.googleapis.com/maps/api';
const PATIENCE_MS = 8_000;
/** Each question costs whoever owns the key. */
const asked = new Tries(600, 60 * 60 * 1000);

interface Known {
  id: string;
  number: string;
  street: string;
  city: string;
  region: [name: string, short: string];
  zip: string;
  country: [name: string, short: string];
  at: [latitude: number, longitude: number];
}

const known: Known[] = [
  ['madrid', '1', 'Calle Mayor', 'Madrid', ['Madrid', 'MD'], '28013', ['Spain', 'ES'], [40.41669, -3.70434]],
  [
    'barcelona',
    '92',
    'Passeig de Gràcia',
    'Barcelona',
    ['Barcelona', 'B'],
    '08008',
    ['Spain', 'ES'],
    [41.39536, 2.16193],
  ],
  [
    'norfolk',
    '480',
    'Granby Street',
    'Norfolk',
    ['Virginia', 'VA'],
    '23510',
    ['United States', 'US'],
    [36.8529, -76.2888],
  ],
  [
    'new-york',
    '350',
    '5th Avenue',
    'New York',
    ['New York', 'NY'],
    '10118',
    ['United States', 'US'],
    [40.74844, -73.98566],
  ],
  [
    'santo-domingo',
    '2',
    'Calle Las Damas',
    'Santo Domingo',
    ['Distrito Nacional', 'DN'],
    '10210',
    ['Dominican Republic', 'DO'],
    [18.47355, -69.88183],
  ],
].map(
  ([id, number, street, city, region, zip, country, at]) =>
    ({ id, number, street, city, region, zip, country, at }) as Known,
);

const lineOf = ({ number, street, city, region, zip, country }: Known) =>
  country[1] === 'US'
    ? `${number} ${street}, ${city}, ${region[1]} ${zip}`
    : `${street}, ${number}, ${zip} ${city}, ${country[0]}`;

const wordsOf = (text: string) =>
  text
    .normalize('NFD')
    .replace(/\p{Diacritic}/gu, '')
    .toLowerCase()
    .split(/[^a-z0-9]+/)
    .filter(Boolean);

/** All that was typed stands in the address, and at least its street does. */
function findByText(text: string): Known[] {
  const typed = wordsOf(text);
  const isTyped = (words: string[]) => words.some(word => word.length > 3 && typed.includes(word));
  return known.filter(place => {
    const words = wordsOf(lineOf(place)).concat(wordsOf(`${place.region.join(' ')} ${place.country.join(' ')} España`));
    return isTyped(wordsOf(place.street)) && typed.every(one => words.some(word => word.startsWith(one)));
  });
}

const NEAR = 0.001;
const findByPoint = (text: string): Known[] => {
  const [latitude, longitude] = text.split(',').map(Number);
  return known.filter(({ at }) => Math.hypot(at[0] - latitude, at[1] - longitude) < NEAR);
};

const part = (types: string, long_name: string, short_name = long_name) => ({ long_name, short_name, types: [types] });

const asResult = (place: Known) => ({
  place_id: place.id,
  formatted_address: lineOf(place),
  geometry: { location: { lat: place.at[0], lng: place.at[1] } },
  address_components: [
    part('street_number', place.number),
    part('route', place.street),
    part('locality', place.city),
    part('administrative_area_level_1', ...place.region),
    part('country', ...place.country),
    part('postal_code', place.zip),
  ],
});

function answerFrom(path: string, query: URLSearchParams) {
  const isLookup = path.startsWith('place/autocomplete');
  const found = query.has('place_id')
    ? known.filter(({ id }) => id === query.get('place_id'))
    : query.has('latlng')
      ? findByPoint(query.get('latlng')!)
      : findByText(query.get(isLookup ? 'input' : 'address') ?? '');
  const status = found.length ? 'OK' : 'ZERO_RESULTS';
  if (!isLookup) return { status, results: found.map(asResult) };
  const predictions = found.map(place => ({ description: lineOf(place), place_id: place.id, types: ['geocode'] }));
  return { status, predictions };
}

async function askService(path: string, query: URLSearchParams, key: string) {
  const question = new URLSearchParams(query);
  question.set('key', key);
  const response = await fetch(`${SERVICE}/${path}?${question}`, { signal: AbortSignal.timeout(PATIENCE_MS) });
  return response.json();
}

const PREFIX = '/places/';
const SERVED = ['geocode/json', 'place/autocomplete/json'];

/** Browsers may not ask a map service themselves, so they ask here, in its own form. */
export const placesPart: CloudPart = {
  prefix: PREFIX,
  async answer({ method, path, query, address }) {
    const question = path.slice(PREFIX.length);
    if (method !== 'GET' || !SERVED.includes(question))
      throw new Refusal(404, 'request/unknown', 'There is nothing at this address');
    if (!KEY) return { body: answerFrom(question, query) };
    asked.count(address);
    return { body: await askService(question, query, KEY) };
  },
};
