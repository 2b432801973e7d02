import { HONEST, type TerminalScript } from './script';

const KEY = 'tandrel.terminal';

export const readScript = (): TerminalScript => {
  try {
    return { ...HONEST, ...JSON.parse(localStorage.getItem(KEY) ?? '{}') };
  } catch {
    return HONEST;
  }
};

export const writeScript = (changes: Partial<TerminalScript>) =>
  localStorage.setItem(KEY, JSON.stringify({ ...readScript(), ...changes }));
