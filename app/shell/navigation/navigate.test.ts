/*
 * Runs the opening functions against a real stack router and compares the routes left open. The
 * table covers one move at a time; the last two tests keep screen files whose arrival they decide
 * themselves, so that something else can happen during the wait. Fetched screens are remembered
 * for the whole module, so a test that needs a wait must use a screen not fetched before.
 */
import { CommonActions, type NavigationAction, type NavigationState, StackRouter } from '@react-navigation/native';
import { leaveFor, navigate, navigatePastRefundSteps, push } from './navigate';
import { Screens } from './Screens';
import { keepScreenFile } from './screenFiles';

type Open = [name: string, params?: object];

/** A stack of screens with the router that the application uses, and nothing drawn. */
function openStack(...open: Open[]) {
  const router = StackRouter({});
  const routeNames = Object.values(Screens);
  const options = { routeNames, routeParamList: {}, routeGetIdList: {} };
  const routes = open.map(([name, params]) => ({ name, params }));
  // Rehydrating gives each route its key and drops names outside routeNames, so the cases must use
  // values of Screens.
  let state = router.getRehydratedState({ routes, index: routes.length - 1 }, options) as NavigationState;
  return {
    dispatch(given: NavigationAction | ((before: NavigationState) => NavigationAction)) {
      const action = typeof given === 'function' ? given(state) : given;
      state = router.getStateForAction(state as never, action as never, options) as NavigationState;
    },
    // A route without params gives a list of one, because toEqual tells [name] from [name,
    // undefined].
    open: () => state.routes.map(({ name, params }) => (params ? [name, params] : [name])),
  };
}

// Each row holds a title, the stack before, the move and the stack after. In the refund row both
// refund steps and the old transaction_detail are filtered out, so main stays and the new detail
// lands at index 1.
it.each<[string, Open[], (stack: ReturnType<typeof openStack>) => unknown, Open[]]>([
  [
    'closes what lies above the screen it goes back to',
    [['main'], ['order_detail', { orderId: 1 }], ['tip']],
    stack => navigate(stack as never, Screens.ORDER_DETAIL, { orderId: 2 }),
    [['main'], ['order_detail', { orderId: 2 }]],
  ],
  [
    'leaves the parameters of the screen it goes back to when it has none to give',
    [['main'], ['order_detail', { orderId: 1 }], ['tip']],
    stack => navigate(stack as never, Screens.ORDER_DETAIL),
    [['main'], ['order_detail', { orderId: 1 }]],
  ],
  [
    'opens one kind of screen above another of its kind only when told to',
    [['login']],
    stack => push(stack as never, Screens.LOGIN, { signup: true }),
    [['login'], ['login', { signup: true }]],
  ],
  [
    'puts what was saved in the place of its form',
    [['main'], ['tax_management'], ['tax_detail']],
    stack => leaveFor(stack as never, Screens.TAX_SUMMARY, { id: 1 } as never),
    [['main'], ['tax_management'], ['tax_summary', { id: 1 }]],
  ],
  [
    'leads from a form back to the page that it was opened from, with what was saved',
    [['main'], ['tax_summary', { id: 1 }], ['tax_detail']],
    stack => leaveFor(stack as never, Screens.TAX_SUMMARY, { id: 2 } as never),
    [['main'], ['tax_summary', { id: 2 }]],
  ],
  [
    'leads back from a refund to where it began',
    [['main'], ['transaction_detail', { id: 1 }], ['refund_by_item'], ['refund_method']],
    stack => navigatePastRefundSteps(stack as never, Screens.TRANSACTION_DETAIL, { id: 2 } as never),
    [['main'], ['transaction_detail', { id: 2 }]],
  ],
])('%s', async (_, before, go, after) => {
  const stack = openStack(...before);
  // Even with no file kept for the screen, opening waits for a promise before it dispatches.
  await go(stack);
  expect(stack.open()).toEqual(after);
});

it('does not call back whoever has gone back before the file was here', async () => {
  let arrive = () => {};
  keepScreenFile(Screens.TAX_SUMMARY, () => new Promise(resolve => (arrive = () => resolve({ default: () => null }))));
  const stack = openStack(['main'], ['tax_management'], ['tax_detail']);
  // Reads the live stack: true with three routes when leaving begins, false once going back leaves
  // two, so nothing is dispatched.
  const form = { ...stack, isFocused: () => stack.open().length === 3 };
  const leaving = leaveFor(form as never, Screens.TAX_SUMMARY);
  stack.dispatch(CommonActions.goBack());
  arrive();
  await leaving;
  expect(stack.open()).toEqual([['main'], ['tax_management']]);
});

it('opens what was pressed last, though its file arrives first', async () => {
  const arrivals: (() => void)[] = [];
  // Resolvers are added as fetching starts, so arrivals[0] belongs to TAX_DETAIL and arrivals[1]
  // to TIP.
  for (const screen of [Screens.TAX_DETAIL, Screens.TIP])
    keepScreenFile(screen, () => new Promise(resolve => arrivals.push(() => resolve({ default: () => null }))));
  const stack = openStack(['main']);
  const both = [push(stack as never, Screens.TAX_DETAIL), push(stack as never, Screens.TIP)];
  arrivals[1]();
  await both[1];
  // The second push has taken the turn, so this late file opens nothing above tip.
  arrivals[0]();
  await both[0];
  expect(stack.open()).toEqual([['main'], ['tip']]);
});
