import { device } from '@/platform/device';
import type { Key, TerminalReply, TerminalScript, TerminalState } from './script';

/** The simulated terminal of this device; it lives in the local cloud, so that no reload can undo a charge. */
async function ask(action: string, body?: object) {
  const serial = encodeURIComponent(device.profile().serialNumber ?? '');
  const response = await fetch(`${window.location.origin}/simulator/terminals/${serial}/${action}`, {
    method: body ? 'POST' : 'GET',
    headers: { 'content-type': 'application/json', 'x-tandrel-simulator': '1' },
    body: body && JSON.stringify(body),
  });
  if (!response.ok) throw new Error('The simulated terminal cannot be reached');
  return response.json();
}

export const cloudTerminal = {
  state: (): Promise<TerminalState> => ask('state'),
  press: (key: Key): Promise<TerminalState> => ask('press', { key }),
  clear: (): Promise<TerminalState> => ask('clear', {}),
  perform: (operation: string, request: object, script: TerminalScript): Promise<TerminalReply> =>
    ask(operation, { request, script }),
};
