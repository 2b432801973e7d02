/*
 * Gives workstation task statuses and customer display modes their caption, colour and icon. Both
 * go through tables in which a value without a row gets the fallback look.
 */
import { customerDisplays } from '@/foundation/texts/customers/customerDisplays';
import { workstationTasks } from '@/foundation/texts/workstations/workstationTasks';
import { CustomerDisplayMode } from '@/models/devices/CustomerDisplay';
import { OrderWorkstationTaskStatus } from '@/models/workstations/OrderWorkstationTask';
import { captionsOf, type Value } from './displayAttributes';

const { attributes, texts } = captionsOf(customerDisplays, workstationTasks);

const taskStatusAttributes = attributes(
  () => ({
    [OrderWorkstationTaskStatus.PENDING]: ['workstation_task_status_pending', 'aux06', 'clock-outline'],
    [OrderWorkstationTaskStatus.PREPARING]: ['workstation_task_status_preparing', 'positive', 'chef-hat'],
    [OrderWorkstationTaskStatus.COMPLETED]: ['workstation_task_status_completed', 'positiveDark', 'check-circle'],
    [OrderWorkstationTaskStatus.CANCELED]: ['workstation_task_status_canceled', 'aux07', 'close-circle'],
  }),
  ['word_undefined', 'thirdText', 'help-circle'],
);
/** The key of the description ends in the value. */
export const getWorkstationTaskStatusAttributes = (status: Value) => {
  // A status without a description of its own gets the empty text; a null status merely builds a
  // key ending in "null_description".
  const description = texts.getString(`workstation_task_status_${status}_description`) ?? '';
  // The description must come after the spread, which already carries an empty one.
  return { ...taskStatusAttributes(status), description };
};

/**
 * Just the instant card mode has a row: null and other values read as normal.
 */
export const getCustomerDisplayModeAttributes = attributes(
  () => ({ [CustomerDisplayMode.INSTANT_CARD]: ['customer_display_mode_instant_card', 'aux06', null] }),
  ['customer_display_mode_normal', 'optionSelectedBackground', null],
);
export const getPrettyCustomerDisplayMode = (mode: Value) => getCustomerDisplayModeAttributes(mode).text;
