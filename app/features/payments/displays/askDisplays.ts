import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { error } from '@/foundation/logs/errors';
import { hasReference } from '@/foundation/logs/ServerError';

/** Says at which of several displays it is being tried. */
export type Progress = (current: number, total: number) => void;

const MISSES: readonly string[] = [
  ErrorReferences.PAYMENT_DISPLAY_NOT_FOUND,
  ErrorReferences.GENERAL_REQUEST_UNATTENDED,
  ErrorReferences.GENERAL_RESOURCE_NOT_FOUND,
  ErrorReferences.GENERAL_RECORD_NOT_FOUND,
  ErrorReferences.TERMINAL_NOT_FOUND,
  ErrorReferences.PROCESSOR_TERMINAL_NOT_FOUND,
];
/** The display has not even begun. */
export const isMiss = (failure: unknown) => hasReference(failure, ...MISSES);

/** Asks customer displays for what their terminal does, one after the other until one has begun. Fails as the last. */
export async function askDisplays<Display extends { id: number | null }, Answer>(
  displays: readonly Display[],
  ask: (id: Display['id']) => Promise<Answer>,
  tell: Progress,
): Promise<Answer | undefined> {
  for (const [place, { id }] of displays.entries()) {
    if (displays.length > 1) tell(place + 1, displays.length);
    try {
      return await ask(id);
    } catch (failure) {
      if (!isMiss(failure) || place === displays.length - 1) throw failure;
      error('displays/askDisplays', failure);
    }
  }
}
