import { plateOf } from '@/models/customers/plates';
import { Refusal } from '../../http';
import type { Answer } from '../../rest/who';

type Fields = Record<string, unknown>;

const isSame = (one: unknown, other: unknown) => plateOf(one) === plateOf(other);

/** By the plate where one is expected, else by what kind of car it is. */
const isExpected = (seen: Fields, expected: Fields) =>
  (expected.licensePlate ? ['licensePlate'] : ['brand', 'model', 'color'].filter(name => expected[name])).every(name =>
    isSame(seen[name], expected[name]),
  );

/** Nobody here can look at photographs. The drawings of the simulated camera say in words what they show. */
export const recognizeVehicle: Answer = async ({ file, body }) => {
  if (file?.type !== 'image/svg+xml')
    throw new Refusal(501, 'server/not_available', 'Only pictures of the simulated camera can be read here');
  const description = /<desc>(.*?)<\/desc>/.exec(await file.text())?.[1];
  if (!description) throw new Refusal(422, 'vehicle/not_seen', 'The picture shows no vehicle');
  const seen: Fields = JSON.parse(description);
  const hasHint = ['brand', 'model', 'licensePlate', 'color'].some(name => body[name]);
  return { ...seen, status: hasHint ? (isExpected(seen, body) ? 'matched' : 'unmatched') : null };
};
