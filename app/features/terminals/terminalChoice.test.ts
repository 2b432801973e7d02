/*
 * Checks which terminals offer() proposes for a purpose, and whether it leaves a question open.
 * Each row changes a common situation and names the ids expected, in order, and the expected
 * isSettled.
 */
import { ProcessorTerminal } from '@/models/payments/ProcessorTerminal';
import { offer } from './terminalChoice';

const terminal = (id: number, type: string) => new ProcessorTerminal().deserialize({ id, type });
const here = terminal(1, 'sunmi-p3-mix');
const azul = terminal(2, 'azul-standalone');
const reader = terminal(3, 'magtek-dynaflex');
const phone = terminal(4, 'magtek-tap-to-pay');
const online = terminal(5, 'online');
/**
 * The expected ids follow this order, since offer() filters the list without sorting it.
 */
const all = [here, azul, reader, phone, online];

/**
 * The strictest purpose: only with both values can an offer be settled.
 */
const remote = { behavior: 'only-remote', isRequired: true } as const;

// The columns are the title, the purpose, the changes, the ids and isSettled. With default 1,
// which is not a remote type, no usual one is left after filtering, so 2 and 3 are both offered.
test.each([
  ['the usual one, without a question', remote, { defaultId: 3 }, [3], true],
  ['the only one there is, without a question', remote, { terminals: [here, azul] }, [2], true],
  ['both, when nobody has chosen', remote, {}, [2, 3], false],
  ['both beside a display that could do it', remote, { defaultId: 3, hasOthers: true }, [2, 3], false],
  ['a list, where cards need no terminal', { ...remote, isRequired: false }, { terminals: [azul] }, [2], false],
  ['all that fit, when the usual one does not', { ...remote, isRequired: false }, { defaultId: 1 }, [2, 3], false],
  ['those for online payments', { behavior: 'only-online' } as const, { defaultId: 1 }, [5], false],
  ['its own one to a device that has one', { behavior: 'default-terminal' } as const, { boundId: 1 }, [1], false],
  [
    'all but the phone itself to others',
    { behavior: 'default-terminal' } as const,
    { defaultId: 2 },
    [1, 2, 3, 5],
    false,
  ],
])('offers %s', (_, purpose, changes, ids, isSettled) => {
  // Later spreads win, so a row states only what differs from this neutral situation.
  const situation = { terminals: all, boundId: null, defaultId: null, isRequired: false, hasOthers: false };
  const offered = offer({ ...situation, ...purpose, ...changes });
  expect([offered.terminals.map(({ id }) => id), offered.isSettled]).toEqual([ids, isSettled]);
});
