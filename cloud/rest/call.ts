import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { hasPermission } from '@/foundation/permissions';
import {
  type BusinessRolePermissionsEnum,
  BusinessRolePermissionsEnum as Permission,
} from '@/models/team/BusinessRole';
import type { Files } from '../files';
import { type Exchange, Refusal } from '../http';
import type { Identity } from '../identity/Identities';
import type { Pins } from '../identity/pins';
import type { Sessions } from '../identity/Sessions';
import type { Vault } from '../identity/Vault';
import type { CardProcessor } from '../simulator/CardProcessor';
import type { PracticeBank } from '../simulator/PracticeBank';
import type { SimulatedTerminals } from '../simulator/SimulatedTerminals';
import type { Access } from './Access';
import type { OwnerPath, Records, Row } from './records';
import type { Requests } from './requests';
import type { Where } from './search';

/** What every rule may work with. */
export interface Tools {
  records: Records;
  /** What was asked before. */
  requests: Requests;
  files: Files;
  identity: Identity;
  /** Locks what the database must not tell. */
  vault: Vault;
  sessions: Sessions;
  pins: Pins;
  /** Stand-ins for what lies outside, for shops that are marked for practice. */
  practice: { bank: PracticeBank; cards: CardProcessor; terminals: SimulatedTerminals };
}

/** One request of the REST API, let in by the declaration of its address. */
export interface Call extends Tools {
  exchange: Exchange;
  params: Record<string, string>;
  /** The record or the member of the team below whom the path goes on. */
  within: string | null;
  query: URLSearchParams;
  /** The fields of the JSON object or form that was sent. */
  body: Record<string, any>;
  /** What a form uploads; keep it with `files`. */
  file: File | null;
  /** The signed-in person; addresses for anybody have none. */
  caller: Caller;
  /** The account that the path names. */
  owner: OwnerPath;
  /** Enter each other account through it before touching its records. */
  access: Access;
}

export interface Caller {
  user: Row;
  memberships: Row[];
  /** She has left the device, which waits for the PIN of the next one. */
  atDoor?: boolean;
}

/** An answer that is JSON text already. */
export class JsonText {
  constructor(readonly text: string) {}
}

/** The roles that have every right. */
export const MANAGING = ['administrator', 'manager'];

export function membership({ memberships }: Caller, businessId: number): Row | undefined {
  return memberships.find(one => one.businessId === businessId && one.status === 'active');
}

export const manages = (caller: Caller, businessId: number) =>
  MANAGING.includes(membership(caller, businessId)?.role ?? '');

/** A person acts for herself and for each business she is an active member of. */
export function actsFor(caller: Caller, owner: OwnerPath): boolean {
  const [kind, id] = owner.split('/');
  return kind === 'users' ? caller.user.id === Number(id) : kind === 'businesses' && !!membership(caller, Number(id));
}

/** Every account that a person acts for. */
export const accountsOf = ({ user, memberships }: Caller): OwnerPath[] => [
  `users/${user.id}`,
  ...memberships.filter(one => one.status === 'active').map(one => `businesses/${one.businessId}` as const),
];

/** Administrators and managers have every right, members those of their role. */
export function hasRight(
  records: Records,
  caller: Caller,
  owner: OwnerPath,
  permission?: BusinessRolePermissionsEnum,
): boolean {
  const [kind, id] = owner.split('/');
  if (!actsFor(caller, owner)) return false;
  if (kind === 'users' || manages(caller, Number(id))) return true;
  return !!permission && lists(customRoleOf(records, caller, owner), permission);
}

/** The role that the business has made for this member, if any. */
function customRoleOf(records: Records, caller: Caller, owner: OwnerPath): Row | null {
  const member = membership(caller, Number(owner.split('/')[1]));
  return member?.customRoleId ? records.get('roles', member.customRoleId) : null;
}

const lists = (role: Row | null, permission: BusinessRolePermissionsEnum) =>
  hasPermission({ customRole: { rolePermissions: role?.rolePermissions } }, permission);

/** Whether a role keeps from her what the business earns. */
export const isKeptFromFigures = (records: Records, caller: Caller, owner: OwnerPath) =>
  !hasRight(records, caller, owner) && lists(customRoleOf(records, caller, owner), Permission.LIMIT_STATS_VIEW);

/**
 * Whether somebody of the team finds this entry of the launcher. Members with a role of the business find what it lists,
 * all others everything.
 */
export function findsEntry(
  records: Records,
  caller: Caller,
  owner: OwnerPath,
  entry: BusinessRolePermissionsEnum,
): boolean {
  if (hasRight(records, caller, owner)) return true;
  const role = customRoleOf(records, caller, owner);
  const isLimited = entry === Permission.LAUNCHER_ANALYTICS && isKeptFromFigures(records, caller, owner);
  return !isLimited && (!role || lists(role, entry));
}

/** Members see what is theirs, unless they may see everybody's. */
export const withinRights = (
  { records, caller, owner }: Call,
  fields: string,
  permission?: BusinessRolePermissionsEnum,
): Where => (hasRight(records, caller, owner, permission) ? {} : { [fields]: caller.user.id });

/** For addresses that are open to more people than one of their acts. */
export function requireManager({ records, caller, owner }: Call, permission?: BusinessRolePermissionsEnum) {
  if (!hasRight(records, caller, owner, permission)) throw forbidden();
}

export const forbidden = () => new Refusal(403, ErrorReferences.AUTH_FORBIDDEN, 'This account may not do that');
export const missing = () => new Refusal(404, 'request/not_found', 'There is no such record');

/** What lists show of a collection to members who may not see everybody's: as it has declared, for each record, too. */
export function visible(call: Call, collection: string): Where {
  const { theirs } = call.records.described(collection);
  return theirs ? withinRights(call, theirs.by, theirs.unless) : {};
}

/** Whoever may do something with everybody's, as the address says, need not find them in her lists. */
function isVisible(call: Call, collection: string, id: number): boolean {
  const where = call.access.isForManagers ? {} : visible(call, collection);
  return !Object.keys(where).length || call.records.count(collection, call.owner, { where: { id, ...where } }) > 0;
}

/** A record that the path or body names, of whatever account the caller works for. */
export function recordOf(call: Call, collection: string, id: unknown): Row {
  const { records, access } = call;
  const row = records.get(collection, Number(id));
  const owner = row && records.ownerOf(row.id);
  if (!row || !owner || !access.enter(owner) || !isVisible({ ...call, owner }, collection, row.id)) throw missing();
  return row;
}

/** A record of the account that the path names. */
export function ownRecord(call: Call, collection: string, id: unknown): Row {
  const row = call.records.getOwn(call.owner, collection, id);
  if (!row || !isVisible(call, collection, row.id)) throw missing();
  return row;
}

/** What something names has to be there. What it has named before may be gone since. */
export function requireNamed(call: Call, collection: string, ids: unknown, before: unknown) {
  const known = [before].flat();
  for (const id of [ids ?? []].flat()) if (!known.includes(id)) ownRecord(call, collection, id);
}
