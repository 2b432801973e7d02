import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import { OrdersApi } from '@/api/orders';
import { PaymentsApi } from '@/api/payments';
import { TerminalsApi } from '@/api/terminals';
import { type Kind, Model } from '@/models/Model';
import { Order } from '@/models/orders/Order';
import { openTestCloud } from './testing';

const client = ConnectionManager.getInstance(CatalogApi, OrdersApi, PaymentsApi, TerminalsApi);

let cloud: Awaited<ReturnType<typeof openTestCloud>>;
beforeAll(async () => {
  cloud = await openTestCloud();
});
afterAll(() => cloud.close());

/** What a newer server might send with every record, however deep. */
const fromNewerServer = [1, { level: null }];
const withUnknownKeys = (_: string, value: any) => (value?.id ? { ...value, fromNewerServer } : value);

test('records lose nothing of an answer on their way to text and back', async () => {
  const { user } = cloud;
  const travelled = new Set<string>();
  const call = client.call.bind(client);
  jest.spyOn(client, 'call').mockImplementation((address, options, read) =>
    call(address, options, body => {
      const answer = JSON.parse(JSON.stringify(body), withUnknownKeys);
      const result = read(answer);
      const records = [result].flat().filter(record => record instanceof Model);
      const texts = records.map(record => JSON.stringify(record));
      const copies = records.map((record, index) =>
        new (record.constructor as Kind)().deserialize(JSON.parse(texts[index])),
      );
      const sent = Array.isArray(result) ? Object.values(answer).find(Array.isArray)! : [answer];
      expect(texts.map(text => JSON.parse(text))).toMatchObject(sent);
      expect(copies.map(copy => JSON.stringify(copy))).toEqual(texts);
      expect(copies).toStrictEqual(records);
      for (const record of records) travelled.add(record.constructor.name);
      return result;
    }),
  );

  const [{ id: businessId }] = (await client.retrieveUserExtended(user.id)).businesses!;
  const categories = await client.retrieveItemsCategories(null, businessId);
  const products = categories[0].items!.slice(0, 3).map(({ id: itemId, name, type, price }) => {
    return { orderReference: `line ${itemId}`, itemId, name, type, price, quantity: 2 };
  });
  const cart = new Order().deserialize({ businessId, type: 'local', behavior: 'sale', currency: 'usd', products });
  const { id, total } = await client.createOrder(user.id, cart, 'completed');
  const [{ id: terminalId }] = await client.retrieveTerminals(null, businessId);
  const charge = { resultCode: '00', transactionId: 'T1', maskedPan: '************4242' };
  const paid = await client.cardPaymentReceive(user.id, id, terminalId, false, 0, [], total!, charge);
  expect(paid.transactions).toHaveLength(1);
  expect([...travelled]).toEqual(['User', 'ItemCategory', 'Order', 'ProcessorTerminal']);
});
