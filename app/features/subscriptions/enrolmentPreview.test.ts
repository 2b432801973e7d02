/*
 * Checks that equal questions share one answer, that an overtaken question yields null and that a
 * failed one is asked anew.
 */
import { Subscription } from '@/models/subscriptions/Subscription';
import { EnrolmentPreview, type EnrolmentTotals, type Wish } from './enrolmentPreview';

it('knows only the price of the last question, and asks a failed one again', async () => {
  // Holds one function per question put, so its length counts the requests and the test picks the
  // order of the answers.
  const answers: ((total: number | null) => void)[] = [];
  const preview = new EnrolmentPreview(
    () =>
      new Promise((resolve, reject) => {
        answers.push(total =>
          total === null ? reject(new Error('no answer')) : resolve({ total } as EnrolmentTotals),
        );
      }),
  );
  const plan = new Subscription().deserialize({ id: 4 });
  const costing = (amount: number | null): Wish => ({ plan, details: [], amount });

  const [slow, newest, same] = [costing(null), costing(10), costing(10)].map(wish => preview.totalsOf(wish));
  // The newer question is answered first, so the older answer arrives late and must be dropped.
  answers[1](10);
  answers[0](39);
  expect([await slow, await newest, await same]).toEqual([null, { total: 10 }, { total: 10 }]);
  expect(answers).toHaveLength(2);

  const failing = preview.totalsOf(costing(0));
  answers[2](null);
  await expect(failing).rejects.toThrow('no answer');
  const again = preview.totalsOf(costing(0));
  // A fourth entry exists only if the failure was forgotten.
  answers[3](0);
  expect(await again).toEqual({ total: 0 });
});
