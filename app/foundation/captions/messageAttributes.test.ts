/*
 * Checks which title and content a notification shows once its JSON is deserialized, with and
 * without words of its own.
 */
import { Message } from '@/models/notifications/Message';
import { getNotificationContent, getNotificationTitle } from './messageAttributes';

const change = 'The settings of your business have changed.';

// The expense without an entity reads "Expense", with no space left behind. The two configuration
// rows differ in content: an empty string stays empty, while a missing one gets the standard
// sentence.
test.each([
  [{ type: 'invoice', title: '', entityId: 42 }, 'Invoice 42', 'There is news about this invoice.'],
  [{ type: 'expense', content: 'Paid' }, 'Expense', 'Paid'],
  [{ type: 'invoice', title: 'Overdue', entityId: 42 }, 'Overdue', 'There is news about this invoice.'],
  [{ type: 'configuration', title: 'Menu', content: '' }, 'Settings updated', ''],
  [{ type: 'configuration', title: 'Menu' }, 'Settings updated', change],
  [{ type: 'order', title: 'Order 7' }, 'Order 7', ''],
  [{ type: 'newer-than-we-know' }, '', ''],
])('%j reads "%s": "%s"', (json, title, content) => {
  const message = new Message().deserialize(json);
  expect([getNotificationTitle(message), getNotificationContent(message)]).toEqual([title, content]);
});

test("a push's entity is found under its own spelling", () => {
  expect(new Message().deserialize({ entityid: 'c1' }).entityId).toBe('c1');
  expect(new Message().deserialize({ entityid: '' }).entityId).toBeNull();
});
