import { EntityOption } from '@/models/accounts/EntityOption';
import { OrderSequence } from '@/models/orders/OrderSequence';
import { type Call, type Rules, requireManager } from '../rest/call';
import { ownerFields, type Row } from '../rest/records';
import { ownRecord, type Resource } from '../rest/resources';
import { initialOptions } from './accounts';

const firstNumber = { sequence: 1, prefix: null, suffix: null, separator: null, padLength: 0 };

/** The one record of an account, made when first needed. */
function single({ records, owner }: Call, collection: string, initial: object): Row {
  const [row] = records.list(collection, owner);
  return row ?? records.insert(collection, owner, { ...initial, ...ownerFields(owner) });
}

const numbered = (row: Row) => ({ ...row, preview: new OrderSequence().deserialize(row).getNextNumber() });

export const optionRules: Rules = {
  'PUT ENTITY_OPTION_BUSINESS_UPDATE': call => {
    requireManager(call);
    const row = single(call, 'entity-options', initialOptions);
    const options = new EntityOption().deserialize(row);
    options.applyReference(call.body.reference, call.body.value === true, call.body.stringValue);
    call.records.update(row, options.toJSON());
  },
  'POST ORDER_SEQUENCE_BUSINESS_RESET': call => {
    requireManager(call);
    return numbered(call.records.update(single(call, 'order-sequence', firstNumber), { sequence: 1 }));
  },
  'POST BUSINESS_REVENUE_CENTER_ARCHIVE': call => {
    requireManager(call);
    return call.records.update(ownRecord(call, 'revenue-centers', call.params.revenueCenterId), { archived: true });
  },
};

export const optionResources: Record<string, Resource> = {
  'entity-options': { list: 'entityOptions', single: initialOptions },
  'entity-meta': { list: 'entityMeta', single: {} },
  'order-sequence': { list: 'orderSequences', single: firstNumber, compose: () => numbered },
  'revenue-centers': { list: 'revenueCenters' },
};
