import { NavigationState } from './NavigationState';
import { Routes } from './routes';
import { Screens } from './Screens';

const file = async () => ({ default: () => null });
const routes = new Routes([
  { signIn: { [Screens.LOGIN]: file }, welcome: { [Screens.WELCOME]: file } },
  { business: { [Screens.ORDER_SALE]: file, [Screens.HOME_PROFESSIONAL]: file, [Screens.ORDER_TRAY]: file } },
  { cashierAccess: { [Screens.POS_ACCESS]: file }, everybody: { [Screens.WEBVIEW]: file } },
]);

it.each<[NavigationState, Screens, Screens[]]>([
  [NavigationState.INITIALIZING, Screens.SPLASH, [Screens.SPLASH]],
  // Tabs stand in the first screen and not above it.
  [NavigationState.PROFESSIONAL, Screens.HOME_PROFESSIONAL, [Screens.MAIN, Screens.ORDER_SALE, Screens.WEBVIEW]],
  [NavigationState.POS_MAIN, Screens.ORDER_TRAY, [Screens.MAIN, Screens.ORDER_SALE, Screens.WEBVIEW]],
  [NavigationState.POS_ACCESS, Screens.POS_ACCESS, [Screens.POS_ACCESS, Screens.WEBVIEW]],
  // These two have no screens here: whoever has signed in goes on, and a device that waits for a PIN lets nobody in.
  [NavigationState.PAYMENT_MODE, Screens.HOME_PROFESSIONAL, [Screens.MAIN, Screens.ORDER_SALE, Screens.WEBVIEW]],
  [NavigationState.OPERATION_ACCESS, Screens.WELCOME, [Screens.WELCOME, Screens.LOGIN, Screens.WEBVIEW]],
  ['of a later version' as NavigationState, Screens.SPLASH, [Screens.SPLASH]],
])('the state "%s" begins with %s and can open %j', (state, first, screens) => {
  expect(routes.getFirstScreen(state)).toBe(first);
  expect(routes.handleRoutes(state).map(({ props }) => props.name)).toEqual(screens);
});
