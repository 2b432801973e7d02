import type { PrinterMood, SimulatedPrinterState } from './paper';

async function ask(path: string, body?: object) {
  const response = await fetch(`${window.location.origin}/simulator/printers/${path}`, {
    method: body ? 'POST' : 'GET',
    headers: { 'content-type': 'application/json', 'x-tandrel-simulator': '1' },
    body: body && JSON.stringify(body),
  });
  if (!response.ok) throw new Error('The simulated printers cannot be reached');
  return response.json();
}

/** The café's printers. They stand in the local cloud, where the application reaches them as real ones: by TCP. */
export const cloudPrinters = {
  state: (): Promise<SimulatedPrinterState[]> => ask('all'),
  setMood: (name: string, mood: PrinterMood): Promise<SimulatedPrinterState[]> => ask(`${name}/mood`, { mood }),
  clear: (name: string): Promise<SimulatedPrinterState[]> => ask(`${name}/clear`, {}),
  /** What reaches a printer by another way than the network. */
  async print(name: string, data: string) {
    const { failure } = await ask(`${name}/print`, { data });
    if (failure) throw new Error(failure);
  },
};
