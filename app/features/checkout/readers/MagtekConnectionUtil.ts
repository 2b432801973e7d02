/*
 * Answers from a fixed table how a kind of reader can be connected and which ways of reading a
 * card it offers, and remembers for each terminal the connection that worked last. The memory is
 * one JSON object under a single preference, keyed by terminal id, so keeping one choice means
 * reading them all and writing them back merged.
 */
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { TerminalType } from '@/models/payments/ProcessorTerminal';

export type ConnectionType = 'usb' | 'bluetooth';

interface EntryModes {
  /** The stripe. */
  msr: boolean;
  /** The chip. */
  contact: boolean;
  contactless: boolean;
}

const { MAGTEK_DYNAFLEX, MAGTEK_DYNAPROX } = TerminalType;
const ways: Partial<Record<TerminalType, { connections: ConnectionType[]; modes: EntryModes }>> = {
  [MAGTEK_DYNAFLEX]: {
    connections: ['usb', 'bluetooth'],
    modes: { msr: true, contact: true, contactless: true },
  },
  // It has no slot.
  [MAGTEK_DYNAPROX]: {
    connections: ['usb', 'bluetooth'],
    modes: { msr: false, contact: false, contactless: true },
  },
};

const preferences = () => DatabaseManager.getInstance();
const { MAGTEK_CONNECTIONS } = ApplicationPreference;

/**
 * A preference that was never set and one that cannot be parsed both count as no choice made.
 */
const readChosen = async (): Promise<Record<string, ConnectionType>> => {
  try {
    return JSON.parse((await preferences().getPreference(MAGTEK_CONNECTIONS)) ?? '{}');
  } catch {
    return {};
  }
};

/** How each kind of reader reaches a device, and what it reads. */
export const MagtekConnectionUtil = {
  // A kind that is not in the table has no connection to offer, while getPaymentMethods grants it
  // every way of reading.
  getConnectionTypes: (type: TerminalType | null) => (type && ways[type]?.connections) || [],
  getPaymentMethods: (type: TerminalType | null): EntryModes =>
    (type && ways[type]?.modes) || { msr: true, contact: true, contactless: true },
  /** The one that has worked last. */
  getPreferredConnectionType: async (terminalId: number | null) => (await readChosen())[String(terminalId)] ?? null,
  // A later choice for the same terminal replaces the earlier one; those of other terminals are
  // carried over.
  keepPreferredConnectionType: async (terminalId: number | null, type: ConnectionType) =>
    preferences().setPreference(
      MAGTEK_CONNECTIONS,
      JSON.stringify({ ...(await readChosen()), [String(terminalId)]: type }),
    ),
};
