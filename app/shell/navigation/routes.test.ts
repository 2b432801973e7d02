import { NavigationState } from './NavigationState';
import { Routes } from './routes';
import { Screens } from './Screens';

const file = async () => ({ default: () => null });
const routes = new Routes([
  { signIn: { [Screens.LOGIN]: file }, welcome: { [Screens.WELCOME]: file } },
  { business: { [Screens.ORDER_SALE]: file, [Screens.MAIN]: file } },
]);

it.each([
  [NavigationState.INITIALIZING, Screens.SPLASH],
  [NavigationState.PROFESSIONAL, Screens.MAIN],
  // These two have no screens here: whoever has signed in goes on, and a till that waits for a PIN lets nobody in.
  [NavigationState.PAYMENT_MODE, Screens.MAIN],
  [NavigationState.POS_ACCESS, Screens.WELCOME],
  ['of a later version' as NavigationState, Screens.SPLASH],
])('the state "%s" opens %s', (state, screen) => {
  expect(routes.getFirstScreen(state)).toBe(screen);
  expect(routes.handleRoutes(state)[0].props.name).toBe(screen);
});
