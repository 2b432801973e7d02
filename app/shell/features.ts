import type { Area } from './navigation/areas';
import { type RouteGroup, Routes } from './navigation/routes';

/** What a feature brings, as plain data. */
export interface Feature {
  screens?: { [A in Area]?: RouteGroup };
  /** Goes on where somebody had left for a page outside; answers whether the link is such a way back. */
  openLink?: (link: string) => Promise<boolean>;
}

let features: Feature[] = [];
let routes = new Routes([]);

/** The top of the house hands in the features, before the first root opens. */
export const provideFeatures = (provided: Record<string, Feature>) => {
  features = Object.values(provided);
  routes = new Routes(features.map(({ screens }) => screens ?? {}));
};
export const getRoutes = () => routes;
export const getLinkOpener = () => features.find(({ openLink }) => openLink)?.openLink;
