import { randomUUID } from 'node:crypto';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { PaymentDeviceRequestType, type RemoteRequest } from '@/models/devices/CustomerDisplay';
import type { Documents } from '../backend/documents';
import { Refusal } from '../http';
import { type Call, type Rule, type Rules, recordOf } from '../rest/call';
import { type OwnerPath, ownerFields, type Records, type Row } from '../rest/records';
import type { Resource } from '../rest/resources';
import { openOrderAsStaff } from './orders/access';
import { transactionView } from './orders/view';
import { askDevice, forHandingOver, forPayment, forPrinting } from './remoteRequests';

/** Devices read their record, and what others ask of them, in the live document of the same id. */
const KINDS = {
  'payment-devices': { documents: 'paymentDevices', list: 'paymentDevices', id: 'deviceId' },
  'customer-displays': { documents: 'customerDisplays', list: 'customerDisplays', id: 'displayId' },
  'proxy-devices': { documents: 'proxyDevices', list: 'proxyDevices', id: 'proxyDeviceId' },
} as const;
type Kind = keyof typeof KINDS;

const signInIds = (records: Records, owner: OwnerPath): string[] =>
  records
    .list('business-users', owner, { status: 'active' })
    .flatMap(({ userId }) => records.get('users', userId)?.firebaseId ?? []);

export function createDisplays(documents: Documents) {
  const pathOf = (kind: Kind, id: number) => `${KINDS[kind].documents}/${id}`;

  /** The session that devices keep in the document stays as it is. */
  const publish = ({ records, owner }: Call, kind: Kind, row: Row): Row => {
    const path = pathOf(kind, row.id);
    const record = records.update(row, { ...ownerFields(owner), memberIds: signInIds(records, owner) });
    if (documents.get(path).document.data) documents.update(path, record);
    else documents.set(path, record);
    return record;
  };

  const deviceOf = (call: Call, kind: Kind): Row => {
    const row = call.records.getOwn(call.owner, kind, call.params[KINDS[kind].id]);
    if (!row) throw new Refusal(404, ErrorReferences.PAYMENT_DISPLAY_NOT_FOUND, 'There is no such device');
    return row;
  };

  const create =
    (kind: Kind): Rule =>
    call => {
      const { records, owner, body } = call;
      const createdAt = new Date().toISOString();
      return publish(call, kind, records.insert(kind, owner, { status: 'active', ...body, createdAt }));
    };
  const update =
    (kind: Kind): Rule =>
    call =>
      publish(call, kind, call.records.update(deviceOf(call, kind), call.body));
  const remove =
    (kind: Kind): Rule =>
    call => {
      const { id } = deviceOf(call, kind);
      call.records.remove(id);
      documents.commit([{ kind: 'delete', path: pathOf(kind, id) }]);
    };

  const ask = async (
    call: Call,
    kind: Kind,
    requestType: PaymentDeviceRequestType,
    more: Partial<RemoteRequest>,
    patience = forPayment,
  ) => {
    const { id } = deviceOf(call, kind);
    const request: RemoteRequest = {
      id: randomUUID(),
      displayId: kind === 'customer-displays' ? id : null,
      deviceId: kind === 'payment-devices' ? id : null,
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
      ...more,
    };
    await askDevice(documents, pathOf(kind, id), request, patience);
  };

  const print =
    (kind: Kind): Rule =>
    call =>
      ask(call, kind, PaymentDeviceRequestType.PRINT, { requestPayload: String(call.body.payload ?? '') }, forPrinting);

  /** The device changes the payment at its terminal and reports it; then it is read anew. */
  const process =
    (kind: Kind): Rule =>
    async call => {
      const { records, query, body } = call;
      const { id: transactionId } = recordOf(call, 'transactions', query.get('transactionId'));
      await ask(call, kind, PaymentDeviceRequestType.PAYMENT, {
        transactionId,
        transactionType: query.get('transactionType'),
        tips: body.tips?.length ? body.tips : null,
        refundAmount: body.refundAmount ?? null,
      });
      return transactionView(records.get('transactions', transactionId)!);
    };

  const rules: Rules = {
    'POST PAYMENT_DEVICE_CREATE': create('payment-devices'),
    'PUT PAYMENT_DEVICE_UPDATE': update('payment-devices'),
    'DELETE PAYMENT_DEVICE_DELETE': remove('payment-devices'),
    'POST PAYMENT_DEVICE_PRINT': print('payment-devices'),
    'POST PAYMENT_DEVICE_TRANSACTION': process('payment-devices'),
    'POST PAYMENT_DEVICE_PROCESS': async call => {
      const { order } = openOrderAsStaff(call, call.query.get('orderId'));
      await ask(call, 'payment-devices', PaymentDeviceRequestType.PAYMENT, { orderId: order.id }, forHandingOver);
      return { action: 'sent' };
    },

    'POST CUSTOMER_DISPLAY_CREATE': create('customer-displays'),
    'PUT CUSTOMER_DISPLAY_UPDATE': update('customer-displays'),
    'DELETE CUSTOMER_DISPLAY_DELETE': remove('customer-displays'),
    'POST CUSTOMER_DISPLAY_PRINT': print('customer-displays'),
    'POST CUSTOMER_DISPLAY_TRANSACTION': process('customer-displays'),
    'POST CUSTOMER_DISPLAY_BATCH_CLOSE': call =>
      ask(call, 'customer-displays', PaymentDeviceRequestType.BATCH_CLOSE, {}),
    'PUT CUSTOMER_DISPLAY_RELOAD_ADS': call => {
      const { id } = deviceOf(call, 'customer-displays');
      documents.update(pathOf('customer-displays', id), { adsChangedAt: new Date().toISOString() });
      return { action: 'sent' };
    },

    'POST PROXY_DEVICE_CREATE': create('proxy-devices'),
    'PUT PROXY_DEVICE_UPDATE': update('proxy-devices'),
    'DELETE PROXY_DEVICE_DELETE': remove('proxy-devices'),
    'POST PROXY_DEVICE_PRINT': print('proxy-devices'),
  };
  const resources = Object.fromEntries(
    Object.entries(KINDS).map(([kind, { list }]): [string, Resource] => [kind, { list, everybody: true }]),
  );
  return { rules, resources };
}
