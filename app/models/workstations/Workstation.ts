import type { Json, OneOf } from '../Model';

export const WorkstationType = {
  KITCHEN_DISPLAY: 'kitchen-display', // assumed
  STATUS_DISPLAY: 'status-display', // assumed
  TUNNEL_DISPLAY: 'tunnel-display', // assumed
  KIOSK_DISPLAY: 'kiosk-display', // assumed
  CASHIER_DISPLAY: 'cashier-display', // assumed
} as const;
export type WorkstationType = OneOf<typeof WorkstationType>;

/** Whether a device works as it now. */
export const WorkstationStatus = {
  ACTIVE: 'active', // assumed
  INACTIVE: 'inactive', // assumed
} as const;
export type WorkstationStatus = OneOf<typeof WorkstationStatus>;

/** How far an order is, as customers read it. */
export const WorkstationOrderStatus = {
  PREPARING: 'preparing', // assumed
  COMPLETED: 'completed', // assumed
} as const;
export type WorkstationOrderStatus = OneOf<typeof WorkstationOrderStatus>;

/** An order on the board that customers read. */
export interface OrderProgress {
  orderId: number;
  sequence: string | number | null;
  customerName: string | null;
  orderStatus: WorkstationOrderStatus;
  startedAt: Date | null;
  completedAt: Date | null;
}

/** How a self-service kiosk treats its customers. What its owner never touched is missing. */
export interface KioskSettings {
  showPhoneNumber?: boolean | null;
  showName?: boolean | null;
  showEmail?: boolean | null;
  allowLanguageSelection?: boolean | null;
  loyaltyPromptEnabled?: boolean | null;
  tipsEnabled?: boolean | null;
  /** Under whom everybody orders who does not say who she is. */
  customerId?: number | null;
  /** The steps that lead through an order, in the place of the catalog. */
  customFlowConfig?: Json | null;
  allowPayAtCounter?: boolean | null;
  paymentRequired?: boolean | null;
  forceCustomerDisplayPayment?: boolean | null;
  requireOrderCompletion?: boolean | null;
  /** The display that shows its customers what they pay. */
  customerDisplayId?: number | null;
  /** Items that it offers once more before the end. */
  additionalItems?: number[] | null;
}

/** Where the controller of a washing tunnel is, and how its outputs are counted. */
export interface TunnelSettings {
  host?: string | null;
  port?: number | null;
  address?: number | null;
  channels?: number | null;
}

/** Of an installation that has said nothing of its own. There is no address that fits every place. */
export const NEW_TUNNEL = { host: '', port: 502, address: 0, channels: 8 };

/** A device of the business with one job, as the server keeps it. Devices store it whole. */
export interface Workstation {
  id?: number | string | null;
  name?: string | null;
  type?: WorkstationType | null;
  status?: WorkstationStatus | null;
  /** The card terminal that stands beside it. */
  terminalId?: number | null;
  kiosk?: KioskSettings | null;
  tunnel?: TunnelSettings | null;
}
