import { createNativeStackNavigator, type NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { frameOf } from '../root/ScreenFrame';
import SplashView from '../root/SplashView';
import { type Area, places } from './areas';
import { NavigationState } from './NavigationState';
import { Screens } from './Screens';
import { keepScreen, keepScreenFile, type ScreenFile } from './screenFiles';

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
export type RouteGroups = { [A in Area]?: RouteGroup };

type Route = { screen: Screens; options?: NativeStackNavigationOptions };

const InitializingRoute: Route[] = [{ screen: Screens.SPLASH }];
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
  private readonly groups = new Map<NavigationState, Route[]>([[NavigationState.INITIALIZING, InitializingRoute]]);

  /** Takes what each feature brings. A state whose first screen is missing in this build has none of its own. */
  constructor(groups: RouteGroups[]) {
    for (const [state, { first, areas }] of Object.entries(places)) {
      const rows = groups.flatMap(group => areas.flatMap(area => Object.entries(group[area] ?? {})));
      const known = rows.map(([name, row]) => {
        const { file, options } = typeof row === 'function' ? { file: row, options: OPTIONS_HORIZONTAL } : row;
        keepScreenFile(name as Screens, file);
        return { screen: name as Screens, options };
      });
      const home = known.find(({ screen }) => screen === first);
      if (home) this.groups.set(state as NavigationState, [home, ...known.filter(route => route !== home)]);
    }
  }

  has = (state: NavigationState) => this.groups.has(state);

  /** A state without screens in this build opens where people can at least go on, or sign in. */
  private groupOf(state: NavigationState) {
    const known = Object.values(NavigationState).includes(state);
    const substitute = signedOut.includes(state) ? NavigationState.WELCOME : NavigationState.PROFESSIONAL;
    return this.groups.get(state) ?? (known ? this.groups.get(substitute) : null) ?? InitializingRoute;
  }

  getFirstScreen = (state: NavigationState) => this.groupOf(state)[0].screen;

  handleRoutes = (state: NavigationState) =>
    this.groupOf(state).map(({ screen, options }) => (
      <Stack.Screen key={screen} name={screen} component={frameOf(screen)} options={options} />
    ));
}
