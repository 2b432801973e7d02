import { OrderSequence } from '@/models/orders/OrderSequence';
import { Refusal } from '../../http';
import type { OwnerPath, Records, Row } from '../../rest/records';
import type { Resource } from '../../rest/resources';
import { documentNumbers } from '../entityOptions';

/**
 * How the documents of one kind are numbered, for each account. Each takes the next number when it is issued: what nobody
 * has received leaves no gap. A number that was given never comes again.
 */
export const issuedNumbers: Resource = {
  ...documentNumbers,
  steps: {},
  prepare: (_, { lastGiven = 0, ...series }) => {
    if (!(series.sequence > lastGiven))
      throw new Refusal(409, 'sequence/number_given', 'A document has this number already');
    return { ...series, lastGiven };
  },
};

/** The number of a document that is issued now. */
export function takeNumber(records: Records, owner: OwnerPath, collection: string): string {
  const [known] = records.list(collection, owner);
  const series: Row = known ?? records.insert(collection, owner, { ...(documentNumbers.single as object) });
  records.update(series, { sequence: series.sequence + 1, lastGiven: series.sequence });
  return new OrderSequence().deserialize(series).getNextNumber();
}
