import type { PrinterSize } from '@/models/devices/Printer';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { Bytes } from '../escpos/bytes';
import { inPrintLanguage } from '../escpos/paperText';
import { printPreferences } from '../preferences';
import { closing, opening } from './blocks';
import { buildPrintUser } from './footer';
import { buildHeaderInformation } from './header';

/** The head of documents that belong to no order. */
async function buildOwnerHeader(width: PrinterSize): Promise<Bytes[]> {
  const application = ApplicationManager.getInstance();
  const businessId = application.getBusiness()?.id ?? null;
  const userId = businessId ? null : application.getUser()?.id;
  return buildHeaderInformation(userId, businessId, width, application.getOwnerName());
}

/** Frames what a document says between the head of the owner and the foot of who printed it. */
export async function buildOwnDocument(
  width: PrinterSize,
  write: (emulate: boolean) => Bytes[],
  feeds = 5,
): Promise<Bytes[]> {
  const emulate = await printPreferences.emulateCenter();
  const header = await buildOwnerHeader(width);
  const name = ApplicationManager.getInstance().getUser()?.getFullName() ?? '';
  return inPrintLanguage(() => [
    ...opening,
    ...header,
    ...write(emulate),
    ...buildPrintUser(name, width, emulate),
    ...closing(feeds),
  ]);
}
