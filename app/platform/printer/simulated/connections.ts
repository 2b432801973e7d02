/** How the simulated device gets on with printers that come by radio or cable. */
export interface Connections {
  radio: 'on' | 'slow' | 'off' | 'no-scan';
  permission: 'granted' | 'granted-when-asked' | 'refused';
  pairing: 'accepted' | 'refused';
  cable: 'plugged-in' | 'refused' | 'unplugged';
}

const KEY = 'tandrel.connections';
const USUAL: Connections = {
  radio: 'on',
  permission: 'granted-when-asked',
  pairing: 'accepted',
  cable: 'plugged-in',
};

/**
 * Stored values lie over the usual ones, so {"radio":"off"} still yields all four fields. Text
 * that cannot be parsed counts as nothing stored.
 */
export const readConnections = (): Connections => {
  try {
    return { ...USUAL, ...JSON.parse(localStorage.getItem(KEY) ?? '{}') };
  } catch {
    return USUAL;
  }
};

/**
 * Merges first, since the key holds all fields together and a bare change would drop the rest.
 */
export const writeConnections = (changes: Partial<Connections>) =>
  localStorage.setItem(KEY, JSON.stringify({ ...readConnections(), ...changes }));
