import { readers } from '@/features/checkout/charge/cardCharger';
import { session } from '@/foundation/session';
import { type ProcessorTerminal, REMOTE_TERMINAL_TYPES, TerminalType } from '@/models/payments/ProcessorTerminal';

/** What a terminal is wanted for. Any other purpose takes all that can be chosen. */
export type TerminalBehavior = 'only-remote' | 'only-online' | 'default-terminal';

const fits: Record<TerminalBehavior | 'any', (terminal: ProcessorTerminal) => boolean> = {
  'only-remote': ({ type }) => REMOTE_TERMINAL_TYPES.includes(type),
  'only-online': ({ type }) => type === TerminalType.ONLINE,
  // The phone itself, which nobody chooses.
  'default-terminal': ({ type }) => type !== TerminalType.MAGTEK_TAP_TO_PAY,
  any: ({ type }) => type !== TerminalType.MAGTEK_TAP_TO_PAY,
};
export const filterFor = (behavior: TerminalBehavior | undefined, terminals: readonly ProcessorTerminal[]) =>
  terminals.filter(fits[behavior ?? 'any']);

interface Situation {
  behavior?: TerminalBehavior;
  terminals: readonly ProcessorTerminal[];
  /** Of this device. */
  boundId: number | null;
  defaultId: number | null;
  /** Cards may be taken at terminals only. */
  isRequired: boolean;
  /** Displays or payment devices could take the card, too. */
  hasOthers: boolean;
}

/** Who is offered. `isSettled`: there is no question left. */
export function offer(situation: Situation): { terminals: ProcessorTerminal[]; isSettled: boolean } {
  const { behavior, boundId, defaultId, isRequired, hasOthers } = situation;
  const terminals = filterFor(behavior, situation.terminals);
  if (behavior === 'only-online') return { terminals, isSettled: false };
  const isWanted = ({ id }: ProcessorTerminal) => id === (behavior === 'default-terminal' ? boundId : defaultId);
  const usual = terminals.filter(isWanted);
  if (behavior !== 'only-remote' || !isRequired)
    return { terminals: usual.length ? usual : terminals, isSettled: false };
  if (hasOthers) return { terminals, isSettled: false };
  const only = usual.length ? usual : terminals;
  return only.length === 1 ? { terminals: only, isSettled: true } : { terminals, isSettled: false };
}

/** What tells terminals of the same name apart. */
export const describeTerminal = ({ model, tid, serialNumber }: ProcessorTerminal) =>
  [model, serialNumber ?? tid].filter(Boolean).join(' · ');

/** Whether this device can take cards with it, though it is another one. */
export const isReader = ({ type }: ProcessorTerminal) => type !== null && type in readers;

export const isBoundHere = ({ id }: ProcessorTerminal) => id !== null && id === session().getTerminal()?.id;
