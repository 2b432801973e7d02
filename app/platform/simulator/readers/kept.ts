/** Which card readers are beside the simulated device. */
export interface NearReaders {
  azul: 'plugged-in' | 'unplugged';
  magtek: 'near' | 'by-cable' | 'two' | 'away';
}

const KEY = 'tandrel.readers';
/**
 * Fills in for whatever the kept entry leaves out.
 */
const USUAL: NearReaders = { azul: 'unplugged', magtek: 'near' };

export const readNearReaders = (): NearReaders => {
  try {
    // Kept fields win: with only `azul` kept as "plugged-in", `magtek` is still "near".
    return { ...USUAL, ...JSON.parse(localStorage.getItem(KEY) ?? '{}') };
  } catch {
    // Text that does not parse counts as nothing kept.
    return USUAL;
  }
};

export const writeNearReaders = (changes: Partial<NearReaders>) =>
  localStorage.setItem(KEY, JSON.stringify({ ...readNearReaders(), ...changes }));
