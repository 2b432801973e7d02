import { ConnectionManager } from '@/api/ConnectionManager';
import { DisplaysApi } from '@/api/displays';
import { TerminalsApi } from '@/api/terminals';
import { WorkstationsApi } from '@/api/workstations';
import { getIntegratedPrinterDevice, INTEGRATED_PRINTER_ID } from '@/features/printing/transports/integrated';
import type { Owner } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { printer as printerTexts } from '@/foundation/texts/printers/printer';
import { tag as tagTexts } from '@/foundation/texts/tags/tag';
import type { Tag } from '@/models/catalog/Tag';
import { Printer, PrinterType } from '@/models/devices/Printer';
import { WorkstationType } from '@/models/workstations/Workstation';

// Where the lines of tagged items may go.

const texts = textsOf(printerTexts, tagTexts);

/** Those of the account, and the one inside whichever device prints: first where this device has one. */
export async function loadPrinters({ userId, businessId }: Owner): Promise<Printer[]> {
  const registered = await ConnectionManager.getInstance(TerminalsApi).retrievePrinters(userId, businessId);
  const others = registered.filter(({ type }) => type !== PrinterType.INTEGRATED);
  const own = await getIntegratedPrinterDevice();
  const any = own ?? new Printer().deserialize({ id: INTEGRATED_PRINTER_ID, type: PrinterType.INTEGRATED });
  any.name ||= texts.printer_integrated;
  any.setPrinterDefaults();
  return own ? [own, ...others] : [...others, any];
}

/** The screens of kitchens and wash tunnels; professionals who work alone have none. */
export async function loadWorkstations({ businessId }: Owner) {
  if (!businessId) return [];
  const all = await ConnectionManager.getInstance(WorkstationsApi).retrieveWorkstations(businessId);
  const { KITCHEN_DISPLAY, TUNNEL_DISPLAY } = WorkstationType;
  return all.filter(({ type }) => type === KITCHEN_DISPLAY || type === TUNNEL_DISPLAY);
}

/** The devices that print for others. */
export const loadOnlineProxies = async ({ businessId }: Owner) =>
  businessId ? ((await ConnectionManager.getInstance(DisplaysApi).retrieveProxyDevices(businessId)) ?? []) : [];

/** What the team reads of it in a list. */
export const describePlaces = ({ printerDetails, workstationDetails }: Tag) =>
  [
    printerDetails?.name && fillText(texts.tag_prints_at, { name: String(printerDetails.name) }),
    workstationDetails?.name && fillText(texts.tag_shows_at, { name: String(workstationDetails.name) }),
  ]
    .filter(Boolean)
    .join(' · ');
