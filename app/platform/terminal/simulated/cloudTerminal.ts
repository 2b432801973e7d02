import { device } from '@/platform/device';
import type { Key, TerminalReply, TerminalScript, TerminalState } from './script';

/** A simulated terminal lives in the local cloud, so that no reload can undo a charge. */
async function askTerminal(serial: string, action: string, body?: object) {
  const response = await fetch(
    `${window.location.origin}/simulator/terminals/${encodeURIComponent(serial)}/${action}`,
    {
      method: body ? 'POST' : 'GET',
      headers: { 'content-type': 'application/json', 'x-tandrel-simulator': '1' },
      body: body && JSON.stringify(body),
    },
  );
  if (!response.ok) throw new Error('The simulated terminal cannot be reached');
  return response.json();
}

/** The one inside this device. */
const ask = (action: string, body?: object) => askTerminal(device.profile().serialNumber ?? '', action, body);

export const cloudTerminal = {
  state: (): Promise<TerminalState> => ask('state'),
  press: (key: Key): Promise<TerminalState> => ask('press', { key }),
  clear: (): Promise<TerminalState> => ask('clear', {}),
  perform: (operation: string, request: object, script: TerminalScript): Promise<TerminalReply> =>
    ask(operation, { request, script }),
};

/** One beside it, by its own serial number. */
export const performAt = (
  serial: string,
  operation: string,
  request: object,
  script: TerminalScript,
): Promise<TerminalReply> => askTerminal(serial, operation, { request, script });
