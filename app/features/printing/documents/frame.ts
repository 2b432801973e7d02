import type { PrinterSize } from '@/models/devices/Printer';
import type { Order } from '@/models/orders/Order';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { Bytes } from '../escpos/bytes';
import { inPrintLanguage } from '../escpos/paperText';
import { printPreferences } from '../preferences';
import { closing, opening } from './blocks';
import { buildPrintUser } from './footer';
import { buildHeaderInformation } from './header';

/** Who stands at the top of a document: the seller of an order, the account that prints, or nobody. */
type Head = Order | 'account' | null;

async function buildHead(head: Head, width: PrinterSize): Promise<Bytes[]> {
  if (!head) return [];
  if (head !== 'account') return buildHeaderInformation(head.userId, head.businessId, width, head.getOwnerName());
  const application = ApplicationManager.getInstance();
  const businessId = application.getBusiness()?.id ?? null;
  const userId = businessId ? null : application.getUser()?.id;
  return buildHeaderInformation(userId, businessId, width, application.getOwnerName());
}

interface Frame {
  head?: Head;
  /** What has to stand above everything else. */
  top?: (emulate: boolean) => Bytes[];
  /** Whether it says at its end who printed it, and when. */
  hasFoot?: boolean;
  /** The team reads it, whatever the customer before this device speaks. */
  isForTeam?: boolean;
  /** Blank lines before the knife. */
  feeds?: number;
}

/** Puts what a document says between its head and its foot, in the language and the alignment of the printer. */
export async function frameDocument(
  width: PrinterSize,
  write: (emulate: boolean, userName: string) => Bytes[],
  { head = 'account', top, hasFoot = true, isForTeam = false, feeds = 5 }: Frame = {},
): Promise<Bytes[]> {
  const emulate = await printPreferences.emulateCenter();
  const header = await buildHead(head, width);
  const name = ApplicationManager.getInstance().getUser()?.getFullName() ?? '';
  const build = () => [
    ...opening,
    ...(top?.(emulate) ?? []),
    ...header,
    ...write(emulate, name),
    ...(hasFoot ? buildPrintUser(name, width, emulate) : []),
    ...closing(feeds),
  ];
  return inPrintLanguage(build, isForTeam ? ApplicationManager.getInstance().getLanguage() : undefined);
}
