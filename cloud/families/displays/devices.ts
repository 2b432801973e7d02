import type { Call } from '../../rest/call';
import { type OwnerPath, ownerFields, type Records, type Row } from '../../rest/records';

/** Devices read their record, and what others ask of them, in the live document of the same id. */
export const KINDS = {
  'payment-devices': { documents: 'paymentDevices', list: 'paymentDevices', id: 'deviceId' },
  'customer-displays': { documents: 'customerDisplays', list: 'customerDisplays', id: 'displayId' },
  'proxy-devices': { documents: 'proxyDevices', list: 'proxyDevices', id: 'proxyDeviceId' },
} as const;
export type Kind = keyof typeof KINDS;

export const signInIds = (records: Records, owner: OwnerPath): string[] =>
  records
    .list('business-users', owner, { status: 'active' })
    .flatMap(({ userId }) => records.get('users', userId)?.firebaseId ?? []);

export const pathOf = (kind: Kind, id: number) => `${KINDS[kind].documents}/${id}`;

type Means = Pick<Call, 'records' | 'vault' | 'owner'>;

/** Devices hear of it, and whoever has left the team sees nothing more. */
export function publish(call: Means, kind: Kind, row: Row): Row {
  const { records, owner } = call;
  const record = records.update(row, { ...ownerFields(owner), memberIds: signInIds(records, owner) });
  tellDevice(call, kind, record);
  return record;
}

/** The device reads its record anew, with `news` that stand in no record. */
export function tellDevice({ records, vault }: Means, kind: Kind, record: Row, news: object = {}) {
  // With it a till and its display understand each other on the network of the shop, and nobody else does. Each team has
  // another one: whoever has copied it and leaves was never told that of the others.
  const about = `display link ${record.id} ${record.memberIds.toSorted().join()}`;
  const linkKey = kind === 'customer-displays' ? vault.mac(about).toString('base64') : undefined;
  records.share(pathOf(kind, record.id), { ...record, ...(linkKey && { linkKey }), ...news });
}

/** Somebody has come or gone: devices that run on the account of whoever has left need another one. */
export function noteTeamOfDevices(call: Pick<Call, 'records' | 'vault' | 'owner'>) {
  for (const kind of Object.keys(KINDS) as Kind[])
    for (const device of call.records.list(kind, call.owner)) publish(call, kind, device);
}
