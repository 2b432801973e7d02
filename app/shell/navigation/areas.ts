import { NavigationState } from './NavigationState';
import { Screens } from './Screens';

/** Screens that can be open together. A feature says in whose hands each of its screens belongs. */
export type Area =
  /** nobody is signed in */
  | 'welcome'
  | 'signIn'
  /** people at work in their business, on whichever device */
  | 'business'
  | 'everybody';

interface Place {
  first: Screens;
  areas: Area[];
}

/** What each state of the application opens, and the screen it begins with. */
export const places: { [S in NavigationState]?: Place } = {
  [NavigationState.WELCOME]: { first: Screens.WELCOME, areas: ['welcome', 'signIn', 'everybody'] },
  [NavigationState.LOGIN_PROFESSIONAL]: { first: Screens.LOGIN, areas: ['signIn', 'everybody'] },
  [NavigationState.PROFESSIONAL]: { first: Screens.MAIN, areas: ['business', 'everybody'] },
};
