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

/** A chosen answer is for one operation, or the next customer would meet it too. */
export const takeScript = () => {
  const script = readScript();
  writeScript({ answer: HONEST.answer, charges: HONEST.charges });
  return script;
};
