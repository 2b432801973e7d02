import type { UrlKey } from '@/api/urls/ConnectionUrl';
import { hasPermission } from '@/foundation/permissions';
import type { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import type { Files } from '../files';
import { type Exchange, Refusal } from '../http';
import type { OwnerPath, Records, Row } from './records';

/** One request of the REST API, with what the caller may touch already settled. */
export interface Call {
  records: Records;
  exchange: Exchange;
  params: Record<string, string>;
  query: URLSearchParams;
  /** The fields of the JSON object or form that was sent. */
  body: Record<string, any>;
  /** What a form uploads; keep it with `files`. */
  file: File | null;
  files: Files;
  /** The signed-in person; calls without a session have none. */
  caller: Caller;
  /** The account that the path names, which the caller has been found to act for. */
  owner: OwnerPath;
}

export interface Caller {
  user: Row;
  memberships: Row[];
}

/** Answers a call. What it writes before it first waits for something is written whole, or not at all. */
export type Rule = (call: Call) => unknown;
type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

/** What the cloud does of its own at an address, by method and key: `'POST ORDER_CREATE': createOrder`. */
export type Rules = Partial<Record<`${Method} ${UrlKey}`, Rule>>;

/** An answer that is JSON text already. */
export class JsonText {
  constructor(readonly text: string) {}
}

const MANAGING = ['administrator', 'manager'];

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

/** Administrators and managers may, and members whose role was given the permission. */
export function requireManager({ records, caller, owner }: Call, permission?: BusinessRolePermissionsEnum) {
  if (!actsFor(caller, owner)) throw forbidden();
  const [kind, id] = owner.split('/');
  if (kind === 'users' || manages(caller, Number(id))) return;
  const member = membership(caller, Number(id));
  const role = member?.customRoleId ? records.get('roles', member.customRoleId) : null;
  const customRole = { rolePermissions: role?.rolePermissions };
  if (!permission || !hasPermission({ customRole }, permission)) throw forbidden();
}

export const forbidden = () => new Refusal(403, 'auth/forbidden', 'This account may not do that');
export const missing = () => new Refusal(404, 'request/not_found', 'There is no such record');

/** A record that the path or body names, if it exists and the caller acts for its owner. */
export function recordOf({ records, caller }: Call, collection: string, id: unknown): Row {
  const row = records.get(collection, Number(id));
  const owner = row && records.ownerOf(row.id);
  if (!row || !owner || !actsFor(caller, owner)) throw missing();
  return row;
}
