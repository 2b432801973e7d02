/*
 * Lets a page operate the simulated printers, car wash and payment terminals over HTTP. The second
 * part of the path picks the kind of device, and the parts after it name the device and the
 * action. The devices are handed in from outside and hold their own state, which most answers
 * return after the action.
 */
import { type Exchange, Refusal } from '../http';
import type { CloudPart } from '../server';
import type { SimulatedPrinter } from './SimulatedPrinter';
import type { SimulatedTerminals } from './SimulatedTerminals';
import type { SimulatedWash } from './washEquipment';

/** Devices that stand outside the page, as real ones would: what they have done survives the page's end. */
export function simulatorPart(
  terminals: SimulatedTerminals,
  printers: readonly SimulatedPrinter[],
  wash: SimulatedWash,
): CloudPart {
  const answerForPrinters = async (name: string, action: string, json: Exchange['json']) => {
    const printer = printers.find(one => one.name === name);
    if (printer && action === 'print') return { body: { failure: await printer.print(json().data) } };
    if (printer && action === 'mood') await printer.setMood(json().mood);
    if (printer && action === 'clear') printer.clear();
    // An unknown printer or action changes nothing and still gets the state of all printers.
    return { body: printers.map(one => one.state()) };
  };

  const answerForWash = async ({ mood, car }: Record<string, any>) => {
    if (mood) await wash.tunnel.setMood(mood);
    // Compared with undefined, so that null or an empty text is also assigned, while a request
    // that only sets the mood leaves the car alone.
    if (car !== undefined) wash.camera.car = car;
    return { body: wash.state() };
  };

  return {
    prefix: '/simulator/',
    isLocal: true,
    close: () => {
      for (const printer of printers) printer.close();
      wash.close();
    },
    async answer({ path, method, headers, json }) {
      // '/simulator/terminals/T1/press' gives 'terminals', 'T1' and 'press'. Decoding after the
      // split keeps an encoded slash inside a name.
      const [, , kind, serial, action] = path.split('/').map(decodeURIComponent);
      const isSimulated = headers['x-tandrel-simulator'] === '1'; // only builds with simulated devices send it
      if (kind === 'printers' && isSimulated) return answerForPrinters(serial, action, json);
      if (kind === 'wash' && isSimulated) return answerForWash(json());
      if (kind !== 'terminals' || !serial || !isSimulated)
        throw new Refusal(404, 'request/unknown', 'There is nothing at this address');
      const terminal = terminals.at(serial);
      if (method === 'GET') return { body: terminal.state() };
      const { key, request, script } = json();
      // Pressing and clearing answer with the terminal's state; other actions are performed and
      // answer with their own result.
      if (action === 'press') terminal.press(key);
      else if (action === 'clear') terminals.ledger.clear(serial);
      else return { body: await terminal.perform(action, request ?? {}, script) };
      return { body: terminal.state() };
    },
  };
}
