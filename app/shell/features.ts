import { type Area, type Places, places } from './navigation/areas';
import { type RouteGroup, Routes } from './navigation/routes';

/** What a feature brings, as plain data. */
export interface Feature {
  screens?: { [A in Area]?: RouteGroup };
  /** Goes on where somebody had left for a page outside; answers whether the link is such a way back. */
  openLink?: (link: string) => Promise<boolean>;
}

let features: Feature[] = [];
let routes = new Routes([]);

/** The top of the house hands in the features, before the first root opens. An edition may have places of its own. */
export const provideFeatures = (provided: Record<string, Feature>, own?: Places) => {
  features = Object.values(provided);
  routes = new Routes(
    features.map(({ screens }) => screens ?? {}),
    { ...places, ...own },
  );
};
export const getRoutes = () => routes;
export const getLinkOpener = () => features.find(({ openLink }) => openLink)?.openLink;

/** Fetches what the companion edition has instead of tills; no other one reads it. */
let companion = async () => {};
export const provideCompanion = (open: () => Promise<void>) => {
  companion = open;
};
export const openCompanion = () => companion();
