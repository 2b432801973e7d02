import type { ComponentType } from 'react';
import { error } from '@/foundation/logs/errors';
import type { Screens } from './Screens';

type Screen = ComponentType<any>;
/** `() => import('./features/…')`: what is named so becomes a file of its own, fetched when it is first needed. */
export type ScreenFile = () => Promise<{ default: Screen }>;

const files = new Map<Screens, ScreenFile>();
const fetched = new Map<Screens, Screen>();

export const keepScreenFile = (screen: Screens, file: ScreenFile) => {
  files.set(screen, file);
};
/** For a screen that must be there from the first moment. */
export const keepScreen = (screen: Screens, component: Screen) => {
  fetched.set(screen, component);
};

/** Whether this build has the screen, for whomever. */
export const isBuilt = (screen: Screens) => files.has(screen);

/** Those that can be open together with the present one; null before there is any. */
let near: ReadonlySet<Screens> | null = null;
export const keepNear = (screens: readonly Screens[]) => {
  near = new Set(screens);
};

/** Whether a way leads there from where somebody is. What would lead nowhere is left out. */
export const canOpen = (screen: Screens) => isBuilt(screen) && (near?.has(screen) ?? true);

/** The screen's component, once its file is here. */
export const fetchedScreen = (screen: Screens) => fetched.get(screen);

/** Fetches the screen's file, so that it opens without a wait. Fails without a connection. */
export async function fetchScreen(screen: Screens) {
  const file = files.get(screen);
  if (file && !fetched.has(screen)) fetched.set(screen, (await file()).default);
}

/** Has at hand what may be opened next, so that it opens without a network, too. */
export function fetchAhead(screens: readonly Screens[]) {
  for (const screen of screens) fetchScreen(screen).catch(failure => error('fetchAhead', failure));
}
