import { isDeepStrictEqual } from 'node:util';
import type { Fields } from '@/platform/backend/contract';
import { Refusal } from '../http';

/** Who asks, as the rules see it. */
export interface Asker {
  uid: string | null;
  isMember(businessId: unknown): boolean;
}

export interface Rule {
  /** `data` is null where there is no document. */
  read(asker: Asker, data: Fields | null): boolean;
  /** `before` is null for a new document, `after` for a deleted one. */
  write(asker: Asker, before: Fields | null, after: Fields | null): boolean;
}

const nobody = () => false;

/** Nobody is named by the emptiness that stands for whoever has not signed in. */
const isNamed = ({ uid }: Asker, data: Fields | null) =>
  !!uid && Array.isArray(data?.memberIds) && data.memberIds.includes(uid);

/** A device's document belongs to its business or, without one, to the people it names. */
const belongs = (asker: Asker, data: Fields | null) =>
  data?.businessId ? asker.isMember(data.businessId) : isNamed(asker, data);

/** Devices change the named fields of documents that the cloud has made, and nothing else. */
const changes =
  (...fields: string[]): Rule['write'] =>
  (asker, before, after) =>
    !!before &&
    !!after &&
    belongs(asker, before) &&
    belongs(asker, after) &&
    [...Object.keys(before), ...Object.keys(after)].every(
      key => fields.includes(key) || isDeepStrictEqual(before[key], after[key]),
    );

const gaveUp = changes('status', 'cancelledAt', 'changed', 'silent');
/** A kitchen gives up what has waited for too long. All else that it does goes through the REST API. */
const taskWrite: Rule['write'] = (asker, before, after) =>
  gaveUp(asker, before, after) && (after?.status === before?.status || after?.status === 'canceled');

const moved = changes('latitude', 'longitude', 'accuracy', 'at');

const request: Rule = { read: belongs, write: changes('status') };

/** One row per collection, by the collection names along its path. What has no row is refused. */
export const rules: Record<string, Rule> = {
  general: { read: () => true, write: nobody },
  paymentDevices: { read: belongs, write: changes('terminalId', 'businessId') },
  'paymentDevices/requests': request,
  customerDisplays: {
    read: belongs,
    write: changes(
      'state',
      'order',
      'orderPaymentBill',
      'orderTotals',
      'orderTips',
      'tenders',
      'noInteractiveOptions',
      'allowPayAtCounter',
      'saleTipBindLoggedUser',
      'saleTipLoggedUser',
      'language',
      'dimensions',
    ),
  },
  'customerDisplays/requests': request,
  proxyDevices: { read: belongs, write: nobody },
  'proxyDevices/requests': request,
  // A device must learn that its station is there no longer.
  workstations: { read: (asker, data) => !data || belongs(asker, data), write: changes('status', 'dimensions') },
  'workstations/tasks': { read: belongs, write: taskWrite },
  'workstations/statuses': { read: belongs, write: changes('displayed') },
  /** Where a professional is who is on the way: for her colleagues and the customer who waits. */
  travels: {
    read: (asker, data) => !data || belongs(asker, data) || isNamed(asker, data),
    write: (asker, before, after) => before?.travelerId === asker.uid && moved(asker, before, after),
  },
  // Everybody follows the changes that concern her, and only the cloud tells them.
  'users/syncs': {
    read: (asker, data) => isNamed(asker, data) && (!data?.businessId || asker.isMember(data.businessId)),
    write: nobody,
  },
};

export const refused = () => new Refusal(403, 'documents/permission-denied', 'This account may not do that');

/** The rule of a document or a collection. */
export function ruleFor(path: string): Rule {
  const kind = path
    .split('/')
    .filter((_, at) => at % 2 === 0)
    .join('/');
  if (!Object.hasOwn(rules, kind)) throw refused();
  return rules[kind];
}
