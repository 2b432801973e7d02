/*
 * Keeps the id of one terminal in the device's preferences, as a string in which 0 stands for
 * none. Reading turns 0, a missing value and anything that is not a number into null.
 */
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import type { ProcessorTerminal } from '@/models/payments/ProcessorTerminal';

const { TERMINAL_DAFAULT_ID } = ApplicationPreference;

/** The terminal that this device was told to use; null for none. */
export const readDefaultTerminalId = async (): Promise<number | null> =>
  Number(await DatabaseManager.getInstance().getPreference(TERMINAL_DAFAULT_ID)) || null;
export const keepDefaultTerminal = (terminal: ProcessorTerminal | null) =>
  DatabaseManager.getInstance().setPreference(TERMINAL_DAFAULT_ID, String(terminal?.id ?? 0));
