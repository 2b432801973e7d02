import { createNativeStackNavigator, type NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { frameOf } from '../root/ScreenFrame';
import SplashView from '../root/SplashView';
import { type Area, places } from './areas';
import { firstTabOf, shellOf } from './MainTabs';
import { NavigationState } from './NavigationState';
import { Screens } from './Screens';
import { keepNear, keepScreen, keepScreenFile, type ScreenFile } from './screenFiles';
import type { TabSet } from './tabs';

export const Stack = createNativeStackNavigator();

/** Screens that enter from the side. */
export const OPTIONS_HORIZONTAL: NativeStackNavigationOptions = {
  animation: 'slide_from_right',
  gestureEnabled: true,
  gestureDirection: 'horizontal',
};
/** Screens that rise from below, and that no swipe closes. */
export const OPTIONS_VERTICAL: NativeStackNavigationOptions = {
  animation: 'slide_from_bottom',
  gestureEnabled: false,
  gestureDirection: 'vertical',
};

interface Entry {
  file: ScreenFile;
  options: NativeStackNavigationOptions;
}
export const fromBelow = <File extends ScreenFile>(file: File) => ({ file, options: OPTIONS_VERTICAL });

export type RouteGroup = { [S in Screens]?: ScreenFile | Entry };
type RouteGroups = { [A in Area]?: RouteGroup };

interface Route {
  screen: Screens;
  options?: NativeStackNavigationOptions;
}
interface Group {
  routes: Route[];
  /** Side by side in the first screen, and so not above it. */
  tabs?: TabSet;
}

const InitializingRoute: Group = { routes: [{ screen: Screens.SPLASH }] };
keepScreen(Screens.SPLASH, SplashView);

/** Nobody works with the device in these, so what stands in for their screens must let nobody in. */
const signedOut: NavigationState[] = [
  NavigationState.WELCOME,
  NavigationState.LOGIN_PROFESSIONAL,
  NavigationState.POS_ACCESS,
  NavigationState.OPERATION_ACCESS,
  NavigationState.LITE_LOGIN,
];

/** Knows which screens belong to each state of the application. */
export class Routes {
  private readonly groups = new Map<NavigationState, Group>([[NavigationState.INITIALIZING, InitializingRoute]]);

  /** Takes what each feature brings. A state whose first screen is missing in this build has none of its own. */
  constructor(features: RouteGroups[], all = places) {
    for (const [state, { first, areas, tabs }] of Object.entries(all)) {
      const rows = features.flatMap(feature => areas.flatMap(area => Object.entries(feature[area] ?? {})));
      const known = rows.map(([name, row]) => {
        const { file, options } = typeof row === 'function' ? { file: row, options: OPTIONS_HORIZONTAL } : row;
        keepScreenFile(name as Screens, file);
        return { screen: name as Screens, options };
      });
      const home = tabs ? firstTabOf(tabs) && { screen: first } : known.find(({ screen }) => screen === first);
      const above = known.filter(({ screen }) => screen !== first && !tabs?.screens.includes(screen));
      if (home) this.groups.set(state as NavigationState, { routes: [home, ...above], tabs });
    }
  }

  has = (state: NavigationState) => this.groups.has(state);

  /** A state without screens in this build opens where people can at least go on, or sign in. */
  private groupOf(state: NavigationState) {
    const known = Object.values(NavigationState).includes(state);
    const substitute = signedOut.includes(state) ? NavigationState.WELCOME : NavigationState.PROFESSIONAL;
    return this.groups.get(state) ?? (known ? this.groups.get(substitute) : null) ?? InitializingRoute;
  }

  /** The one that people see first: where there are tabs, that of the first one. */
  getFirstScreen(state: NavigationState): Screens {
    const { routes, tabs } = this.groupOf(state);
    return (tabs && firstTabOf(tabs)) ?? routes[0].screen;
  }

  handleRoutes(state: NavigationState) {
    const { routes, tabs } = this.groupOf(state);
    keepNear([...routes.map(({ screen }) => screen), ...(tabs?.screens ?? [])]);
    return routes.map(({ screen, options }, place) => (
      <Stack.Screen
        key={screen}
        name={screen}
        // Tabs of one way to work do not stay open for another.
        navigationKey={tabs && !place ? state : undefined}
        component={tabs && !place ? shellOf(tabs) : frameOf(screen)}
        options={options}
      />
    ));
  }
}
