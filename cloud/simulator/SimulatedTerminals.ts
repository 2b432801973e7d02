/*
 * Keeps one terminal per serial number, made when first asked for and reused afterwards, so that
 * an operation still waiting for its card is found again; they all write to one ledger.
 */
import type { Store } from '../store';
import { SimulatedTerminal } from './SimulatedTerminal';
import { TerminalLedger } from './terminalLedger';

/** All simulated terminals, by the serial number on their sticker. */
export class SimulatedTerminals {
  readonly ledger: TerminalLedger;
  private readonly known = new Map<string, SimulatedTerminal>();

  constructor(store: Store) {
    this.ledger = new TerminalLedger(store);
  }

  at(serial: string): SimulatedTerminal {
    let terminal = this.known.get(serial);
    if (!terminal) this.known.set(serial, (terminal = new SimulatedTerminal(serial, this.ledger)));
    return terminal;
  }
}
