import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import type { CustomerDisplayRecord } from '@/models/devices/CustomerDisplay';
import type { Order } from '@/models/orders/Order';
import type { OrderPaymentBill } from '@/models/orders/OrderPaymentBill';
import { readJson } from './stored';

// What this device is to the business, and what is bound to it. An empty record stands for a role that has ended.

/** A display's record; without an `id` when the device is none, or none any more. */
type HeldCustomerDisplay = Partial<CustomerDisplayRecord> & { order?: Order; orderPaymentBill?: OrderPaymentBill };
type DeviceRecord = Record<string, any>;

async function readDisplay(id: ApplicationPreference): Promise<HeldCustomerDisplay | null> {
  const display = await readJson(id, 'ApplicationManager/readCustomerDisplay');
  // Few devices face customers; the others start without these records.
  if (display?.order) display.order = new (await import('@/models/orders/Order')).Order().deserialize(display.order);
  if (display?.orderPaymentBill) {
    const { OrderPaymentBill } = await import('@/models/orders/OrderPaymentBill');
    display.orderPaymentBill = new OrderPaymentBill().deserialize(display.orderPaymentBill);
  }
  return display;
}

/** This device's own record while it works as a customer display. */
export async function getCustomerDisplay() {
  const display = await readDisplay(ApplicationPreference.CUSTOMER_DISPLAY_DEVICE);
  if (!display) return null;
  opsLog(LogAction.HARDWARE, 'get_customer_display_from_cache', { customerDisplayId: display.id ?? null });
  return display;
}

/** The display that faces the customers of this till. */
export const getCustomerDisplayBinded = () => readDisplay(ApplicationPreference.CUSTOMER_DISPLAY_BINDED);

export async function getWorkstation(): Promise<DeviceRecord | null> {
  const workstation = await readJson(ApplicationPreference.WORKSTATION_DEVICE, 'ApplicationManager/getWorkstation');
  if (workstation) opsLog(LogAction.HARDWARE, 'get_workstation_from_cache', { workstationId: workstation.id ?? null });
  return workstation;
}

export const getPaymentDevice = (): Promise<DeviceRecord | null> =>
  readJson(ApplicationPreference.PAYMENT_DEVICE, 'ApplicationManager/getPaymentDevice');
export const getProxyDevice = (): Promise<DeviceRecord | null> =>
  readJson(ApplicationPreference.PROXY_DEVICE, 'ApplicationManager/getProxyDevice');
