import { Refusal } from '../http';
import type { CloudPart } from '../server';
import type { Store } from '../store';
import { SimulatedTerminal } from './SimulatedTerminal';
import { TerminalLedger } from './terminalLedger';

/** Devices that stand outside the page, as real ones would: what they have done survives the page's end. */
export function simulatorPart(store: Store): CloudPart {
  const ledger = new TerminalLedger(store);
  const terminals = new Map<string, SimulatedTerminal>();
  const terminalOf = (serial: string) => {
    let terminal = terminals.get(serial);
    if (!terminal) terminals.set(serial, (terminal = new SimulatedTerminal(serial, ledger)));
    return terminal;
  };

  return {
    prefix: '/simulator/',
    async answer({ path, method, headers, json }) {
      const [, , kind, serial, action] = path.split('/').map(decodeURIComponent);
      // Only builds with simulated devices send it.
      if (kind !== 'terminals' || !serial || headers['x-tandrel-simulator'] !== '1')
        throw new Refusal(404, 'request/unknown', 'There is nothing at this address');
      const terminal = terminalOf(serial);
      if (method === 'GET') return { body: terminal.state() };
      const { key, request, script } = json();
      if (action === 'press') terminal.press(key);
      else if (action === 'clear') ledger.clear(serial);
      else return { body: await terminal.perform(action, request ?? {}, script) };
      return { body: terminal.state() };
    },
  };
}
