/*
 * Lists the jobs a device can be set to, as fixed words, with a type of the same name that admits
 * only these.
 */
import type { OneOf } from '../Model';

/** The job that a device does. */
export const ApplicationFocus = {
  NONE: 'none',
  LITE: 'lite',
  POS: 'pos',
  OPERATION: 'operation',
  PAYMENT: 'payment',
  CUSTOMER_DISPLAY: 'customer_display',
  WORKSTATION_KITCHEN: 'workstation_kitchen',
  WORKSTATION_STATUS: 'workstation_status',
  WORKSTATION_TUNNEL: 'workstation_tunnel',
  CUSTOMER_KIOSK: 'customer_kiosk',
} as const;
export type ApplicationFocus = OneOf<typeof ApplicationFocus>;
