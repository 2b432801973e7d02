import type { ComponentType } from 'react';
import type { Area } from './navigation/areas';
import { type RouteGroup, Routes } from './navigation/routes';
import { isOrvaneApp } from './session/build';

/** Works beside the screens for as long as the application runs. */
export interface Manager {
  initialize(): unknown;
  release(): unknown;
}

/** In the order in which they start. */
export const MANAGERS = ['scanner', 'payment', 'proxyDevice', 'printer', 'shift', 'notification', 'sync'] as const;
type ManagerName = (typeof MANAGERS)[number];
type Managers = { [name in Exclude<ManagerName, 'payment'>]?: () => Manager } & {
  payment?: () => Manager & { isPaymentGuardActive(): boolean };
};

/** What a feature brings, as plain data. */
export interface Feature {
  screens?: { [A in Area]?: RouteGroup };
  managers?: Managers;
  /** What may lie above every screen. */
  overlays?: readonly (() => ComponentType)[];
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

/** The companion edition sells nothing: it runs without what takes payments and prints. */
export const getManagers = (): Managers => {
  const managers: Managers = Object.assign({}, ...features.map(feature => feature.managers));
  const { shift, notification, sync } = managers;
  return isOrvaneApp() ? { shift, notification, sync } : managers;
};
export const getOverlays = () =>
  isOrvaneApp() ? [] : features.flatMap(({ overlays }) => overlays ?? []).map(load => load());
