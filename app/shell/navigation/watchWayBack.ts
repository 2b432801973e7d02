import type { EventArg, NavigationAction, NavigationProp, ParamListBase } from '@react-navigation/native';

export type WayBack = EventArg<'beforeRemove', true, { action: NavigationAction }>;

/** Hears when somebody goes back from a screen, and may keep her there; not when the screen itself leads on. */
export const watchWayBack = (
  navigation: Pick<NavigationProp<ParamListBase>, 'addListener'>,
  handle: (event: WayBack) => unknown,
) =>
  navigation.addListener('beforeRemove', event => {
    if (['GO_BACK', 'POP'].includes(event.data.action.type)) handle(event);
  });
