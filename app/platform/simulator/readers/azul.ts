import { performAt } from '@/platform/terminal/simulated/cloudTerminal';
import { takeScript } from '@/platform/terminal/simulated/keptScript';
import type { HostDevice, SerialPort } from '@/platform/usb/contract';

/** Under which the simulator's ledger keeps what it has charged. */
const SERIAL = 'SIM-AZUL-1';

/** The cable's own chip is what the device sees. */
export const AZUL_CABLE: HostDevice = {
  deviceId: 1003,
  vendorId: 1027,
  productId: 24577,
  manufacturerName: 'FTDI',
  productName: 'FT232R USB UART',
  deviceName: '/dev/bus/usb/001/003',
  interfaces: [],
};

const FRAME_DIGITS = 36;
const AMOUNT_AT = 20;

const hex = (text: string) => Array.from(text, letter => letter.charCodeAt(0).toString(16).padStart(2, '0')).join('');
const field = (tag: string, value: string) => tag + (value.length / 2).toString(16).padStart(2, '0') + value;

/** As the terminal writes it, with the whole card number in it. A lost answer comes without its result. */
function encode(answer: Record<string, any> | null | undefined) {
  const { resultCode = '', approvedAmount = 0, approvalCode = '', transactionId = '' } = answer ?? {};
  const amount = Math.round(Number(approvedAmount) * 100);
  const value = [
    field('9f02', String(amount).padStart(12, '0')),
    field('5a', '4761730000000119'),
    ...(answer
      ? [field('8a', hex(resultCode)), field('89', hex(approvalCode)), field('dfff23', hex(transactionId))]
      : []),
  ].join('');
  const length = (value.length / 2).toString(16).padStart(2, '0');
  return `0602fc81${length}${value}0300`;
}

/** A terminal on the far end of a serial cable, with a card before it. */
export function openAzulPort(): SerialPort {
  const listeners = new Set<(chunk: string) => void>();
  let asked = '';
  return {
    async send(text) {
      asked += text;
      if (asked.length < FRAME_DIGITS) return;
      const amount = Number(asked.slice(AMOUNT_AT, AMOUNT_AT + 12)) / 100;
      asked = '';
      const script = takeScript();
      const reply = await performAt(SERIAL, 'sale', { amount, currency: 'USD' }, script);
      if (!('answer' in reply)) return;
      // Bytes come as the line has them, not as somebody has written them.
      for (const chunk of encode(reply.answer).match(/.{1,14}/g) ?? []) for (const hear of listeners) hear(chunk);
    },
    onReceived(run) {
      listeners.add(run);
      return { remove: () => void listeners.delete(run) };
    },
    close: async () => listeners.clear(),
  };
}
