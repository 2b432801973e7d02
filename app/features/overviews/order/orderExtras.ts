/*
 * Gathers what an order's page shows beside the order, one reader for each field of the extras. A
 * reader looks at the order first and asks a manager or the server where there may be something,
 * so the empty values also mean that nothing was worth asking for. The mapped type ties names and
 * results together: a new field does not compile until it has both an empty value and a reader.
 */
import { BalancesApi } from '@/api/balances';
import { ConnectionManager } from '@/api/ConnectionManager';
import { FiscalRecordsApi } from '@/api/fiscalRecords';
import { OrderListsApi } from '@/api/orderLists';
import { RevenueCenterManager } from '@/features/business/RevenueCenterManager';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { type Owner, session } from '@/foundation/session';
import type { RevenueCenter } from '@/models/business/RevenueCenter';
import type { DgiiOrderDocument } from '@/models/fiscal/DgiiOrderDocument';
import type { VerifactuRecord } from '@/models/fiscal/VerifactuRecord';
import type { PlatformCard } from '@/models/loyalty/PlatformCard';
import type { Order } from '@/models/orders/Order';
import type { OrderAttachment } from '@/models/orders/OrderAttachment';
import type { OrderRefund } from '@/models/orders/OrderRefund';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/** What stands on an order's page besides the order. */
export interface OrderExtras {
  canPrint: boolean;
  /** The name of its revenue center. */
  center: string | null;
  /** Those that it can be given to. */
  centers: RevenueCenter[];
  cards: PlatformCard[];
  refunds: OrderRefund[];
  /** What customers have sent to show that they have paid. */
  attachments: OrderAttachment[];
  documents: DgiiOrderDocument[];
  records: VerifactuRecord[];
}

/**
 * One shared object with shared lists, so extras that were read belong in a copy and not in here.
 */
export const noExtras: OrderExtras = {
  canPrint: false,
  center: null,
  centers: [],
  cards: [],
  refunds: [],
  attachments: [],
  documents: [],
  records: [],
};

/**
 * The result may come at once or as a promise, so whoever calls a reader has to await it.
 */
type Reader<Name extends keyof OrderExtras> = (
  order: Order,
  owner: Owner,
) => OrderExtras[Name] | Promise<OrderExtras[Name]>;

/** Each reads one of them, and asks nobody where the order says that there is nothing. */
export const extraReaders: { [Name in keyof OrderExtras]: Reader<Name> } = {
  canPrint: () => PrinterManager.getInstance().hasPrinterCapabilities(),
  center: ({ businessId, revenueCenterId }) =>
    RevenueCenterManager.getInstance().resolveName(businessId, revenueCenterId, null),
  centers: async ({ businessId, revenueCenterId }) => {
    // Centers are loaded only for an order with a business and in professional mode; otherwise the
    // list is empty and the menu offers no choice.
    const isOurs = !!businessId && ApplicationManager.getInstance().isApplicationModeProfessional();
    const centers = isOurs ? await RevenueCenterManager.getInstance().load(businessId) : [];
    // An archived center stays if the order has it now. With 4 and 5 archived and the order in 4,
    // 4 is kept and 5 is dropped.
    return centers.filter(({ archived, id }) => !archived || id === revenueCenterId);
  },
  // Asks with the id of the signed-in user, or null, and not with the owner that the other
  // requests use.
  cards: order =>
    order.hasGeneratedProducts()
      ? ConnectionManager.getInstance(BalancesApi).retrieveOrderPlatformCards(session().getUser()?.id ?? null, order.id)
      : [],
  // An empty list is also what OrderMenu sees before the answer, so it checks hasRefunds as well.
  refunds: (order, { userId, businessId }) =>
    order.hasRefunds()
      ? ConnectionManager.getInstance(OrderListsApi).retrieveOrderRefunds(userId, businessId, order.id)
      : [],
  attachments: ({ id, attachments }, { userId, businessId }) =>
    attachments ? ConnectionManager.getInstance(OrderListsApi).retrieveOrderAttachments(userId, businessId, id) : [],
  // A track id of nothing but spaces counts as missing; a sent tax receipt number is then enough
  // to ask.
  documents: (order, { userId, businessId }) =>
    order.ecfTrackId?.trim() || order.sentTaxReceiptNumber()
      ? ConnectionManager.getInstance(FiscalRecordsApi).retrieveOrderDgiiDocuments(userId, businessId, order.id)
      : [],
  records: ({ id, verifactuRecordId }, { userId, businessId }) =>
    verifactuRecordId
      ? ConnectionManager.getInstance(FiscalRecordsApi).retrieveOrderVerifactuRecords(userId, businessId, id)
      : [],
};
