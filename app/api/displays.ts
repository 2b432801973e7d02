import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { ServerError } from '@/foundation/logs/ServerError';
import {
  type CustomerDisplayRecord,
  hasCustomerDisplayIdentityMismatch,
  PaymentDeviceRequestType,
  pinCustomerDisplayIdentity,
  type RemoteRequest,
} from '@/models/devices/CustomerDisplay';
import type { Json } from '@/models/Model';
import { Transaction, TransactionType } from '@/models/payments/Transaction';
import { TerminalTransactionStatus } from '@/models/payments/TransactionTender';
import type { Id } from './core/ApiCore';
import { at } from './core/address';
import { nothing, one, simple } from './core/answers';
import { buildException } from './core/failures';
import { linkTo } from './displayLink';
import { type TipInput, tipRecords } from './tips';
import { TransactionsApi } from './transactions';
import { url } from './urls/displays';
import { url as workstations } from './urls/workstations';

/** Shorter than for other calls: these lists are read while somebody waits to pay. */
export const PAYMENT_DEVICE_READ_TIMEOUT_MS = 10_000;
const PAYMENT_WAIT_MS = 90_000;
const PRINT_WAIT_MS = 30_000;
/** The server waits for the device as long as the link does, and then has to answer. */
const patient = { timeout: PAYMENT_WAIT_MS + 5_000 };

export interface PaymentDeviceRecord {
  id: number;
  name: string | null;
  /** It is the display before the customers of this till, which has a terminal, too. */
  isDisplay?: boolean;
  [field: string]: unknown;
}

export interface ProxyDeviceRecord {
  id: number;
  name?: string | null;
  status: string | null;
  memberIds: string[];
  /** With it the device reads what it is asked to print. It never leaves the device. */
  key?: string;
  [field: string]: unknown;
}

const whole = <Answer>(body: Answer) => body;

const remoteRequest = (
  kind: string,
  displayId: Id,
  requestType: PaymentDeviceRequestType,
  rest: Partial<RemoteRequest> = {},
): RemoteRequest => ({
  id: `local-${kind}-${Date.now()}`,
  displayId: Number(displayId),
  deviceId: null,
  orderId: null,
  memberIds: [],
  members: {},
  transactionType: null,
  transactionId: null,
  status: TerminalTransactionStatus.NONE,
  requestPayload: null,
  requestType,
  ...rest,
});

/** Anything but a completed request has failed, whatever the display says. */
const requireCompleted = (status: TerminalTransactionStatus, action: string) => {
  if (status !== TerminalTransactionStatus.COMPLETED) throw new Error(`Customer display ${action} failed: ${status}`);
};

const isRefund = (type: TransactionType) => type === TransactionType.REFUND || type === TransactionType.PARTIAL_REFUND;

/** Fields that a display may lack are only sent with a value; bindings are sent as soon as they are named. */
const displayBody = (display: Partial<CustomerDisplayRecord>, withStatus: boolean) => {
  const valued = ['mode', 'connectionType', 'mirrorOrderInfo', 'localIp', 'localPort'];
  const named = ['orderingIdleMinutes', 'terminalId', 'businessId'];
  const fields = [
    ...valued.filter(field => display[field] != null),
    ...named.filter(field => display[field] !== undefined),
  ];
  return {
    name: display.name,
    ...(withStatus ? { status: display.status } : {}),
    ...Object.fromEntries(fields.map(field => [field, display[field]])),
  };
};

/** The devices that take payments, face customers or print for others. */
export class DisplaysApi extends TransactionsApi {
  retrievePaymentDevices(businessId: Id): Promise<PaymentDeviceRecord[]> {
    const address = at(url.PAYMENT_DEVICE_RETRIEVE, { businessId });
    return this.get(address, ({ paymentDevices }) => paymentDevices, { timeout: PAYMENT_DEVICE_READ_TIMEOUT_MS });
  }

  createPaymentDevice(businessId: Id, { name }: { name: string }): Promise<PaymentDeviceRecord> {
    return this.post(at(url.PAYMENT_DEVICE_CREATE, { businessId }), { name }, whole);
  }

  updatePaymentDevice(businessId: Id, deviceId: Id, { name }: { name: string }): Promise<PaymentDeviceRecord> {
    return this.put(at(url.PAYMENT_DEVICE_UPDATE, { businessId, deviceId }), { name }, whole);
  }

  deletePaymentDevice(businessId: Id, deviceId: Id) {
    return this.delete(at(url.PAYMENT_DEVICE_DELETE, { businessId, deviceId }), nothing);
  }

  /** Hands an order to a payment device, which then asks its holder for the card. */
  processOrderRemote(businessId: Id, deviceId: Id, orderId: Id) {
    return this.post(at(url.PAYMENT_DEVICE_PROCESS, { businessId, deviceId, orderId }), {}, simple);
  }

  /** From now on this kiosk takes the money of the order. */
  processOrderAtKiosk(businessId: Id, workstationId: Id, orderId: Id): Promise<RemoteRequest> {
    const address = at(workstations.WORKSTATIONS_BUSINESS_ORDER_PROCESS, { businessId, workstationId, orderId });
    return this.post(address, {}, whole<RemoteRequest>);
  }

  processPaymentDeviceTransactionRemote(
    businessId: Id,
    deviceId: Id,
    transactionId: Id,
    transactionType: TransactionType,
    tipAmount: number | null = null,
    tips: readonly TipInput[] | null = null,
    refundAmount: number | null = null,
  ) {
    const body = transactionBody(transactionType, tips, refundAmount) ?? { tipAmount };
    const address = at(url.PAYMENT_DEVICE_TRANSACTION, { businessId, deviceId, transactionId, transactionType });
    return this.post(address, body, one(Transaction), patient);
  }

  printPaymentDevice(businessId: Id, deviceId: Id, payload: string) {
    return this.post(at(url.PAYMENT_DEVICE_PRINT, { businessId, deviceId }), { payload }, nothing);
  }

  // Customer displays --------------------------------------------------------------------------------------------------

  retrieveCustomerDisplays(businessId: Id): Promise<CustomerDisplayRecord[]> {
    const address = at(url.CUSTOMER_DISPLAY_RETRIEVE, { businessId });
    return this.get(address, ({ customerDisplays }) => customerDisplays, { timeout: PAYMENT_DEVICE_READ_TIMEOUT_MS });
  }

  async retrieveCustomerDisplay(businessId: Id, displayId: number): Promise<CustomerDisplayRecord> {
    const display = await this.get(
      at(url.CUSTOMER_DISPLAY_RETRIEVE_SINGLE, { businessId, displayId }),
      whole<CustomerDisplayRecord>,
      { timeout: PAYMENT_DEVICE_READ_TIMEOUT_MS },
    );
    if (hasCustomerDisplayIdentityMismatch(displayId, display?.id))
      opsLog(LogAction.NETWORK, 'retrieve_customer_display_pinned_mismatched_response_id', {
        requestedId: displayId,
        responseId: display.id,
      });
    return pinCustomerDisplayIdentity(display, displayId);
  }

  createCustomerDisplay(businessId: Id, display: Partial<CustomerDisplayRecord>): Promise<CustomerDisplayRecord> {
    return this.post(at(url.CUSTOMER_DISPLAY_CREATE, { businessId }), displayBody(display, false), whole);
  }

  updateCustomerDisplay(
    businessId: Id,
    displayId: Id,
    display: Partial<CustomerDisplayRecord>,
  ): Promise<CustomerDisplayRecord> {
    return this.put(at(url.CUSTOMER_DISPLAY_UPDATE, { businessId, displayId }), displayBody(display, true), whole);
  }

  deleteCustomerDisplay(businessId: Id, displayId: Id) {
    return this.delete(at(url.CUSTOMER_DISPLAY_DELETE, { businessId, displayId }), nothing);
  }

  reloadCustomerDisplayAds(businessId: Id, displayId: Id) {
    return this.put(at(url.CUSTOMER_DISPLAY_RELOAD_ADS, { businessId, displayId }), {}, simple);
  }

  /** Once sent over the link, a request is never repeated through the server: it may have been carried out. */
  async closeCustomerDisplayBatch(businessId: Id, displayId: Id, { forceRemote = false } = {}) {
    const link = forceRemote ? null : linkTo(displayId);
    if (!link) {
      const values = { businessId, displayId };
      return this.post(at(url.CUSTOMER_DISPLAY_BATCH_CLOSE, values), {}, nothing, patient);
    }
    const request = remoteRequest('batch', displayId, PaymentDeviceRequestType.BATCH_CLOSE);
    requireCompleted(await link.request(request, PAYMENT_WAIT_MS), 'batch close');
  }

  async printCustomerDisplay(businessId: Id, displayId: Id, payload: string) {
    const link = linkTo(displayId);
    if (!link) {
      const values = { businessId, displayId };
      return this.post(at(url.CUSTOMER_DISPLAY_PRINT, values), { payload }, nothing);
    }
    const request = remoteRequest('print', displayId, PaymentDeviceRequestType.PRINT, { requestPayload: payload });
    requireCompleted(await link.request(request, PRINT_WAIT_MS), 'print');
  }

  /** Hands an order to a display, which asks the customer for the card. The order then says where it is being paid. */
  processOrderAtDisplay(
    businessId: Id,
    displayId: Id,
    orderId: Id,
    paymentBillId: Id = null,
    tips: readonly TipInput[] = [],
    leaves = 0,
  ) {
    const body = { paymentBillId, tips: tipRecords(tips), leaves } as Json;
    return this.post(at(url.CUSTOMER_DISPLAY_PROCESS, { businessId, displayId, orderId }), body, simple);
  }

  async processCustomerDisplayRemote(
    businessId: Id,
    displayId: Id,
    transactionId: Id,
    transactionType: TransactionType,
    tips: readonly TipInput[] | null = null,
    refundAmount: number | null = null,
    orderRefundId: number | null = null,
  ): Promise<Transaction> {
    const link = linkTo(displayId);
    if (!link) {
      const values = { businessId, displayId, transactionId, transactionType };
      const body = { ...transactionBody(transactionType, tips, refundAmount), ...(orderRefundId && { orderRefundId }) };
      return this.post(at(url.CUSTOMER_DISPLAY_TRANSACTION, values), body, one(Transaction), patient);
    }
    const request = remoteRequest(`pay-${transactionId}`, displayId, PaymentDeviceRequestType.PAYMENT, {
      transactionType,
      transactionId: Number(transactionId),
      tips: tips?.length ? [...tips] : null,
      refundAmount,
      orderRefundId,
    });
    const status = await link.request(request, PAYMENT_WAIT_MS);
    if (status === TerminalTransactionStatus.CANCELED) {
      const reference = ErrorReferences.PAYMENT_REMOTE_CANCELED;
      throw new ServerError(reference, reference, 'The device has not done it');
    }
    requireCompleted(status, 'remote payment');
    // It is done: "not found" must not reach a caller who would then ask the next display for the same refund.
    return this.retrieveTransaction(null, businessId, transactionId).catch(failure => {
      throw buildException(failure);
    });
  }

  // Devices that print for others --------------------------------------------------------------------------------------

  retrieveProxyDevices(businessId: Id): Promise<ProxyDeviceRecord[]> {
    return this.get(at(url.PROXY_DEVICE_RETRIEVE, { businessId }), body => body?.proxyDevices ?? []);
  }

  createProxyDevice(businessId: Id, name: string): Promise<ProxyDeviceRecord> {
    return this.post(at(url.PROXY_DEVICE_CREATE, { businessId }), { name, withKey: true }, whole);
  }

  /** `withKey` for the device itself, when it has none. */
  updateProxyDevice(businessId: Id, proxyDeviceId: Id, name: string, withKey = false): Promise<ProxyDeviceRecord> {
    return this.put(at(url.PROXY_DEVICE_UPDATE, { businessId, proxyDeviceId }), { name, withKey }, whole);
  }

  deleteProxyDevice(businessId: Id, proxyDeviceId: Id) {
    return this.delete(at(url.PROXY_DEVICE_DELETE, { businessId, proxyDeviceId }), nothing);
  }

  /** Leaves a document to the device, and answers the id of the request that will say what has become of it. */
  printProxyDevice(businessId: Id, proxyDeviceId: Id, payload: string): Promise<string> {
    return this.post(at(url.PROXY_DEVICE_PRINT, { businessId, proxyDeviceId }), { payload }, ({ id }) => id);
  }
}

/** What a remote tip adjustment or refund needs; nothing for other operations. */
function transactionBody(type: TransactionType, tips: readonly TipInput[] | null, refundAmount: number | null) {
  if (type === TransactionType.TIP_ADJUSTMENT) return { tips: tipRecords(tips) } as Json;
  return isRefund(type) ? ({ refundAmount } as Json) : null;
}
