/*
 * Checks the way of a kiosk customer from the questions about her to the order, with the real
 * OrderManager and a CustomerManager whose calls are replaced. Each test calls open for a fake
 * kiosk, runs one of the functions on it, lets pending work settle and compares what was recorded:
 * screens, dialogs, greetings and loading states. Both managers are shared by all the tests, and
 * open renews only the replaced customer calls, so an order left by one test is still there in the
 * next.
 */
import { CustomerManager } from '@/features/draft/caches/CustomerManager/CustomerManager';
import { OrderManager } from '@/features/draft/OrderManager';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { ServerError } from '@/foundation/logs/ServerError';
import { Customer } from '@/models/customers/Customer';
import { OrderType } from '@/models/orders/values';
import { PhoneNumber } from '@/models/places/PhoneNumber';
import type { KioskSettings } from '@/models/workstations/Workstation';
import { Screens } from '@/shell/navigation/Screens';
import type { DialogOptions } from '@/ui/dialogs/DialogComponent';
import * as kiosk from './kioskCustomer';

const regular = new Customer().deserialize({ id: 7, fullName: 'Ana' });
const stranger = new Customer().deserialize({ id: 1, fullName: 'Walk-in' });
const phoneNumber = new PhoneNumber().deserialize({ digits: '5550142', country: { phoneCode: '1' } });
/**
 * The single blank matters: it is trimmed away, so this person counts as having said nothing.
 */
const nobody = { fullName: ' ', email: null, phoneNumber: null };
const flow = { steps: [{}] };

/** A kiosk at whose screen a customer stands. */
function open(settings: KioskSettings = {}) {
  const moves: unknown[] = [];
  // The screens already open, handed to actions that are functions of the navigation state. Only
  // going back to an order makes use of them.
  const routes = [{ name: 'START' }, { name: 'CART' }, { name: 'PAYMENT' }];
  const navigation = {
    dispatch: (action: any) => {
      const { payload } = typeof action === 'function' ? action({ routes, routeNames: [] }) : action;
      // A reset lists several routes, a plain move is one; both end up as a flat list. The
      // workstation is left out because it would only repeat itself, and a screen without other
      // parameters is noted by its name alone.
      const shown = (payload.routes ?? [payload]).map(({ name, params }: any) => {
        const { workstation, ...rest } = params ?? {};
        return Object.keys(rest).length ? [name, rest] : name;
      });
      moves.push(...shown);
    },
  };
  const dialogs: DialogOptions[] = [];
  const statuses: string[] = [];
  const greetings: string[] = [];
  // Goes on at once, as if the customer had tapped the greeting immediately.
  const welcomeSheet = {
    present: (name: string, goOn: () => void) => {
      greetings.push(name);
      goOn();
    },
  };
  const screen = {
    containerLoadingComponent: { current: { setStatus: (status: string) => statuses.push(status) } },
    dialogComponent: { current: { present: (options: DialogOptions) => dialogs.push(options) } },
    welcomeSelectorComponent: { current: welcomeSheet },
  };
  const manager = CustomerManager.getInstance();
  jest.spyOn(manager, 'syncUnsyncedCustomerInBackground').mockReturnValue();
  // Spying again on a method already spied on gives back the same mock. Hence the reset, without
  // which calls of earlier tests would be counted, and the fresh answer for getById, which a test
  // below makes fail.
  const customers = {
    getById: jest.spyOn(manager, 'getById').mockResolvedValue(stranger),
    createCustomer: jest.spyOn(manager, 'createCustomer').mockReset().mockResolvedValue(regular),
  };
  // Customer 1 is the stranger, so he is the one who is not greeted; Ana has id 7.
  const workstation = { kiosk: { customerId: 1, ...settings } };
  return { navigation, workstation, screen, welcomeSheet, customers, moves, dialogs, statuses, greetings };
}

/**
 * A timer fires only after the waiting promise callbacks have run.
 */
const settle = () => new Promise(resolve => setTimeout(resolve));
/**
 * Null both without an order and for an order without a customer.
 */
const orderedBy = () => OrderManager.getInstance().getOrder()?.requestCustomer?.getFullName() ?? null;

const asked = { draftPhoneSerialized: null };
// A setting left out counts as switched on. Each row switches off one more question, so the start
// moves from phone to name to e-mail, and at last no screen opens.
test.each<[string, KioskSettings, unknown[]]>([
  ['everything', {}, [[Screens.CUSTOMER_KIOSK_PHONE, { customerSerialized: null }]]],
  ['no phone number', { showPhoneNumber: false }, [[Screens.CUSTOMER_KIOSK_NAME, asked]]],
  [
    'an e-mail address',
    { showPhoneNumber: false, showName: false },
    [[Screens.CUSTOMER_KIOSK_EMAIL, { ...asked, draftName: '' }]],
  ],
  ['nothing', { showPhoneNumber: false, showName: false, showEmail: false }, []],
])('a kiosk that wants to know %s begins there', async (_, settings, expected) => {
  const { navigation, workstation, moves } = open(settings);
  kiosk.navigateToFirstKioskPersonScreen(navigation, workstation);
  await settle();
  expect(moves).toEqual(expected);
});

test('a phone number alone makes a customer, who is greeted and orders', async () => {
  const at = open({ showName: false, showEmail: false, customFlowConfig: flow });
  await kiosk.continueAfterKioskPhone(at.navigation, at.workstation, at.screen, '{}', phoneNumber);
  await settle();
  // With no name given, the written phone number takes its place: code 1 and digits 5550142 make
  // +15550142.
  expect(at.customers.createCustomer.mock.calls[0][0]).toMatchObject({ fullName: '+15550142', phoneNumber });
  expect([at.greetings, at.statuses, orderedBy()]).toEqual([['Ana'], ['loading', 'none'], 'Ana']);
  expect(at.moves).toEqual([[Screens.CUSTOMER_KIOSK_FLOW_STEP, { flowConfig: flow, stepIndex: 0 }]]);
});

test('whoever says nothing orders as a stranger, also when the stranger cannot be read', async () => {
  const at = open();
  await kiosk.createNewKioskCustomerAndWelcome(at.navigation, at.workstation, at.screen, nobody);
  expect(orderedBy()).toBe('Walk-in');
  at.customers.getById.mockRejectedValue(new Error('The table is locked'));
  await kiosk.createNewKioskCustomerAndWelcome(at.navigation, at.workstation, at.screen, nobody);
  await settle();
  // The failed read does not stop her: the sale starts without a customer, and the second move
  // below belongs to it.
  expect(orderedBy()).toBeNull();
  expect([at.greetings, at.moves]).toEqual([[], [Screens.CUSTOMER_ORDER_SALE, Screens.CUSTOMER_ORDER_SALE]]);
});

test('a known customer is greeted, the stranger is not', async () => {
  const at = open();
  for (const customer of [regular, stranger]) {
    kiosk.proceedWithExistingKioskCustomer(customer, at.navigation, at.workstation, at.welcomeSheet);
    await settle();
  }
  expect([at.greetings, at.moves]).toEqual([['Ana'], [Screens.CUSTOMER_ORDER_SALE, Screens.CUSTOMER_ORDER_SALE]]);
});

test('a customer who seems to be there already is created only if she says so', async () => {
  const at = open();
  const details = { customerDuplication: { field: 'email', existingCustomerName: ' Ana Gil ' } };
  const duplicated = new ServerError('409', ErrorReferences.CUSTOMER_DUPLICATED, 'Duplicated', details);
  // Fails once only; after that the mock answers with Ana again, as open has set it.
  at.customers.createCustomer.mockRejectedValueOnce(duplicated);
  const person = { fullName: 'Ana', email: 'ana@example.com', phoneNumber: null };
  await kiosk.createNewKioskCustomerAndWelcome(at.navigation, at.workstation, at.screen, person);
  // The blanks around the name are gone and the surname is cut to its initial, since a stranger
  // may be reading this.
  expect(at.dialogs[0].title).toMatch(/same e-mail: Ana G\.$/);
  expect([at.moves, at.statuses]).toEqual([[], ['loading', 'none']]);

  // The forced attempt fails too. It must not offer to force once more, so the second dialog has a
  // title and no button.
  at.customers.createCustomer.mockRejectedValueOnce(duplicated);
  await at.dialogs[0].buttonPositiveOnPress?.();
  expect(at.dialogs[1]).toEqual({ title: expect.stringMatching(/Duplicated$/) });
  await at.dialogs[0].buttonPositiveOnPress?.();
  await settle();
  // The last argument is force: false at first, then true for each press of the button.
  expect(at.customers.createCustomer.mock.calls.map(given => given.at(-1))).toEqual([false, true, true]);
  expect(at.moves).toEqual([Screens.CUSTOMER_ORDER_SALE]);
});

test('an answer that comes after she has left reaches nobody', async () => {
  const at = open();
  let answer = (_: Customer) => {};
  at.customers.createCustomer.mockReturnValue(
    new Promise(resolve => {
      answer = resolve;
    }),
  );
  // Not awaited, so that the visit is noted before release ends it; the answer then arrives in a
  // later visit and is dropped.
  const created = kiosk.createNewKioskCustomerAndWelcome(at.navigation, at.workstation, at.screen, {
    ...nobody,
    fullName: 'Ana',
  });
  OrderManager.getInstance().release();
  answer(regular);
  await created;
  await settle();
  expect([orderedBy(), at.greetings, at.moves]).toEqual([null, [], []]);
});

test('how she takes her order stays as she has said it before she was asked who she is', async () => {
  const at = open();
  const order = OrderManager.getInstance();
  order.initializeForCustomerSale(null, null, null);
  // Starting the sale sets up the order anew, so the type has to be read before and set again
  // after it.
  order.setOrderType(OrderType.TAKE_OUT);
  await kiosk.continueWithDefaultKioskCustomer(at.navigation, at.workstation);
  expect(order.getOrderType()).toBe(OrderType.TAKE_OUT);
});

test('an order is edited from the first step, with only the start below it', async () => {
  const at = open({ customFlowConfig: flow });
  kiosk.navigateToKioskOrderEdit(at.navigation, at.workstation);
  await settle();
  // CART and PAYMENT are gone from the stack, so going back from the first step leads to START.
  expect(at.moves).toEqual(['START', [Screens.CUSTOMER_KIOSK_FLOW_STEP, { flowConfig: flow, stepIndex: 0 }]]);
});
