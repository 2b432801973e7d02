import type { NavigationContainerRefWithCurrent } from '@react-navigation/native';
import { sleep } from '@/foundation/requests';
import { navigate } from '../navigation/navigate';
import { Screens } from '../navigation/Screens';

/** Lets tests and the scripts that take pictures open a screen without the way there; no release contains it. */
export function openToScripts(navigation: NavigationContainerRefWithCurrent<ReactNavigation.RootParamList>) {
  const namesOfNow = () => (navigation.getRootState()?.routeNames ?? [Screens.SPLASH]) as string[];
  const tabsOfNow = () => navigation.getRootState()?.routes[0].state?.routeNames ?? [];

  /** By its route name, in capitals or not. */
  const open = async (name: string, params: object = {}) => {
    while (namesOfNow().includes(Screens.SPLASH)) await sleep(20);
    const screen = name.toLowerCase() as Screens;
    const names = [...namesOfNow(), ...tabsOfNow()];
    if (!names.includes(screen)) throw new Error(`${name} cannot be opened now, only ${names.join(', ')}`);
    await navigate(navigation, screen, params);
  };
  Object.assign(globalThis, { tandrel: { open } });
}
