import { Refusal } from '../http';
import { type Call, membership } from '../rest/call';
import type { Family } from '../rest/family';
import type { OwnerPath, Records } from '../rest/records';
import { done } from '../rest/shown';
import { atDoor, byAnybody, byCustomerToo, byStaff } from '../rest/who';

/** The name of the printer that a device has chosen, from the copy of its settings. */
function printerNameIn(preferences: unknown): string | null {
  try {
    const { name } = JSON.parse((preferences as Record<string, string>).PRINTER_INFORMATION);
    return String(name).slice(0, 100);
  } catch {
    return null;
  }
}

/** What stands beside a device at the counter. Others than those of the business are none of its own. */
function beside({ records, body }: Call, owner: OwnerPath) {
  const own = (kind: string, id: unknown) => records.getOwn(owner, kind, id)?.id ?? null;
  return {
    focus: String(body.focus ?? '').slice(0, 100) || null,
    displayId: own('customer-displays', body.displayId),
    terminalId: own('terminals', body.preferences?.TERMINAL_DAFAULT_ID),
    printerName: printerNameIn(body.preferences),
  };
}

/** What devices tell about themselves, before anybody has signed in. */
const TOLD = ['identifier', 'os', 'appVersion', 'appBuild', 'serialNumber', 'focus', 'brand', 'model'];

/** The name that a device gives itself with every call. */
export const deviceOf = ({ exchange }: Call) => String(exchange.headers['x-tandrel-device-id'] ?? '');

/** The profile of the device that calls. In a browser it has another identifier than the calls carry. */
export function deviceProfileId(call: Call, owner: OwnerPath): number | null {
  const device = deviceOf(call);
  const identifier = call.records.list('known-devices', owner, { device })[0]?.identifier ?? device;
  return call.records.list('device-profiles', 'system', { identifier })[0]?.id ?? null;
}

const PEOPLE = 'device-people';

/** A browser that was used once is no device of the business for ever. Whatever is switched on again is back at once. */
const SEEN_MS = 60 * 24 * 60 * 60 * 1000;
const isInUse = ({ lastAccess }: Record<string, any>) => Date.now() - Date.parse(lastAccess) < SEEN_MS;

/** Tills are shared: what one tells later may have been done by whoever has signed in there before. */
export function noteSignIn(call: Call, userId: number) {
  const one = { device: deviceOf(call), userId };
  if (one.device && !call.records.list(PEOPLE, 'system', one).length) call.records.insert(PEOPLE, 'system', one);
}
export const hasSignedInHere = (call: Call, userId: number) =>
  call.records.list(PEOPLE, 'system', { device: deviceOf(call), userId }).length > 0;

function profileOf(body: Record<string, unknown>) {
  const identifier = String(body.identifier ?? '').slice(0, 100);
  if (!identifier) throw new Refusal(400, 'device/identifier_missing', 'A device needs an identifier');
  const told = TOLD.filter(field => body[field]).map(field => [field, String(body[field]).slice(0, 100)]);
  return { ...Object.fromEntries(told), identifier, lastAccess: new Date().toISOString() };
}

function keep(records: Records, profile: { identifier: string }) {
  const [known] = records.list('device-profiles', 'system', { identifier: profile.identifier });
  if (known) records.update(known, profile);
  else records.insert('device-profiles', 'system', profile);
}

export const deviceProfile: Family = {
  rules: {
    'POST DEVICE_PROFILE_REGISTER': byAnybody(done, ({ records, body }) => keep(records, profileOf(body))),

    /** The snapshot comes with a session, which makes the device known to the business it works for. */
    'POST DEVICE_PROFILE_PREFERENCES': atDoor(
      byCustomerToo(done, call => {
        const { records, body, caller, exchange } = call;
        const profile = profileOf(body);
        const businessId = Number(exchange.headers['x-tandrel-business-id']);
        const owner = membership(caller, businessId) ? (`businesses/${businessId}` as const) : null;
        keep(records, { ...profile, preferences: body.preferences, userId: caller.user.id });
        const device = deviceOf(call);
        if (!owner || !device) return;
        const { identifier } = profile;
        const [known] = records.list('known-devices', owner, { device });
        const place = { identifier, ...beside(call, owner) };
        if (known) records.update(known, place);
        // Each known device has tries of its own for PINs: whoever stands before a till must not make up more of them.
        else if (!caller.atDoor) records.insert('known-devices', owner, { device, ...place });
      }),
    ),

    'GET DEVICE_BUSINESS_LIST': byStaff(({ records, owner }) => {
      const places = new Map(records.list('known-devices', owner).map(place => [place.identifier, place]));
      const devices = records
        .list('device-profiles', 'system')
        .filter(one => places.has(one.identifier) && isInUse(one));
      return {
        devices: devices.map(({ preferences, userId, ...device }) => {
          const { focus, displayId, terminalId, printerName } = places.get(device.identifier)!;
          return { ...device, focus, displayId, terminalId, printerName };
        }),
      };
    }),
  },
};
