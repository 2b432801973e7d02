import type { Order } from '@/models/orders/Order';
import type { TerminalScript } from '@/platform/terminal/simulated/script';
import { hurry, openTestDevice, type TestDevice } from '@/shell/session/testing';

const TERMINAL = {
  platform: 'android',
  applicationId: 'app.tandrel',
  manufacturer: 'SUNMI',
  brand: 'SUNMI',
  model: 'P2',
  serialNumber: 'SIM-SUNMI-1',
};

/** Never comes back, as when the process ends here. */
export const death = () => new Promise<never>(() => {});

/** Everything that a card payment meets, from the gate to the server, with nothing in its place. */
async function open(device: TestDevice) {
  const { Order } = await import('@/models/orders/Order');
  const { PaymentManager } = await import('./PaymentManager');
  const { terminalHardware } = await import('@/platform/terminal');
  const { cloudTerminal } = await import('@/platform/terminal/simulated/cloudTerminal');
  const { writeScript } = await import('@/platform/terminal/simulated/keptScript');
  const { keepScreenFile } = await import('@/shell/navigation/screenFiles');
  const { Screens } = await import('@/shell/navigation/Screens');
  const { ConnectionManager } = await import('@/api/ConnectionManager');
  const { CatalogApi } = await import('@/api/catalog');
  const { OrdersApi } = await import('@/api/orders');
  const { OrderStatesApi } = await import('@/api/orderStates');
  const { PaymentsApi } = await import('@/api/payments');
  const client = ConnectionManager.getInstance(CatalogApi, OrdersApi, OrderStatesApi, PaymentsApi);
  const { app } = device;
  const payments = PaymentManager.getInstance();
  payments.initialize();

  keepScreenFile(Screens.SERVICE_PAYMENT_ACTION, async () => ({ default: () => null }));
  /** The parameters with which the application opened the payment screen by itself. */
  const led: Record<string, any>[] = [];
  payments.registerNavigationForRecovery({
    dispatch(choose) {
      const action = typeof choose === 'function' ? choose({ routes: [], routeNames: [] } as never) : choose;
      led.push((action.payload as { params: object }).params);
    },
  });

  const userId = () => app.getUser()!.id;
  const reload = (order: Order) => client.retrieveOrder(userId(), order.id);
  const report = (order: Order, amount: number, payload: object | null, billId: number | null = null) =>
    client.cardPaymentReceive(userId(), order.id, app.getTerminal()?.id, false, 0, [], amount, payload, null, billId);

  return {
    ...device,
    client,
    payments,
    led,
    reload,
    terminal: cloudTerminal,
    script: (changes: Partial<TerminalScript>) => writeScript(changes),

    /** Its patience with the terminal is still running, and would stop what the next application does there. */
    end() {
      terminalHardware.paymentModule = () => null;
      cloudTerminal.perform = death;
      client.http.interceptors.request.use(death);
    },

    /** An order of one coffee. */
    async order(fields: object = {}) {
      const businessId = app.getBusiness()!.id;
      const items = (await client.retrieveItemsCategories(null, businessId)).flatMap(one => one.items ?? []);
      const { id: itemId, name, type, price } = items.find(one => one.name === 'Latte')!;
      const products = [{ orderReference: String(Math.random()), itemId, name, type, price, quantity: 1 }];
      const order = { businessId, type: 'local', behavior: 'sale', products, services: [], ...fields };
      return client.createOrder(userId(), new Order().deserialize(order), 'completed');
    },

    /** As the payment screen takes a card. */
    async pay(order: Order, amount = order.total ?? 0, billId: number | null = null) {
      const entityKey = payments.buildPaymentEntityKey(order.id, null);
      const start = payments.tryBeginTerminalSale({ trigger: 'card', entityKey, remainingAmount: amount });
      if (!start.ok) throw new Error(start.reason);
      const reference = payments.generateTransactionReference();
      const context = { tandrelOrderId: order.id, expectedAmount: amount, paymentBillId: billId };
      let payload: Awaited<ReturnType<typeof payments.sale>>;
      try {
        payload = await payments.sale({ paymentType: 'credit', currency: 'usd', amount, reference }, context);
      } catch (failure) {
        payments.completeTerminalSale('failed', { entityKey, sale: start.sale });
        throw failure;
      }
      payments.completeTerminalSale('approved', { entityKey, amount: payload.approvedAmount, sale: start.sale });
      return payments.reportTerminalSale(
        { reference, orderId: order.id, invoiceId: null, payload },
        () => report(order, payload.approvedAmount ?? amount, payload, billId),
        () => reload(order),
      );
    },

    /** As the payment screen settles what was interrupted. */
    recover: (order: Order, reference?: string) =>
      payments.recoverPendingSales(
        { orderId: order.id, reference },
        {
          report: entry => report(order, entry.approvedAmount ?? 0, entry.payload, entry.paymentBillId),
          reload: () => reload(order),
        },
      ),
  };
}
export type TestTill = Awaited<ReturnType<typeof open>>;

/** The card terminal at the counter of the demo café. What it has charged, and its storage, outlive its restarts. */
export async function openTestTill() {
  process.env.EXPO_PUBLIC_SIMULATOR = '1';
  const box = await openTestDevice();
  localStorage.setItem('tandrel.device', JSON.stringify(TERMINAL));
  const endWaits = hurry();
  let running: TestTill | null = null;
  const begin = async (start: () => Promise<TestDevice>) => {
    running?.end();
    running = await open(await start());
    return running;
  };

  return {
    /** What the cloud has. */
    records: box.records,
    async startNew() {
      const till = await begin(box.startNew);
      await till.signIn('elena@harbor.example');
      await till.terminal.clear();
      return till;
    },
    /** As after a crash: nothing is left of the application but what it had written down. */
    async restart() {
      const till = await begin(box.start);
      await till.app.initializeSession();
      return till;
    },
    async close() {
      // Of applications that were stopped.
      endWaits();
      await box.close();
    },
  };
}
