/** What the navigation container tells of its routes; a route may hold a navigator of its own. */
export interface NavigationTree {
  index?: number;
  routes?: { name: string; state?: NavigationTree }[];
}

/** Parents come before their children. */
export const collectOpenRouteNamesFromNavigationState = (tree?: NavigationTree | null): string[] =>
  (tree?.routes ?? []).flatMap(route => [route.name, ...collectOpenRouteNamesFromNavigationState(route.state)]);

export const getActiveRouteNameFromNavigationState = (tree?: NavigationTree | null): string | undefined => {
  const route = tree?.index === undefined ? undefined : tree.routes?.[tree.index];
  return route?.state ? getActiveRouteNameFromNavigationState(route.state) : route?.name;
};
