import type { ShiftEntry } from '@/models/team/Shift';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ShiftManager } from './ShiftManager';

/** Clocks in or out. Where the cash is counted first, the screen of the count goes on from there. */
export async function clockShift(navigation: Navigation, entry?: ShiftEntry) {
  const shifts = ShiftManager.getInstance();
  if (shifts.requireCashReconciliation())
    await navigate(navigation, Screens.CASH_RECONCILIATION_DETAIL, { shiftCashReconciliation: true });
  else await shifts.processShiftRecord(entry);
}
