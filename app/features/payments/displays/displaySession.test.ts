/*
 * Checks what a till's session passes on to its display, and in which order, using a link whose
 * show method records what it gets. The cases cover updates that pile up behind a slow one, an
 * order begun before the display was known, and a language chosen at a kiosk. Sends that the
 * session starts without returning a promise are given a timer turn to finish.
 */
import { Localization } from '@/foundation/texts/Localization';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { Order } from '@/models/orders/Order';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { state } from '@/shell/session/state';
import { DisplaySession } from './displaySession';
import type { Shown } from './shown';

it('shows one after the other, and of those that wait only the last', async () => {
  const shown: unknown[] = [];
  // Replaced at each show, so that the test decides when the display has taken the current one.
  let arrive = () => {};
  const show = ({ state, order }: Shown) => {
    shown.push([state, (order as { id: number } | null)?.id ?? null]);
    return new Promise<void>(resolve => {
      arrive = resolve;
    });
  };
  const session = new DisplaySession({ hasDisplay: () => true, show });
  const take = (id: number) =>
    session.sendCustomerDisplayOrderUpdate({ order: new Order().deserialize({ id }), state: 'ordering' });
  // The first order leaves at once. Orders 2 and 3 and the release then merge into one waiting
  // update, in which the latest fields win.
  const sent = [take(1), take(2), take(3)];
  sent.push(session.sendCustomerDisplayOrderUpdate({ order: null, state: 'available' }));
  arrive();
  // Lets the second show begin and put its own resolver into arrive; without this turn the next
  // call would settle the first again and the test would hang.
  await new Promise(resolve => setTimeout(resolve));
  arrive();
  await Promise.all(sent);
  expect(shown).toEqual([
    ['ordering', 1],
    ['available', null],
  ]);
});

it('shows an order that was begun before the till knew of its display', async () => {
  const shown: unknown[] = [];
  let hasDisplay = false;
  const show = async ({ order }: Shown) => shown.push((order as { id: number } | null)?.id ?? null);
  const session = new DisplaySession({ hasDisplay: () => hasDisplay, show });
  await session.sendCustomerDisplayOrderUpdate({ order: new Order().deserialize({ id: 1 }), state: 'ordering' });
  hasDisplay = true;
  session.catchUp();
  // The first call has already cleared what was missed, so this one sends nothing.
  session.catchUp();
  await new Promise(resolve => setTimeout(resolve));
  expect(shown).toEqual([1]);
});

it('tells the display beside a kiosk which language its customer reads, until she has gone', async () => {
  const application = ApplicationManager.getInstance();
  state.applicationFocus = ApplicationFocus.CUSTOMER_KIOSK;
  jest.spyOn(application, 'getLanguage').mockReturnValue('en');
  const told: unknown[] = [];
  const session = new DisplaySession({ hasDisplay: () => true, show: async ({ language }) => told.push(language) });
  // 'es' differs from the kiosk's own 'en' and is told; going back to 'en' is told as null,
  // meaning no choice of hers.
  for (const language of ['es', 'en']) {
    Localization.setLanguage(language);
    session.handleLanguageChanged();
    await new Promise(resolve => setTimeout(resolve));
  }
  expect(told).toEqual(['es', null]);
});
