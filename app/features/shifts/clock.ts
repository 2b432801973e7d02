import { textsOf } from '@/foundation/texts/Localization';
import { shift } from '@/foundation/texts/shifts/shift';
import { shiftRecords } from '@/foundation/texts/shifts/shiftRecords';
import type { ShiftEntry } from '@/models/team/Shift';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import type { Action } from '@/ui/archetypes/ActionSheet';
import type { DialogOptions } from '@/ui/dialogs/DialogComponent';
import { ShiftManager } from './ShiftManager';
import { spellHours } from './weekHours';

const texts = textsOf(shift, shiftRecords);

/** What the screen has on which somebody clocks in or out. */
export interface Clocker {
  navigation: Navigation;
  /** Shows what fails: hours that were not written down are not paid. */
  act(tag: string, run: () => Promise<unknown>): Promise<void>;
}

/** The same where it asks first. */
export interface Asker extends Clocker {
  ask(question: DialogOptions): void;
}

/** The same where she may have to say which hours she begins. */
export interface ClockingFrom extends Asker {
  choose(title: string, choices: Action[]): void;
}

/** Clocks in or out, for those hours of a shift that has several. */
export function handleShiftClock({ navigation, act }: Clocker, entry?: ShiftEntry) {
  const shifts = ShiftManager.getInstance();
  if (shifts.requireCashReconciliation())
    return navigate(navigation, Screens.CASH_RECONCILIATION_DETAIL, { shiftCashReconciliation: true });
  return act('shifts/handleShiftClock', () => shifts.processShiftRecord(entry));
}

/** Asks first: the button stands where people also press by mistake. */
export function confirmClock(from: Asker, entry?: ShiftEntry) {
  const isOpen = ShiftManager.getInstance().getShiftRecord()?.isOpen() === true;
  from.ask({
    title: isOpen ? texts.shift_ask_close : texts.shift_ask_open,
    buttonPositiveTitle: isOpen ? texts.shift_close : texts.shift_start,
    buttonNegativeTitle: texts.word_cancel,
    buttonPositiveOnPress: () => handleShiftClock(from, entry),
  });
}

/** The same, once she has said which of several hours she begins. */
export function askToClock(context: ClockingFrom) {
  const shifts = ShiftManager.getInstance();
  const isOpen = shifts.getShiftRecord()?.isOpen() === true;
  const hours = isOpen ? [] : shifts.getClockPickEntries();
  if (hours.length > 1) {
    const choices = hours.map(entry => ({
      title: spellHours(entry),
      onPress: () => handleShiftClock(context, entry),
    }));
    context.choose(texts.shift_start, choices);
    return;
  }
  confirmClock(context, hours[0]);
}
