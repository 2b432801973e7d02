/*
 * Turns one order of a status board into the title, subtitle and icon for showing it, without
 * keeping any state.
 */
import type { BoardOrder } from '@/api/workstations';
import { formatOrderDisplayLabel } from '@/foundation/format/names';
import { textsOf } from '@/foundation/texts/Localization';
import { workstationDevices } from '@/foundation/texts/workstations/workstationDevices';
import { WorkstationOrderStatus } from '@/models/workstations/Workstation';

const texts = textsOf(workstationDevices);

/** An order on a status board, as the back office reads it. */
export function describeProgress({ orderId, sequence, orderStatus, customerName, displayed }: BoardOrder) {
  // Every status but COMPLETED reads as preparing.
  const isReady = orderStatus === WorkstationOrderStatus.COMPLETED;
  const state = isReady ? texts.workstation_status_ready : texts.workstation_status_preparing;
  const label = formatOrderDisplayLabel({ sequence, id: orderId });
  // Filtering drops a missing customer name, so the separator stands only between two parts: label
  // and name, or the label alone.
  return {
    title: [label, customerName].filter(Boolean).join(' · '),
    subtitle: displayed ? `${state} · ${texts.workstation_status_shown}` : state,
    icon: isReady ? 'check-circle' : 'timer-sand',
    state,
  };
}
