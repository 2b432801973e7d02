/*
 * Keeps the merchants of the current owner in the shared session state and finds among their
 * terminals the one that belongs to this device. Loading the merchants stores the list first and
 * then matches it, against the serial number or the installation id, so a match is only as fresh
 * as the last load. The matched terminal goes into the state, its id into the preferences, and the
 * customer display is told. Failures while loading are reported here and do not reach the caller.
 */
import { runWithIncreasingRetry, within } from '@/foundation/attempts';
import { error } from '@/foundation/logs/errors';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import type { ProcessorMerchant } from '@/models/payments/ProcessorMerchant';
import { BatchMode, type ProcessorTerminal, REMOTE_TERMINAL_TYPES } from '@/models/payments/ProcessorTerminal';
import { device } from '@/platform/device';
import {
  isBrisoltS1F2Device,
  isGodaddyDevice,
  isPemberloS1F2Device,
  isPemberloX800Device,
  isSunmiDevice,
} from './build';
import { customerDisplayLink } from './customerDisplayLink';
import { DeviceManager } from './DeviceManager';
import { getOwner } from './entity';
import { getCustomerDisplayBinded } from './roles';
import { server } from './server';
import { sameSession, state } from './state';
import { attempt } from './steps';
import { write } from './stored';

export const getMerchants = () => state.merchants;
export const setMerchants = (merchants: ProcessorMerchant[]) => {
  state.merchants = merchants;
};
export const getTerminals = (): ProcessorTerminal[] =>
  state.merchants.flatMap(merchant => merchant.processorTerminals ?? []);
export const getTerminal = () => state.terminal;
export const hasTerminalsRemote = () => getTerminals().some(terminal => REMOTE_TERMINAL_TYPES.includes(terminal.type));

const SERIAL_MS = 3_000;

const isS1F2 = () => isPemberloS1F2Device() || isBrisoltS1F2Device();

/**
 * The number read by loadSerialNumber wins; while that is null, the device profile answers.
 */
export const getSerialNumber = () => state.serialNumber ?? device.profile().serialNumber;

/** The service of a maker that does not answer holds up nobody. */
export async function loadSerialNumber() {
  const read = () => DeviceManager.getInstance().getSerialNumber(isSunmiDevice(), isS1F2(), isGodaddyDevice());
  state.serialNumber = await within('ApplicationManager/loadSerialNumber', SERIAL_MS, read);
}

export const getProcessorMerchantMid = (terminal: ProcessorTerminal) =>
  state.merchants.find(merchant => merchant.processorTerminals?.some(({ id }) => id === terminal.id))?.mid ?? null;

/** Whoever asks last decides: an answer for an earlier person or business is dropped. */
let latest = 0;

export async function loadMerchants() {
  const isCurrent = sameSession();
  const request = ++latest;
  try {
    const owner = getOwner();
    const retrieve = async () => {
      const client = await server();
      // As with the person: who asks again asks because something has changed.
      const asked = state.merchants.length ? client.anew() : client;
      return asked.retrieveMerchants(owner?.userId, owner?.businessId);
    };
    // Without an owner nothing is asked, and the empty list also clears the bound terminal below.
    // The owner is read once, so a retry asks for the same one.
    const merchants = owner ? await runWithIncreasingRetry('ApplicationManager/loadMerchants', retrieve) : [];
    // With two calls under way, latest is 2, so the answer to request 1 is dropped even if it
    // arrives last.
    if (!isCurrent() || request !== latest) return;
    state.merchants = merchants;
    // Has to follow the assignment, because the matching reads state.merchants.
    await loadBindedTerminal();
  } catch (failure) {
    error('ApplicationManager/loadMerchants', failure);
  }
}

export async function loadBindedTerminal() {
  try {
    const terminal = await getBindedTerminal();
    // When nothing matches, the id stored earlier stays.
    if (terminal) await write(ApplicationPreference.TERMINAL_DAFAULT_ID, String(terminal.id));
    // Not awaited, so a slow display delays nothing; attempt catches a rejection that the
    // surrounding try would miss.
    attempt('ApplicationManager/loadBindedTerminal', () =>
      customerDisplayLink()?.publishCustomerDisplayTerminalReferences(),
    );
  } catch (failure) {
    error('ApplicationManager/loadBindedTerminal', failure);
  }
}

/**
 * Two missing ids are not equal: null and null give false, while "AB1" and "ab1" match.
 */
const equalIds = (one: string | null, other: string | null) => !!one && one.toLowerCase() === other?.toLowerCase();

/** Devices with a terminal inside know it by its serial number, all others by the id of the installation. */
export async function getBindedTerminal(): Promise<ProcessorTerminal | null> {
  const isTerminal = isSunmiDevice() || isGodaddyDevice() || isPemberloX800Device() || isS1F2();
  if (isTerminal && !getSerialNumber()) await attempt('ApplicationManager/loadSerialNumber', loadSerialNumber);
  const serialNumber = getSerialNumber();
  const { uniqueId } = device.profile();
  // A device with a terminal inside whose serial number is still missing falls back to the
  // installation id.
  const isBound = (terminal: ProcessorTerminal) =>
    isTerminal && serialNumber ? equalIds(terminal.serialNumber, serialNumber) : equalIds(terminal.reference, uniqueId);
  // Each call matches afresh and overwrites the state, with null when no terminal fits.
  state.terminal = getTerminals().find(isBound) ?? null;
  return state.terminal;
}

export async function getBindedTerminalFromCustomerDisplay(): Promise<ProcessorTerminal | null> {
  const display = await getCustomerDisplayBinded();
  return (display && getTerminals().find(terminal => terminal.id === display.terminalId)) ?? null;
}

/** Whether there are batches to close on the terminal of this device. */
export async function isBindedTerminalBatchCapable() {
  // Matches again instead of reading state.terminal, so asking also updates it.
  const terminal = await getBindedTerminal();
  return !!terminal?.batchMode && terminal.batchMode !== BatchMode.NONE;
}
