/*
 * Offers an Azul terminal as a CardCharger: it counts as ready when its reference leads to a
 * device, and a sale goes through PaymentManager, which is given the function that asks the
 * terminal.
 */
import { PaymentManager } from '@/features/payments/PaymentManager';
import type { ProcessorTerminal } from '@/models/payments/ProcessorTerminal';
import type { CardCharger } from '../charge/cardCharger';
import { AzulManager } from './AzulManager';

/** An Azul terminal on a cable. People stop it at its own key. */
export const reader = (terminal: ProcessorTerminal): CardCharger => {
  const azul = AzulManager.getInstance();
  const find = () => azul.resolveDeviceIdFromReference(terminal.reference);
  return {
    isHere: async () => (await find()) !== null,
    getReady: async () => (await find()) !== null,
    charge: (request, context) =>
      PaymentManager.getInstance().sale(request, { ...context, providerType: terminal.type }, async ({ amount }) => {
        // Looked up anew for each sale, as the number may change when the cable is plugged in
        // again.
        const deviceId = await find();
        // Without this stop, azul.sale would take null as leave to use the first device it finds.
        if (deviceId === null) throw new Error('The cable was pulled out');
        return azul.sale(amount, deviceId);
      }),
    isStoppedHere: () => false,
    stop: async () => {},
  };
};
