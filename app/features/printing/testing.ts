import { WebSocket } from 'ws';
import { PrinterSize } from '@/models/devices/Printer';
import type { Order, OrderStatus } from '@/models/orders/Order';
import type { PrinterMood } from '@/platform/printer/simulated/paper';
import { hurry, openTestDevice, type TestDevice } from '@/shell/session/testing';
import { fromBase64 } from './escpos/bytes';
import { readPaper, textOf } from './simulator/readPaper';

/** What a browser adds by itself to the requests of a page. */
function actAsPage() {
  const { origin } = location;
  const send = globalThis.fetch;
  globalThis.fetch = (url, init) =>
    send(url, { ...init, headers: { 'sec-fetch-site': 'same-origin', ...init?.headers } });
  globalThis.WebSocket = class extends WebSocket {
    constructor(url: string, protocols: string[]) {
      super(url, protocols, { origin });
      this.on('error', () => {}); // as in a browser, nobody has to hear of one that is given up
    }
  } as any;
}

async function open(device: TestDevice) {
  const { Order } = await import('@/models/orders/Order');
  const { PrinterManager } = await import('./PrinterManager');
  const { restKitchen } = await import('./kitchen/printOrderItemsFromTags');
  const { outbox } = await import('./queue/Outbox');
  const { buildPrintTest } = await import('./documents/footer');
  const { cloudPrinters } = await import('@/platform/printer/simulated/cloudPrinters');
  const { ConnectionManager } = await import('@/api/ConnectionManager');
  const { CatalogApi } = await import('@/api/catalog');
  const { DisplaysApi } = await import('@/api/displays');
  const { KitchenApi } = await import('@/api/kitchen');
  const { OrderStatesApi } = await import('@/api/orderStates');
  const { OrdersApi } = await import('@/api/orders');
  const { PaymentsApi } = await import('@/api/payments');
  const { TablesApi } = await import('@/api/tables');
  const { TerminalsApi } = await import('@/api/terminals');
  const { TransactionsApi } = await import('@/api/transactions');
  const client = ConnectionManager.getInstance(
    CatalogApi,
    DisplaysApi,
    KitchenApi,
    OrderStatesApi,
    OrdersApi,
    PaymentsApi,
    TablesApi,
    TerminalsApi,
    TransactionsApi,
  );
  const { app } = device;
  const manager = PrinterManager.getInstance();
  const userId = () => app.getUser()!.id;
  const find = async (name: string) => (await cloudPrinters.state()).find(printer => printer.name === name)!;

  return {
    ...device,
    client,
    manager,
    outbox,
    /** It does nothing more by itself. */
    rest() {
      outbox.rest();
      restKitchen();
    },
    testPage: () => buildPrintTest(PrinterSize.SIZE_58MM),
    setMood: (name: string, mood: PrinterMood) => cloudPrinters.setMood(name, mood),
    /** Every document on the paper of a printer, oldest first, as text. */
    async paper(name: string) {
      const { documents, size } = await find(name);
      return documents.toReversed().map(({ data }) => textOf(readPaper(fromBase64(data), size)));
    },

    /** What the paper of a printer says from now on is new. */
    clear: (name: string) => cloudPrinters.clear(name),
    async choose(name: string) {
      const { userId, businessId } = app.getOwner()!;
      const printer = (await client.retrievePrinters(userId, businessId)).find(one => one.name === name);
      await device.keep('PRINTER_INFORMATION', JSON.stringify(printer));
      await device.keep('PRINTER_CAPABILITIES', 'true');
    },

    /** An order of what the café sells, as the sale screen saves it. */
    async order(names: string[], fields: object = {}, status: OrderStatus = 'in-progress') {
      const businessId = app.getBusiness()!.id;
      const items = (await client.retrieveItemsCategories(null, businessId)).flatMap(one => one.items ?? []);
      const products = names.map((wanted, at) => {
        const { id: itemId, name, type, price } = items.find(one => one.name === wanted)!;
        return { orderReference: `${at} ${Math.random()}`, itemId, name, type, price, quantity: 1 };
      });
      const order = { businessId, type: 'local', behavior: 'sale', products, services: [], ...fields };
      return client.createOrder(userId(), new Order().deserialize(order), status);
    },
    /** The order as somebody has changed and saved it: with so many units of its lines, or other notes. */
    async change({ id }: Order, quantities: number[], fields: Partial<Order> = {}) {
      const saved = await client.retrieveOrder(userId(), id);
      const products = saved.products!.map((line, at) => line.copyWith({ quantity: quantities[at] ?? line.quantity }));
      const changed = { products: products.filter(({ quantity }) => quantity), ...fields };
      return client.editOrder(userId(), id, saved.copyWith(changed));
    },
    cancel: ({ id }: Order) => client.updateOrderCanceled(userId(), id, 'business-decision', ''),

    payInCash: (order: Order, given = order.total ?? 0) =>
      client.cashPaymentReceived(
        userId(),
        order.id,
        [{ id: '1', type: 'cash', value: given } as never],
        given - (order.total ?? 0),
        false,
        0,
        [],
      ),
  };
}
export type TestPrinting = Awaited<ReturnType<typeof open>>;

/** A counter with the café's printers around it. */
export async function openTestPrinting() {
  process.env.EXPO_PUBLIC_SIMULATOR = '1';
  actAsPage();
  hurry(20);
  const box = await openTestDevice();
  let running: TestPrinting | null = null;
  /** What ran before the restart runs no longer. */
  const start = async (device: TestDevice) => {
    running?.rest();
    running = await open(device);
    return running;
  };
  return {
    records: box.records,
    /** A device out of the box, at a café that has printed nothing yet. */
    async startNew({ keepPaper = false } = {}) {
      const device = await start(await box.startNew());
      await device.signIn('elena@harbor.example');
      for (const name of ['Counter', 'Kitchen', 'Bar']) {
        if (keepPaper) continue;
        await device.setMood(name, 'ready');
        await device.clear(name);
      }
      return device;
    },
    async restart() {
      const device = await start(await box.start());
      await device.app.initializeSession();
      return device;
    },
    close() {
      running?.rest();
      return box.close();
    },
  };
}
