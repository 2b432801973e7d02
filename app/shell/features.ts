import type { ComponentType } from 'react';
import type { Navigation } from './navigation/navigate';
import { type RouteGroups, Routes } from './navigation/routes';
import { isOrvaneApp } from './session/build';

/** Works beside the screens for as long as the application runs. */
export interface Manager {
  initialize(): unknown;
  release(): unknown;
}

/** In the order in which they start. */
export const MANAGERS = ['scanner', 'payment', 'proxyDevice', 'printer', 'shift', 'notification', 'sync'] as const;
type ManagerName = (typeof MANAGERS)[number];

interface Features {
  screens: RouteGroups;
  managers: { [name in Exclude<ManagerName, 'payment'>]?: () => Manager } & {
    payment?: () => Manager & { isPaymentGuardActive(): boolean };
  };
  /** What may lie above every screen. */
  overlays?: readonly (() => ComponentType)[];
  /** Opens what a link from outside leads to. */
  openLink?: (navigation: Navigation, url: string) => unknown;
}

let features: Features = { screens: {}, managers: {} };
let routes = new Routes({});

/** The top of the house hands in what the features bring, before the first root opens. */
export const provideFeatures = (provided: Features) => {
  features = provided;
  routes = new Routes(provided.screens);
};
export const getRoutes = () => routes;
export const getLinkOpener = () => features.openLink;

/** The companion edition sells nothing: it runs without what takes payments and prints. */
export const getManagers = (): Features['managers'] => {
  const { shift, notification, sync } = features.managers;
  return isOrvaneApp() ? { shift, notification, sync } : features.managers;
};
export const getOverlays = () => (isOrvaneApp() ? [] : (features.overlays ?? [])).map(load => load());
