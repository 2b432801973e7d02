import { act, render, screen } from '@testing-library/react';
import { EventManager, EventType } from '@/foundation/EventManager';
import { Business } from '@/models/business/Business';
import { Order } from '@/models/orders/Order';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import CustomerPresentation from './CustomerPresentation';

const tell = (order: Order | null) =>
  act(() => EventManager.getInstance().dispatchEvent(EventType.ORDER_INTERACTION_CHANGED, { order }));

test('customers see what they buy and have to pay, and between two sales who serves them', async () => {
  const app = ApplicationManager.getInstance();
  jest.spyOn(app, 'getBusiness').mockReturnValue(new Business().deserialize({ id: 1, name: 'Harbor Café' }));
  jest.spyOn(app, 'isApplicationModeProfessional').mockReturnValue(true);
  const { unmount } = render(<CustomerPresentation />);
  expect(screen.queryByText('Harbor Café')).toBeTruthy();
  const products = [{ id: 1, name: 'Latte', price: 5, quantity: 2, total: 10 }];
  await tell(new Order().deserialize({ total: 10, paid: 4, currency: 'usd', products }));
  expect(screen.queryByText('Latte')).toBeTruthy();
  expect(screen.queryByText('$6.00')).toBeTruthy();

  // The host takes the screen away for a moment.
  unmount();
  render(<CustomerPresentation />);
  expect(screen.queryByText('$6.00')).toBeTruthy();
  await tell(null);
  expect(screen.queryByText('Latte')).toBeNull();
});
