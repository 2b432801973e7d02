/*
 * Manages payment terminals, customer displays and proxy devices, and turns what staff want of
 * them into requests left in the device's live document. Creating and updating store the record
 * and then publish it, so the device sees the change. Most requests go through askDevice, which
 * settles once the device reports or time runs out; print jobs for proxies and payments at a kiosk
 * are only shared. Whatever hands over an order first notes who collects its money, and
 * hearRequest clears that note when the request ends.
 */
import { randomUUID } from 'node:crypto';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { toAmount } from '@/models/amounts';
import { PaymentDeviceRequestType, type RemoteRequest } from '@/models/devices/CustomerDisplay';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { Refusal } from '../http';
import { type Call, ownRecord, recordOf, requireManager } from '../rest/call';
import type { Family } from '../rest/family';
import { readAs } from '../rest/fields';
import type { Row } from '../rest/records';
import { type Answer, byManager, byStaff } from '../rest/who';
import { KINDS, type Kind, pathOf, publish, signInIds, tellDevice } from './displays/devices';
import { HANDED, handOver, requireHere } from './displays/handedPayments';
import { askDevice, forHandingOver, forPayment, forPrinting, hearRequest } from './displays/remoteRequests';
import { WAITING } from './displays/waitingTickets';
import { openOrder } from './orders/access';
import { billsOf } from './orders/refresh';
import { transactionView } from './orders/view';

const MODEL = 'CustomerDisplayRecord';

/**
 * Looks only among the devices of the calling account, so an id of another account gives the same
 * 404 as one that does not exist. The name of the path parameter differs by kind and comes from
 * KINDS.
 */
function deviceOf(call: Call, kind: Kind): Row {
  const row = call.records.getOwn(call.owner, kind, call.params[KINDS[kind].id]);
  if (!row) throw new Refusal(404, ErrorReferences.PAYMENT_DISPLAY_NOT_FOUND, 'There is no such device');
  return row;
}

/** With it the device prints, whoever is signed in there. It stands in no record: it is told to the device alone. */
const withKey =
  (answer: (call: Call) => Row): Answer =>
  call => {
    // The record is stored and published before the key is added to a copy, so the shared document
    // does not carry it. Only a literal true asks for a key.
    const device = answer(call);
    return call.body.withKey === true ? { ...device, key: call.identity.createDeviceKey(device.id) } : device;
  };

const create =
  (kind: Kind) =>
  (call: Call): Row => {
    const { records, owner, body } = call;
    const createdAt = new Date().toISOString();
    // The order of the spread matters: a status that was sent replaces the default "active", while
    // createdAt comes last and cannot be set by the sender.
    return publish(call, kind, records.insert(kind, owner, { status: 'active', ...readAs(MODEL, body), createdAt }));
  };
const update =
  (kind: Kind) =>
  (call: Call): Row =>
    publish(call, kind, call.records.update(deviceOf(call, kind), readAs(MODEL, call.body)));

/** Where it stands, which a display says itself, whoever is signed in there. All else is for those who manage devices. */
const PLACE = ['localIp', 'localPort', 'terminalId', 'businessId'];
const updateDisplay: Answer = call => {
  const display = deviceOf(call, 'customer-displays');
  const sent = readAs(MODEL, call.body);
  // A display may send its whole record back: fields that match what is stored do not count, and
  // null equals missing. Sending the stored name "Bar" with a new localIp passes, but "Bar 2"
  // needs the permission.
  const isMore = Object.entries(sent).some(
    ([name, value]) => !PLACE.includes(name) && (value ?? null) !== (display[name] ?? null),
  );
  if (isMore) requireManager(call, permission);
  return publish(call, 'customer-displays', call.records.update(display, sent));
};

const remove =
  (kind: Kind): Answer =>
  call => {
    const { id } = deviceOf(call, kind);
    call.records.remove(id);
    // The live document is keyed by kind and id, not by the record, so it has to be cleared
    // separately.
    call.records.share(pathOf(kind, id), null);
  };

/**
 * The field of a request that names its device. newRequest sets all three to null, and requestFor
 * then fills the one that fits the kind.
 */
const REQUEST_IDS = {
  'customer-displays': 'displayId',
  'payment-devices': 'deviceId',
  'proxy-devices': 'proxyId',
} as const;

function requestFor(call: Call, kind: Kind, requestType: PaymentDeviceRequestType, more: Partial<RemoteRequest>) {
  return newRequest(call, requestType, { [REQUEST_IDS[kind]]: deviceOf(call, kind).id, ...more });
}

/**
 * Starts with every field empty and the status "none", which means that no device has turned to
 * it. What the caller passes is spread last and replaces these defaults. The members are the
 * sign-ins of the active team at this moment.
 */
function newRequest(call: Call, requestType: PaymentDeviceRequestType, more: Partial<RemoteRequest>): RemoteRequest {
  return {
    id: randomUUID(),
    displayId: null,
    deviceId: null,
    proxyId: null,
    orderId: null,
    memberIds: signInIds(call.records, call.owner),
    members: {},
    transactionType: null,
    transactionId: null,
    status: 'none',
    requestPayload: null,
    requestType,
    tips: null,
    refundAmount: null,
    orderRefundId: null,
    ...more,
  };
}

/**
 * Rejects with a Refusal when the device fails, cancels or stays silent. Without another patience
 * it has 20 seconds to turn to the request and 85 to finish it.
 */
function ask(
  call: Call,
  kind: Kind,
  type: PaymentDeviceRequestType,
  more: Partial<RemoteRequest>,
  patience = forPayment,
) {
  return askDevice(call.records, pathOf(kind, deviceOf(call, kind).id), requestFor(call, kind, type, more), patience);
}

const documentIn = ({ body }: Call) => ({ requestPayload: String(body.payload ?? '') });

const print =
  (kind: Kind): Answer =>
  call =>
    ask(call, kind, PaymentDeviceRequestType.PRINT, documentIn(call), forPrinting);

/** It prints when it gets to it, and nobody waits at a till meanwhile: the request itself says how it went. */
const leaveToPrint: Answer = call => {
  const request = requestFor(call, 'proxy-devices', PaymentDeviceRequestType.PRINT, documentIn(call));
  // No timer runs here, so nothing cancels the request if the proxy is off for long. The caller
  // gets the id to follow it by.
  call.records.share(`${pathOf('proxy-devices', request.proxyId!)}/requests/${request.id}`, request);
  return { id: request.id };
};

/** The device changes the payment at its terminal and reports it; then it is read anew. */
const process =
  (kind: Kind): Answer =>
  async call => {
    const { records, query, body } = call;
    const { id: transactionId } = recordOf(call, 'transactions', query.get('transactionId'));
    // Throws if the device does not complete the request, so no view of a half-done change is
    // returned. An empty list of tips becomes null, but a refundAmount of 0 stays 0.
    await ask(call, kind, PaymentDeviceRequestType.PAYMENT, {
      transactionId,
      transactionType: query.get('transactionType'),
      tips: body.tips?.length ? body.tips : null,
      refundAmount: body.refundAmount ?? null,
      orderRefundId: body.orderRefundId ?? null,
    });
    // Fetched again by id, because the record may have changed while the device was at work.
    return transactionView(records.get('transactions', transactionId)!);
  };

/** Hands an order over to a device that takes the money. */
const takePayment =
  (kind: Kind): Answer =>
  async call => {
    const { records, query } = call;
    const { order, owner } = openOrder(call, query.get('orderId'));
    const { id, name } = deviceOf(call, kind);
    if (order.paymentStatus === 'completed') throw new Refusal(409, 'payment/paid', 'The order is paid');
    // With null as the request id no collector matches, so any handover still open refuses this
    // one, even one to the same device. Nothing is awaited from here until handOver, so no other
    // call can slip in between the check and the note.
    requireHere(records, owner, order, null);
    const { paymentBillId = null, tips, leaves } = call.body;
    // Without a bill the request is for the order as a whole. A bill has to belong to this very
    // order.
    if (paymentBillId !== null && !billsOf(records, order.id).some(bill => bill.id === paymentBillId))
      throw new Refusal(404, ErrorReferences.GENERAL_RECORD_NOT_FOUND, 'The order has no such bill');
    const request = requestFor(call, kind, PaymentDeviceRequestType.PAYMENT, {
      orderId: order.id,
      paymentBillId,
      tips: tips?.length ? tips : null,
      leaves: toAmount(leaves) > 0 ? toAmount(leaves) : null,
    });
    const devicePath = pathOf(kind, id);
    // Must come before asking: if the device refuses or stays silent, takeBack removes the note by
    // the request id at the end of this path. Written afterwards, it would stay and block other
    // tills for up to a day.
    handOver(records, owner, order, { request: `${devicePath}/requests/${request.id}`, name: name ?? '' });
    // Settles as soon as the device has turned to the request, for which it has 10 seconds. The
    // note of the handover outlives this answer, until a final status is heard.
    await askDevice(records, devicePath, request, forHandingOver);
    return { action: 'sent' };
  };

/**
 * A kiosk charges the card itself. It says so like any other device that takes money for a till: nobody else takes the same
 * money, a cashier can be asked what became of a charge, and after a restart the kiosk knows where it was.
 */
const takePaymentAtKiosk: Answer = call => {
  const { records, query } = call;
  const { order, owner } = openOrder(call, query.get('orderId'));
  const { id, name } = ownRecord(call, 'workstations', call.params.workstationId);
  if (order.paymentStatus === 'completed') throw new Refusal(409, 'payment/paid', 'The order is paid');
  requireHere(records, owner, order, null);
  // Begins as "pending", since the kiosk that asks is also the one that charges: nobody has to
  // turn to it first, and no timer gives it up.
  const request = newRequest(call, PaymentDeviceRequestType.PAYMENT, {
    workstationId: id,
    orderId: order.id,
    status: 'pending',
  });
  // The path has to end with the request id, by which takeBack finds the note, and lies under
  // workstations, where hearRequest listens as well.
  const path = `workstations/${id}/requests/${request.id}`;
  handOver(records, owner, order, { request: path, name: name ?? '' });
  records.share(path, { ...request });
  return request;
};

const closeBatch: Answer = call => ask(call, 'customer-displays', PaymentDeviceRequestType.BATCH_CLOSE, {});

const reloadAds: Answer = call => {
  // The time goes into the live document only, not into the record. Nobody waits for the display
  // to act on it.
  tellDevice(call, 'customer-displays', deviceOf(call, 'customer-displays'), {
    adsChangedAt: new Date().toISOString(),
  });
  return { action: 'sent' };
};

/**
 * The rules below read these while the module loads, so they must stand above them. updateDisplay
 * reads the permission only when called and may come earlier.
 */
const { ALLOW_DEVICE_MANAGEMENT: permission, ORDER_CANCEL } = BusinessRolePermissionsEnum;

/** Devices that take payments, face customers or print for others, and what the team asks of them. */
export const displays: Family = {
  models: { [HANDED]: 'Collector', [WAITING]: 'Collector' },
  rules: {
    'POST PAYMENT_DEVICE_CREATE': byManager(permission, create('payment-devices')),
    'PUT PAYMENT_DEVICE_UPDATE': byManager(permission, update('payment-devices')),
    'DELETE PAYMENT_DEVICE_DELETE': byManager(permission, remove('payment-devices')),
    'POST PAYMENT_DEVICE_PRINT': byStaff(print('payment-devices')),
    'POST PAYMENT_DEVICE_TRANSACTION': byManager(ORDER_CANCEL, process('payment-devices')),
    'POST PAYMENT_DEVICE_PROCESS': byStaff(takePayment('payment-devices')),

    'POST WORKSTATIONS_BUSINESS_ORDER_PROCESS': byStaff(takePaymentAtKiosk),

    'POST CUSTOMER_DISPLAY_CREATE': byManager(permission, create('customer-displays')),
    'PUT CUSTOMER_DISPLAY_UPDATE': byStaff(updateDisplay),
    'DELETE CUSTOMER_DISPLAY_DELETE': byManager(permission, remove('customer-displays')),
    'POST CUSTOMER_DISPLAY_PROCESS': byStaff(takePayment('customer-displays')),
    'POST CUSTOMER_DISPLAY_PRINT': byStaff(print('customer-displays')),
    'POST CUSTOMER_DISPLAY_TRANSACTION': byManager(ORDER_CANCEL, process('customer-displays')),
    'POST CUSTOMER_DISPLAY_BATCH_CLOSE': byStaff(closeBatch),
    'PUT CUSTOMER_DISPLAY_RELOAD_ADS': byStaff(reloadAds),

    'POST PROXY_DEVICE_CREATE': byManager(permission, withKey(create('proxy-devices'))),
    'PUT PROXY_DEVICE_UPDATE': byManager(permission, withKey(update('proxy-devices'))),
    'DELETE PROXY_DEVICE_DELETE': byManager(permission, remove('proxy-devices')),
    'POST PROXY_DEVICE_PRINT': byStaff(leaveToPrint),
  },
  resources: Object.fromEntries(
    Object.entries(KINDS).map(([kind, { list }]) => [kind, byStaff({ model: MODEL, list, readOnly: true })]),
  ),
  heard: Object.fromEntries(
    [...Object.values(KINDS).map(({ documents }) => documents), 'workstations'].map(documents => [
      `${documents}/requests`,
      hearRequest,
    ]),
  ),
};
