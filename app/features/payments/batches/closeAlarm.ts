import { DeviceEventEmitter } from 'react-native';
import { error } from '@/foundation/logs/errors';
import { textsOf } from '@/foundation/texts/Localization';
import { payment } from '@/foundation/texts/payments/payment';
import { terminalHardware } from '@/platform/terminal';
import type { DeviceModule } from '@/platform/terminal/contract';

const texts = textsOf(payment);

// Wakes the device when its batch is to close, also while another application is in front. Only Android builds have it;
// elsewhere a batch closes while Tandrel is open.

const tell = <Answer>(step: string, call: (module: DeviceModule) => Answer): Answer | undefined => {
  try {
    const module = terminalHardware.deviceModule();
    return module ? call(module) : undefined;
  } catch (failure) {
    error(`closeAlarm/${step}`, failure);
    return undefined;
  }
};

/** At one moment only: a new one takes the place of the one before. */
export const scheduleBatchCloseDue = (at: Date) =>
  tell('schedule', module => module.scheduleBatchCloseDue?.(at.getTime()));
export const cancelBatchCloseDue = () => tell('cancel', module => module.cancelBatchCloseDue?.());

/** Whether it has gone off since the last question. */
export const consumeBatchCloseAlarmFired = () =>
  new Promise<boolean>(resolve => {
    const isAsked = tell('consume', module => {
      module.consumeBatchCloseAlarmFired?.(fired => resolve(fired === true));
      return !!module.consumeBatchCloseAlarmFired;
    });
    if (!isAsked) resolve(false);
  });

/** The device may sleep again. */
export const releaseBatchCloseWakeLock = () => tell('release', module => module.releaseBatchCloseWakeLock?.());

const notification = () =>
  JSON.stringify({
    notificationTitle: texts.payment_batch_notification_title,
    notificationText: texts.payment_batch_notification_text,
  });

/** Keeps the application running in the background, under a notification that says why. */
export const keepAlive = (isWanted: boolean) =>
  tell('keepAlive', module =>
    isWanted ? module.startProfessionalBatchKeepAlive?.(notification()) : module.stopProfessionalBatchKeepAlive?.(),
  );

export const onBatchCloseDue = (listener: () => void) => {
  const { remove } = DeviceEventEmitter.addListener('onAutomaticBatchCloseDue', listener);
  return remove;
};
