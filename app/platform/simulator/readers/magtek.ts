/*
 * Plays a MagTek reader that speaks in JSON text. A caller lists the devices, connects to one by
 * its address and starts a sale; the card follows later as an `arqc` event to those who subscribed
 * through `onEvent`. The connection, the pending timer and the listeners belong to the module, so
 * all callers share one reader.
 */
import type { MagtekModule } from '@/platform/cardReader/contract';
import { device } from '@/platform/device';
import { takeScript } from '@/platform/terminal/simulated/keptScript';
import { readNearReaders } from './kept';

/** The number on the back of the café's own reader. */
const OWN = { name: 'DynaFlex-B50A1C7', address: '02:00:5E:00:53:21', deviceType: 'DynaFlex' };
const OTHER = { name: 'DynaFlex-B50A9F0', address: '02:00:5E:00:53:22', deviceType: 'DynaFlex' };

const CARD_MS = 1_200;

/**
 * Looks the choice up at each call, so a change in the panel shows in the next listing. For "near"
 * the other reader comes first, so a caller that takes the first entry does not get `OWN`.
 */
const near = () => {
  const by = (connectionType: string, readers: object[]) => readers.map(reader => ({ ...reader, connectionType }));
  switch (readNearReaders().magtek) {
    case 'near':
      return by('bluetooth_le', [OTHER, OWN]);
    case 'by-cable':
      return by('usb', [OWN]);
    case 'two':
      return by('usb', [OWN, OTHER]);
    default:
      return [];
  }
};

/**
 * The address of the connected reader; null means none, and then a sale does not start.
 */
let connected: string | null = null;
let reading: ReturnType<typeof setTimeout> | undefined;
const listeners = new Set<(event: { payload?: string }) => void>();
const report = (eventType: string, data: object) => {
  for (const hear of listeners) hear({ payload: JSON.stringify({ eventType, data }) });
};

const module: MagtekModule = {
  getDevices: async () => JSON.stringify({ devices: near() }),
  async connect(text) {
    connected = JSON.parse(text).address;
    return JSON.stringify({ started: true });
  },
  disconnect: async () => {
    connected = null;
  },
  getConnectionState: async () =>
    JSON.stringify({ hasDevice: !!connected, state: connected ? 'Connected' : 'Disconnected' }),
  // Answers as soon as the reading has started, not when the card has been read. Without a
  // connection it returns before the script is taken, so the chosen answer is left for a later
  // sale.
  async sale() {
    if (!connected) return JSON.stringify({ started: false, reason: 'There is no reader' });
    // Taken before the wait, so a choice made while the card is being read does not alter this
    // sale. Each letter becomes two hex digits below: the answer "00" and the space after it give
    // 303020.
    const { answer, charges } = takeScript();
    // It tells the stand-in of the bank what this card is to come to, and is another one each time.
    const tlvHex = `5349${[answer, String(charges), crypto.randomUUID()]
      .join(' ')
      .replace(/./g, letter => letter.charCodeAt(0).toString(16).padStart(2, '0'))}`;
    reading = setTimeout(() => report('arqc', { tlvHex }), CARD_MS);
    return JSON.stringify({ started: true });
  },
  // Stopping the timer keeps an `arqc` from following the failure. With no reading pending that
  // does nothing, yet `failed` is reported all the same.
  async cancelTransaction() {
    clearTimeout(reading);
    report('failed', { reason: 'cancelled' });
  },
  startCardEmulation: async () => JSON.stringify({ success: true }),
  onEvent(run) {
    listeners.add(run);
    return { remove: () => void listeners.delete(run) };
  },
};

/** Phones and tablets reach such readers; a browser by itself does not. */
export const magtekModule = () => (device.profile().platform === 'web' ? null : module);
