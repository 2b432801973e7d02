import { AssistanceApi } from '@/api/assistance';
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderManager } from '@/features/draft/OrderManager';
import { EventManager, EventType } from '@/foundation/EventManager';
import { provideSession, session } from '@/foundation/session';
import { Order } from '@/models/orders/Order';
import { backend } from '@/platform/backend';
import type { HostedDocument } from '@/platform/backend/contract';
import { followColleagues } from './followColleagues';

afterEach(() => provideSession(null));

test('an answer that comes late does not undo what was done with an order since', async () => {
  let deliver: (documents: HostedDocument[]) => void = () => {};
  jest.spyOn(backend.documents, 'listenToQuery').mockImplementation((_, onChanges) => {
    deliver = onChanges;
    return () => {};
  });
  jest.spyOn(ConnectionManager.getInstance(AssistanceApi), 'retrieveCounters').mockResolvedValue(4);
  const answers: ((order: Order) => void)[] = [];
  jest
    .spyOn(OrderManager.getInstance(), 'retrieveOrder')
    .mockImplementation(() => new Promise(resolve => answers.push(resolve)));
  provideSession({
    ...session(),
    getUser: () => ({ id: 1, firebaseId: 'elena' }) as never,
    getOwner: () => ({ userId: null, businessId: 7 }),
  });
  const orderAt = (minute: number, orderStatus: string) =>
    new Order().deserialize({ id: 3, orderStatus, updatedAt: `2026-03-01T10:0${minute}:00Z` });
  const change = (version: number) => ({ id: `${version}`, path: '', data: { version, entity: 'order', entityId: 3 } });
  const settle = () => new Promise(resolve => setTimeout(resolve));
  const seen: unknown[] = [];
  const subscriber = EventManager.getInstance().subscribeEvent(EventType.ORDER_CHANGED, ({ orderStatus }) =>
    seen.push(orderStatus),
  );

  const stop = followColleagues();
  await settle();
  deliver([change(5)]);
  deliver([change(5), change(6)]);
  answers[1](orderAt(2, 'completed'));
  await settle();
  answers[0](orderAt(1, 'in_progress'));
  await settle();
  expect(seen).toEqual(['completed']);

  deliver([change(5), change(6), change(7)]);
  EventManager.getInstance().dispatchEvent(EventType.ORDER_CHANGED, orderAt(4, 'canceled'));
  answers[2](orderAt(3, 'completed'));
  await settle();
  expect(seen).toEqual(['completed', 'canceled']);
  stop();
  subscriber.unsubscribe();
});
