import type { RootNavigation } from './wayBack.web';

/** The hardware's back button reaches the navigation by itself. */
export const followWayBack = (_navigation: RootNavigation) => ({
  follow: (_isLinked?: boolean) => {},
  release: () => {},
});
