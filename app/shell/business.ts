import type { ComponentType } from 'react';
import type { Navigation } from './navigation/navigate';
import { isOrvaneApp } from './session/build';
import { attempt } from './session/steps';

/** Works beside the screens for as long as the application runs. */
export interface Manager {
  initialize(): unknown;
  release(): unknown;
}

/** In the order in which they start. */
export const MANAGERS = [
  'scanner',
  'payment',
  'batch',
  'proxyDevice',
  'printer',
  'liteCheckout',
  'shift',
  'notification',
  'chats',
  'sync',
  'settings',
] as const;
type ManagerName = (typeof MANAGERS)[number];

/** What people need once they are signed in, whatever they open. */
export interface Business {
  managers: { [Name in Exclude<ManagerName, 'payment'>]?: Manager } & {
    payment?: Manager & {
      isPaymentGuardActive(): boolean;
      registerNavigationForRecovery(navigation: Navigation): void;
    };
  };
  /** What may lie above every screen. */
  overlays: readonly ComponentType[];
  /** Has at hand what a sale asks for, for a network that goes before it is opened. */
  fetchForSale?(): Promise<unknown>;
}

const NOTHING: Business = { managers: {}, overlays: [] };

let door = async () => NOTHING;
let business = NOTHING;
let opening: Promise<void> | null = null;
const watchers = new Set<() => void>();

/** The top of the house says where it is fetched from. */
export const provideBusiness = (provided: () => Promise<Business>) => {
  door = provided;
  business = NOTHING;
  opening = null;
};

/** Nothing before the door is open. */
export const getManagers = () => business.managers;
export const getOverlays = () => business.overlays;
/** Tells when there are others: the first screen may be drawn before the door is open. */
export const watchOverlays = (run: () => void) => {
  watchers.add(run);
  return () => void watchers.delete(run);
};
export const fetchForSale = () => business.fetchForSale?.();

async function open() {
  business = await door();
  if (isOrvaneApp()) {
    // The companion edition sells nothing: it runs without what takes payments and prints.
    const { shift, notification, chats, sync } = business.managers;
    business = { managers: { shift, notification, chats, sync }, overlays: [] };
  }
  for (const run of watchers) run();
  for (const name of MANAGERS) attempt(`${name}/initialize`, () => business.managers[name]?.initialize());
}

/** Starts the managers, once. Fails when their file cannot be fetched; the next call tries again. */
export const openBusiness = () =>
  (opening ??= open().catch(failure => {
    opening = null;
    throw failure;
  }));
