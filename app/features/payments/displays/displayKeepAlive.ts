/*
 * Asks the device's native module to keep a customer display running, and tells whether a request
 * sent to such a display is over. The calls to the module share one path that finds it, hands it a
 * callback and logs the answer under the name of the step. Starting also configures first, with
 * the same notification texts.
 */
import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { customer } from '@/foundation/texts/customers/customer';
import { textsOf } from '@/foundation/texts/Localization';
import { TerminalTransactionStatus } from '@/models/payments/TransactionTender';
import { terminalHardware } from '@/platform/terminal';
import type { DeviceModule, Done } from '@/platform/terminal/contract';

const texts = textsOf(customer);

const notification = () =>
  JSON.stringify({
    notificationTitle: texts.customer_display_keepalive_notification_title,
    notificationText: texts.customer_display_keepalive_notification_text,
    notificationTicker: texts.customer_display_keepalive_notification_ticker,
    notificationChannel: texts.customer_display_keepalive_notification_channel,
  });

/**
 * Without a module nothing happens. Whatever the module throws during the call is logged and goes
 * no further, so callers need no handling of their own.
 */
const tell = (step: string, call: (module: DeviceModule, done: Done<unknown>) => void) => {
  const tag = `CustomerDisplayKeepAlive/${step}`;
  try {
    const module = terminalHardware.deviceModule();
    if (module) call(module, answer => opsLog(LogAction.GENERAL, tag, answer));
  } catch (failure) {
    error(tag, failure);
  }
};

// A device that faces customers must go on running while it waits for orders. These never fail; only Android needs them.

export const configureCustomerDisplayKeepAlive = () =>
  tell('configure', (module, done) => module.configureCustomerDisplayKeepAlive?.(notification(), done));

export const startCustomerDisplayKeepAlive = () =>
  tell('start', (module, done) => {
    // Checked by hand, since an optional call would still let the configuring below run on a
    // module that cannot start.
    if (!module.startCustomerDisplayKeepAlive) return;
    // Its answer is not awaited; the start is requested right after it.
    configureCustomerDisplayKeepAlive();
    module.startCustomerDisplayKeepAlive(notification(), done);
  });

export const stopCustomerDisplayKeepAlive = () =>
  tell('stop', (module, done) => module.stopCustomerDisplayKeepAlive?.('{}', done));

/**
 * Any other status, null and undefined included, counts as still going on.
 */
const { COMPLETED, FAILED, CANCELED } = TerminalTransactionStatus;

/** Whether a request sent to a customer display has ended. */
export const isTerminalCustomerDisplayRemoteStatus = (status: string | null | undefined) =>
  status === COMPLETED || status === FAILED || status === CANCELED;
