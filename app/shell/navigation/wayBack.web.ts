export interface RootNavigation {
  /** How many screens lie below the one shown. */
  depth(): number;
  goBack(): void;
}

/**
 * Makes the browser's back button do what that of a phone does: close the sheet, else leave the screen. Each screen
 * above the first has an entry in the browser's history, so from the first one the button leaves the page as usual.
 */
export function followWayBack(navigation: RootNavigation) {
  const placeOf = (entry: { tandrel?: number } | null) => entry?.tandrel ?? 0;
  // A reload keeps the entries of the screens that were open before it.
  const first = placeOf(history.state);
  /** It may have brought somebody to a screen: that one keeps it, so that a reload shows the same again, and no other does. */
  const link = location.href;
  let place = 0;
  let moving = false;

  const move = (steps: number) => {
    moving = true;
    history.go(steps);
  };

  /** Brings the history to where the screens are. While the browser is on its way, that has to wait. */
  const follow = (isLinked = false) => {
    if (moving) return;
    const depth = navigation.depth();
    if (depth < place) move(depth - place);
    if (place < depth && isLinked) history.replaceState(history.state, '', '/');
    while (place < depth) history.pushState({ tandrel: first + ++place }, '', isLinked ? link : '/');
    place = depth;
  };

  const closesSheet = () =>
    !document.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true, cancelable: true }));

  const handle = ({ state }: PopStateEvent) => {
    if (moving) {
      moving = false;
      follow();
      return;
    }
    const wanted = placeOf(state) - first;
    if (wanted < 0) history.back();
    else if (wanted > place || closesSheet()) move(place - wanted);
    else {
      place = wanted;
      for (let steps = navigation.depth() - wanted; steps > 0; steps--) navigation.goBack();
      follow();
    }
  };

  window.addEventListener('popstate', handle);
  return { follow, release: () => window.removeEventListener('popstate', handle) };
}
