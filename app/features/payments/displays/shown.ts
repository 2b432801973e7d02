import { type CustomerDisplayRecord, CustomerDisplayState, DISPLAY_SHOWN } from '@/models/devices/CustomerDisplay';

/** Fields with these names; null is said, too. */
export type Shown = { [Name in (typeof DISPLAY_SHOWN)[number]]?: unknown };

/**
 * Two tills may share a display, and it shows what was touched last. Whoever has nothing to show leaves there what the
 * other one shows.
 */
export function hidesOther(there: object, { state, shownBy }: Shown) {
  const { order, shownBy: known } = there as Shown;
  return state === CustomerDisplayState.AVAILABLE && !!order && !!known && known !== shownBy;
}

const part = <Display extends object>(display: Display, isWanted: (name: string) => boolean) =>
  Object.fromEntries(Object.entries(display).filter(([name]) => isWanted(name)));
const isShown = (name: string) => (DISPLAY_SHOWN as readonly string[]).includes(name);

export const shownOn = (display: object): Shown => part(display, isShown);
export const settingsOf = (display: CustomerDisplayRecord) =>
  part(display, name => !isShown(name)) as CustomerDisplayRecord;

/** An order travels at every tap, and most of its fields are empty. */
const leaveOutEmpty = (_: string, value: unknown) =>
  value === null || (Array.isArray(value) && !value.length) ? undefined : value;
export const compact = <Value extends object>(value: Value | null | undefined): object | null =>
  value ? JSON.parse(JSON.stringify(value, leaveOutEmpty)) : null;
