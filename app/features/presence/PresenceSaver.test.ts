import type { PresenceChange } from '@/api/presence';
import { WebPresence } from '@/models/presence/WebPresence';
import { PresenceSaver } from './PresenceSaver';

test('quick changes are sent one after the other, and a refused one goes along with the next', async () => {
  const sent: PresenceChange[] = [];
  const answers: ((failure?: Error) => void)[] = [];
  const saver = new PresenceSaver(change => {
    sent.push(change);
    return new Promise<void>((resolve, reject) => {
      answers.push(failure => (failure ? reject(failure) : resolve()));
    });
  });
  // A timer fires after the promise callbacks already waiting, so a save whose turn has come has
  // called send by then.
  const settle = () => new Promise(resolve => setTimeout(resolve));

  const first = saver.save({ catalogEnabled: false });
  await settle();
  const second = saver.save({ allowPaymentStore: true });
  await settle();
  expect(sent).toEqual([{ catalogEnabled: false }]);

  answers[0](new Error('The network is gone'));
  await expect(first).rejects.toThrow('gone');
  expect(saver.show(new WebPresence()).catalogEnabled).toBe(false);
  await settle();
  expect(sent[1]).toEqual({ catalogEnabled: false, allowPaymentStore: true });
  answers[1]();
  await second;
  expect(saver.show(new WebPresence()).catalogEnabled).toBeNull();
});
