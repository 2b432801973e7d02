import { ConnectionManager } from '@/api/ConnectionManager';
import { DisplaysApi } from '@/api/displays';
import { WorkstationsApi } from '@/api/workstations';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { EventAction } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { DeviceProfile } from '@/models/devices/DeviceProfile';
import { WorkstationType } from '@/models/workstations/Workstation';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/** In the order in which the registry lists them. */
export const KINDS = ['till', 'workstation', 'customerDisplay', 'paymentDevice', 'proxyDevice'] as const;
export type Kind = (typeof KINDS)[number];
/** Those with a record of their own, which carries its changes under this name. */
export type RecordKind = Exclude<Kind, 'till'>;

/** A device as the server keeps it. Each kind has further fields. */
export interface DeviceRecord {
  id?: unknown;
  name?: string | null;
  status?: string | null;
  type?: string | null;
  [field: string]: unknown;
}

/** A line of the registry. */
export interface Listed {
  id: string;
  kind: Kind;
  record: DeviceRecord | DeviceProfile;
}

export const listed = (kind: Kind) => (record: Listed['record']) => ({ id: `${kind} ${record.id}`, kind, record });

/** What an event makes of the list: a record without a word of what has happened to it is no news here. */
export function newsOf(kind: RecordKind, action: EventAction | undefined) {
  if (action === EventAction.DELETE) return 'drop';
  const isKnown = action === EventAction.CREATE || action === EventAction.UPDATE;
  return isKnown || kind === 'proxyDevice' ? 'put' : null;
}

/** Stands for the number of this device. */
export const HERE = 0;
const TILLS: unknown[] = [ApplicationFocus.POS, ApplicationFocus.OPERATION, ApplicationFocus.LITE];

/** Phones on which somebody only looks at her day have nothing beside them. */
export const isTill = ({ focus, displayId, terminalId, printerName }: DeviceProfile) =>
  TILLS.includes(focus) || (focus === ApplicationFocus.NONE && !!(displayId || terminalId || printerName));

/** This device, as it knows itself. The cloud hears of its settings a little later. */
export async function describeThisDevice(): Promise<DeviceProfile> {
  const application = ApplicationManager.getInstance();
  const [display, printer] = await Promise.all([
    application.getCustomerDisplayBinded(),
    PrinterManager.getInstance().getBluetoothDevice(),
  ]);
  return new DeviceProfile().deserialize({
    ...ConnectionManager.getInstance().buildDeviceProfilePayload(),
    id: HERE,
    displayId: display?.id ?? null,
    terminalId: application.getTerminal()?.id ?? null,
    printerName: printer?.name ?? null,
  });
}

/** A list that cannot be read takes no other along. */
async function readTills(businessId: number): Promise<DeviceProfile[]> {
  const here = await describeThisDevice();
  const others = await ConnectionManager.getInstance()
    .listBusinessDevices(businessId)
    .catch(failure => {
      error('DeviceManagerView/readTills', failure);
      return [];
    });
  return [here, ...others.filter(({ identifier }) => identifier !== here.identifier)].filter(isTill);
}

/** All devices of the business. Whoever stands at a wash tunnel needs those of the tunnel only. */
export async function readDevices(businessId: number): Promise<Listed[]> {
  const client = ConnectionManager.getInstance(DisplaysApi, WorkstationsApi);
  const isTunnel = ApplicationManager.getInstance().getApplicationFocus() === ApplicationFocus.WORKSTATION_TUNNEL;
  const [proxyDevices, workstations, paymentDevices, customerDisplays, tills] = await Promise.all([
    client.retrieveProxyDevices(businessId),
    client.retrieveWorkstations(businessId),
    isTunnel ? [] : client.retrievePaymentDevices(businessId),
    isTunnel ? [] : client.retrieveCustomerDisplays(businessId),
    isTunnel ? [] : readTills(businessId),
  ]);
  const stations = workstations.filter(({ type }) => !isTunnel || type === WorkstationType.TUNNEL_DISPLAY);
  return [
    ...tills.map(listed('till')),
    ...(stations as DeviceRecord[]).map(listed('workstation')),
    ...customerDisplays.map(listed('customerDisplay')),
    ...paymentDevices.map(listed('paymentDevice')),
    ...proxyDevices.map(listed('proxyDevice')),
  ];
}
