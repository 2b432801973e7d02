import type { ComponentType } from 'react';
import { type RouteGroups, Routes } from './routes';

/** Works beside the screens for as long as the application runs. */
export interface Manager {
  initialize(): unknown;
  release(): unknown;
}

/** In the order in which they start. */
export const MANAGERS = ['scanner', 'payment', 'proxyDevice', 'printer', 'shift', 'notification', 'sync'] as const;
type ManagerName = (typeof MANAGERS)[number];

export interface Features {
  screens: RouteGroups;
  managers: { [name in Exclude<ManagerName, 'payment'>]?: () => Manager } & {
    payment?: () => Manager & { isPaymentGuardActive(): boolean };
  };
  /** What may lie above every screen. */
  overlays?: readonly (() => ComponentType)[];
}

let managers: Features['managers'] = {};
let routes = new Routes({});
let overlays: NonNullable<Features['overlays']> = [];

/** The top of the house hands in what the features bring, before the first root opens. */
export const provideFeatures = (features: Features) => {
  managers = features.managers;
  routes = new Routes(features.screens);
  overlays = features.overlays ?? [];
};
export const getManagers = () => managers;
export const getRoutes = () => routes;
export const getOverlays = () => overlays.map(load => load());
