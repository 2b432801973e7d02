/*
 * Renders TipView inside a SheetHost, presses what a person would press, and checks what goes out
 * as `TIP_CHANGED`. One subscription, made when the module is loaded, collects the events of all
 * tests in `answers`. `open` empties that list and sets the spies for the team and the options
 * before it renders, so expectations count from the last call of `open`.
 */
import { act, fireEvent, render } from '@testing-library/react';
import { EventManager, EventType } from '@/foundation/EventManager';
import { EntityOption } from '@/models/accounts/EntityOption';
import { User } from '@/models/accounts/User';
import { BusinessUser } from '@/models/team/BusinessUser';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { SheetHost } from '@/ui/sheets/SheetHost';
import TipView from './TipView';
import type { TipParams } from './tipScreen';

const application = ApplicationManager.getInstance();
const answers: any[] = [];
EventManager.getInstance().subscribeEvent(EventType.TIP_CHANGED, answer => answers.push(answer));

/**
 * The ids follow the place, so Ana is 1 and Ben is 2.
 */
const people = ['Ana', 'Ben'].map((firstName, at) => new User().deserialize({ id: at + 1, firstName }));
/**
 * Active and taking tips, both of which `readReceivers` asks for.
 */
const members = people.map(user => new BusinessUser().deserialize({ user, status: 'active', tip: true }));

/**
 * The spies have to stand before `render`, because TipView reads the team while it is constructed.
 * In the params the later ones win: what a test passes goes over `asked`, and that over `usual`.
 */
function open(params: Partial<TipParams> = {}, options: Partial<EntityOption> = {}) {
  answers.length = 0;
  jest.spyOn(application, 'getBusinessUsers').mockReturnValue(members);
  jest.spyOn(application, 'getEntityOption').mockReturnValue(new EntityOption().deserialize(options));
  const asked = { currency: 'usd', subtotal: 100, total: 108, userSerialized: people[0].getSerialized(), ...params };
  const navigation = { goBack: jest.fn(), canGoBack: () => true } as any;
  const usual = { multiple: true, preSelectedUsersSerialized: [], allowGeneralTip: false };
  return render(
    <SheetHost>
      <TipView navigation={navigation} route={{ params: { ...usual, ...asked } as TipParams }} />
    </SheetHost>,
  );
}

// Leaving without a word gives the cancelled answer; after a press on no tip, or a final event
// from elsewhere, unmounting adds nothing.
test('whoever waits hears once that nobody gave a tip, however the question was left', () => {
  open().unmount();
  expect(answers).toEqual([{ cancelled: true }]);
  const view = open();
  fireEvent.click(view.getByTestId('tip-no-tip'));
  view.unmount();
  expect(answers).toEqual([{ tips: [] }]);
  // The amount was typed on a screen above, which has answered for this one.
  const below = open();
  act(() => EventManager.getInstance().dispatchEvent(EventType.TIP_CHANGED, { tips: [{ amount: 2 }] }));
  below.unmount();
  expect(answers).toEqual([{ tips: [{ amount: 2 }] }]);
});

// The team may not be tipped here, so the first press on a rate gives no answer. With both chosen,
// the 10 on a subtotal of 100 become 5 for each, and the rate is halved along with it.
test('a tip is for those who are chosen, in equal parts, and for nobody without a choice', () => {
  const view = open();
  fireEvent.click(view.getByTestId('tip-rate-2'));
  expect(answers).toEqual([]);
  for (const { id } of people) fireEvent.click(view.getByTestId(`tip-professional-${id}`));
  fireEvent.click(view.getByTestId('tip-rate-2'));
  expect(answers[0].tips.map(({ userId, amount, rate }: any) => [userId, amount, rate])).toEqual([
    [1, 5, 0.05],
    [2, 5, 0.05],
  ]);
});

// The option for separate tips is on, yet a guest has no choice, so the plain question is shown
// and the tip goes to the team, which is `userId` null.
test('a guest who has ordered by herself is not asked whom she means, and tips all of them', () => {
  const view = open({ isByGuest: true, allowGeneralTip: true }, { advancedTipEnabled: true });
  expect(view.queryByTestId('tip-professional-1')).toBeNull();
  fireEvent.click(view.getByTestId('tip-rate-2'));
  expect(answers).toMatchObject([{ tips: [{ userId: null, amount: 10 }] }]);
});

test('whoever has left the team since the list was read gets no tips any more', async () => {
  // Set before `open`, since the list is read again as soon as the screen is mounted.
  const read = jest.spyOn(application, 'loadBusinessUsers').mockResolvedValue();
  const view = open({ preSelectedUsersSerialized: [people[1].getSerialized()], allowGeneralTip: true });
  // Changed after the first reading: the screen starts with both and finds Ana alone when the
  // reload is done.
  jest.spyOn(application, 'getBusinessUsers').mockReturnValue(members.slice(0, 1));
  await act(() => read.mock.results[0].value);
  expect(view.queryByTestId('tip-professional-2')).toBeNull();
  fireEvent.click(view.getByTestId('tip-rate-2'));
  // Ben was the one chosen. With him gone the choice is empty, which means the team.
  expect(answers[0].tips).toMatchObject([{ userId: null }]);
});

test('where each gets her own, a typed amount takes the place of what she had', () => {
  const view = open({ allowGeneralTip: true }, { advancedTipEnabled: true });
  const draft = (userId: number | null, amount: number) => ({ id: `tip ${userId}`, userId, amount, rate: 0 });
  act(() =>
    EventManager.getInstance().dispatchEvent(EventType.TIP_CHANGED, {
      draft: true,
      tips: [draft(2, 3), draft(null, 1)],
    }),
  );
  fireEvent.click(view.getByTestId('tip-advance-continue'));
  // The draft event itself is the first entry in `answers`, so the answer of the screen is the
  // last.
  expect(answers.at(-1).tips.map(({ userId, amount }: any) => [userId, amount])).toEqual([
    [2, 3],
    [null, 1],
  ]);
});
