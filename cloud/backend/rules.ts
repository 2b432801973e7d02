import { EntityAction, SyncEntityType } from '@/models/customers/Sync';
import { DISPLAY_SHOWN } from '@/models/devices/CustomerDisplay';
import { WorkstationType } from '@/models/workstations/Workstation';
import type { Fields } from '@/platform/backend/contract';
import { Refusal } from '../http';
import { chatMessageRule, chatRule } from './chatRules';
import type { Change } from './DocumentTable';
import { isSameBut } from './queries';

/** Who asks, as the rules see it. */
export interface Asker {
  uid: string | null;
  /** Of the device or the request for which somebody has come with a key. */
  deviceId: number | null;
  isMember(businessId: unknown): boolean;
  /** Whether her role lets her write to these people. */
  mayWriteTo(uids: readonly string[]): boolean;
}

/** What a device writes beside a document, and where that stands. */
interface Around {
  path: string;
  /** The document to which this one belongs. */
  above(): Fields | null;
  /** What was changed before it at the same moment. */
  together: readonly Change[];
}

export interface Rule {
  /** `data` is null where there is no document. */
  read(asker: Asker, data: Fields | null): boolean;
  /** `before` is null for a new document, `after` for a deleted one. */
  write(asker: Asker, before: Fields | null, after: Fields | null, around: Around): boolean;
  /** The fields that devices keep there themselves: they stay when the cloud writes the others anew. */
  own?: readonly string[];
  /** How long a document is kept after its last change. Devices are told all of a collection when they come. */
  days: number | ((data: Fields) => number);
  /** What is there in the place of a document that was kept for long enough: path and data. */
  leaves?(collection: string, data: Fields): [path: string, data: Fields] | null;
}

const nobody = () => false;

/** Nobody is named by the emptiness that stands for whoever has not signed in. */
const isNamed = ({ uid }: Asker, data: Fields | null) =>
  !!uid && Array.isArray(data?.memberIds) && data.memberIds.includes(uid);

/** A device's document belongs to its business or, without one, to the people it names. */
const belongs = (asker: Asker, data: Fields | null) =>
  data?.businessId ? asker.isMember(data.businessId) : isNamed(asker, data);

/** A device that prints for others does so also while nobody is signed in there. */
const hasKeyOf = ({ deviceId }: Asker, id: unknown) => deviceId !== null && deviceId === id;
const belongsToPrinter = (asker: Asker, data: Fields | null) => belongs(asker, data) || hasKeyOf(asker, data?.proxyId);

/** Devices change the named fields of documents that the cloud has made, and nothing else. */
const changesBy = (may: typeof belongs, ...own: string[]) => ({
  own,
  write: (asker: Asker, before: Fields | null, after: Fields | null) =>
    !!before && !!after && may(asker, before) && may(asker, after) && isSameBut(own, before, after),
});
const changes = (...own: string[]) => changesBy(belongs, ...own);

const FOR_GOOD = Number.POSITIVE_INFINITY;
/** For an hour, somebody may still switch on the device that is to print. */
const UNCLAIMED_DAYS = 1 / 24;

const task = changes('status', 'cancelledAt', 'changed', 'silent');
/** A kitchen gives up what has waited for too long. All else that it does goes through the REST API. */
const taskWrite = (asker: Asker, before: Fields | null, after: Fields | null) =>
  task.write(asker, before, after) && (after?.status === before?.status || after?.status === 'canceled');
/** A paid wash waits for its car as long as it takes. */
const taskDays = ({ workstationType, status }: Fields) =>
  workstationType === WorkstationType.TUNNEL_DISPLAY && ['pending', 'preparing'].includes(String(status))
    ? FOR_GOOD
    : 1;

const moved = changes('latitude', 'longitude', 'accuracy', 'at');

/**
 * What stands in a feed in the place of older changes. A device that comes back after a month, and finds it, has not heard
 * of all of them: it reads everything anew.
 */
export const missed = (feed: string, { entity, version, memberIds }: Fields): [string, Fields] => [
  `${feed}/missed-${entity}`,
  { entity, version, memberIds, action: EntityAction.MISSED },
];

const request: Rule = { read: belongs, ...changes('status', 'step', 'isCalledOff', 'isCharged'), days: 1 };

/** A device must learn that its record is there no longer, and somebody else has to give it a job. */
const orGone = (asker: Asker, data: Fields | null) => !data || belongs(asker, data);

/** One row per collection, by the collection names along its path. What has no row is refused. */
export const rules: Record<string, Rule> = {
  general: { read: () => true, write: nobody, days: FOR_GOOD },
  paymentDevices: { read: orGone, ...changes('terminalId', 'businessId'), days: FOR_GOOD },
  'paymentDevices/requests': request,
  customerDisplays: {
    read: orGone,
    ...changes(...DISPLAY_SHOWN, 'dimensions'),
    days: FOR_GOOD,
  },
  'customerDisplays/requests': request,
  proxyDevices: {
    read: (asker, data) => orGone(asker, data) || hasKeyOf(asker, data?.id),
    write: nobody,
    days: FOR_GOOD,
  },
  'proxyDevices/requests': {
    read: belongsToPrinter,
    ...changesBy(belongsToPrinter, 'status', 'paper'),
    days: ({ status }) => (status === 'none' ? UNCLAIMED_DAYS : 1),
    // Nobody wants the tickets of the morning when the device is switched on in the evening.
    leaves: (collection, data) =>
      data.status === 'none' ? [`${collection}/${data.id}`, { ...data, status: 'failed', paper: 'none' }] : null,
  },
  // How a card was read that is to be kept. Whoever has asked for it comes with the key of that very request.
  paymentRequests: { read: (asker, data) => hasKeyOf(asker, data?.id), write: nobody, days: 1 },
  workstations: { read: orGone, ...changes('status', 'dimensions'), days: FOR_GOOD },
  'workstations/requests': request,
  'workstations/tasks': { read: belongs, ...task, write: taskWrite, days: taskDays },
  'workstations/statuses': { read: belongs, ...changes('displayed'), days: 1 },
  /** Who sits at a table now. Floor plans read all of them anew when they open. */
  tables: { read: orGone, write: nobody, days: 1 },
  /** That something has changed in an organization: devices ask the REST API what. */
  organizations: { read: (asker, data) => !data || isNamed(asker, data), write: nobody, days: 1 },
  /** Where a professional is who is on the way: for her colleagues and the customer who waits. */
  travels: {
    read: (asker, data) => !data || belongs(asker, data) || isNamed(asker, data),
    own: moved.own,
    write: (asker, before, after) => before?.travelerId === asker.uid && moved.write(asker, before, after),
    days: 1,
  },
  chats: { ...chatRule, days: FOR_GOOD },
  'chats/messages': { ...chatMessageRule, days: FOR_GOOD },
  // Devices are told what is new; all that lasts they ask the REST API for.
  'users/notifications': {
    read: (asker, data) => isNamed(asker, data) && (!data?.businessId || asker.isMember(data.businessId)),
    write: nobody,
    days: 1,
  },
  // Everybody follows the changes that concern her, and only the cloud tells them.
  'users/syncs': {
    read: (asker, data) => isNamed(asker, data) && (!data?.businessId || asker.isMember(data.businessId)),
    write: nobody,
    days: ({ entity, action }) =>
      action === EntityAction.MISSED ? FOR_GOOD : entity === SyncEntityType.CUSTOMER ? 30 : 1,
    leaves: missed,
  },
};

export const refused = () => new Refusal(403, 'documents/permission-denied', 'This account may not do that');

/** The names of the collections along a path. */
export const kindOf = (path: string) =>
  path
    .split('/')
    .filter((_, at) => at % 2 === 0)
    .join('/');

/** The rule of a document or a collection. */
export function ruleFor(path: string): Rule {
  const kind = kindOf(path);
  if (!Object.hasOwn(rules, kind)) throw refused();
  return rules[kind];
}
