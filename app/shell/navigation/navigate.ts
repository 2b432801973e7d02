import {
  CommonActions,
  type NavigationAction,
  type NavigationProp,
  type NavigationState,
  type ParamListBase,
  StackActions,
} from '@react-navigation/native';
import type { ParamsOf } from '@/features';
import { error } from '@/foundation/logs/errors';
import { Screens } from './Screens';
import { fetchedScreen, fetchScreen } from './screenFiles';

/** A screen's own `navigation`, or the root's. */
export type Navigation =
  | (Pick<NavigationProp<ParamListBase>, 'dispatch'> & { getParent?(): unknown; isFocused?(): boolean })
  | null
  | undefined;

/** The last one that was asked for. */
let newest = {};

/** Somebody goes on where she is: what is still on its way calls her away no more. */
export const stayHere = () => {
  newest = {};
};

let fetching: Promise<void> | null = null;
/** Resolves once the screen that was asked for last is open; null while none is awaited. */
export const untilOpened = () => fetching;

/**
 * Opens the screen once its file is here. If the file cannot be fetched, the open screen offers another try. Whoever has
 * opened something else meanwhile, or has gone back, is not called away from it.
 */
async function open(
  navigation: Navigation,
  screen: Screens,
  action: NavigationAction | ((state: NavigationState) => NavigationAction),
) {
  if (!navigation?.dispatch) {
    console.warn(`There is no navigation to open ${screen} with`);
    return;
  }
  const turn = {};
  newest = turn;
  if (!fetchedScreen(screen)) {
    const wasThere = navigation.isFocused?.();
    const file = fetchScreen(screen).catch(failure => error('navigate', failure));
    fetching = file;
    await file;
    if (fetching === file) fetching = null;
    if (newest !== turn || (wasThere && !navigation.isFocused?.())) return;
  }
  // Whoever stands in a tab opens screens above all tabs.
  const stack = (navigation.getParent?.() as Navigation) ?? navigation;
  stack.dispatch(action as NavigationAction);
}

/** Goes back to the screen where it is open, else opens it. Without parameters an open one keeps its own. */
export const navigate = <S extends Screens>(navigation: Navigation, screen: S, params?: ParamsOf<S>): Promise<void> =>
  open(navigation, screen, ({ routeNames }) => {
    const way = { pop: true, merge: params === undefined };
    // What is not in the stack is one of the tabs in its first screen.
    if (routeNames.includes(screen) || !routeNames.includes(Screens.MAIN))
      return CommonActions.navigate(screen, params, way);
    return CommonActions.navigate(Screens.MAIN, { screen, params, ...way }, { pop: true });
  });

/** Opens the screen even above another one of its kind. */
export const push = <S extends Screens>(navigation: Navigation, screen: S, params?: ParamsOf<S>): Promise<void> =>
  open(navigation, screen, StackActions.push(screen, params));

/** Opens the screen in the place of the present one. */
export const replace = <S extends Screens>(navigation: Navigation, screen: S, params?: ParamsOf<S>): Promise<void> =>
  open(navigation, screen, StackActions.replace(screen, params));

/** Leaves the present screen: goes back to the named one where it is open, else opens it in the present one's place. */
export const leaveFor = <S extends Screens>(navigation: Navigation, screen: S, params?: ParamsOf<S>): Promise<void> =>
  open(navigation, screen, ({ routes }) => {
    const below = routes.slice(0, -1);
    const place = below.findLastIndex(({ name }) => name === screen);
    const kept: { name: string; params?: object }[] =
      place < 0 ? [...below, { name: screen, params }] : [...below.slice(0, place), { ...below[place], params }];
    return CommonActions.reset({ index: kept.length - 1, routes: kept });
  });

/** Opens the screen with nothing but the first one below it. */
export const navigateFromRoot = <S extends Screens>(
  navigation: Navigation,
  screen: S,
  params?: ParamsOf<S>,
): Promise<void> =>
  open(navigation, screen, ({ routes }) => {
    const kept: { name: string; params?: object }[] = [routes[0], { name: screen, params }];
    return CommonActions.reset({ index: 1, routes: kept });
  });

/** Goes on after these steps, so that the way back leads past them. */
const navigatePast =
  (steps: readonly Screens[]) =>
  <S extends Screens>(navigation: Navigation, screen: S, params?: ParamsOf<S>): Promise<void> =>
    open(navigation, screen, ({ routes }) => {
      const kept: { name: string; params?: object }[] = routes.filter(
        ({ name }) => !steps.includes(name as Screens) && name !== screen,
      );
      return CommonActions.reset({ index: kept.length, routes: [...kept, { name: screen, params }] });
    });

export const navigatePastRefundSteps = navigatePast([
  Screens.REFUND_SELECT_PRODUCTS,
  Screens.REFUND_BY_ITEM,
  Screens.REFUND_METHOD,
]);
/** Of a document of the stock, which may have been read from a paper. */
export const navigatePastStockSteps = navigatePast([
  Screens.INVENTORY_FROM_FILE_SUMMARY,
  Screens.INVENTORY_MOVEMENT_DETAIL,
]);
