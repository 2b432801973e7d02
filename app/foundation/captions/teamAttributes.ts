/*
 * Captions the members of a business and their shifts. Statuses and roles are looked up in tables
 * by their raw value. The result of a shift has no such value: getShiftRecordAttributes asks the
 * record a series of questions and describes the row for the first one that is answered with yes.
 */
import { business } from '@/foundation/texts/businesses/business';
import { shiftRecords } from '@/foundation/texts/shifts/shiftRecords';
import { BusinessUserRole, BusinessUserStatus } from '@/models/team/BusinessUser';
import { type ShiftRecord, ShiftRecordStatus } from '@/models/team/ShiftRecord';
import { home } from '../texts/home';
import { captionsOf, type Value } from './displayAttributes';

/**
 * describe turns a single row into attributes, for results that are computed and not looked up.
 */
const { attributes, describe } = captionsOf(business, home, shiftRecords);

// Members -------------------------------------------------------------------------------------------------------------

export const getBusinessUserStatusAttributes = attributes(() => ({
  [BusinessUserStatus.ACTIVE]: ['business_user_status_active', 'positive', null],
  [BusinessUserStatus.INACTIVE]: ['business_user_status_inactive', 'destructiveDark', null],
  [BusinessUserStatus.INVITED]: ['business_user_status_invited', 'fourthAccent', null],
  [BusinessUserStatus.REQUESTED]: ['business_user_status_requested', 'aux06', null],
  [BusinessUserStatus.DECLINED]: ['business_user_status_declined', 'destructive', null],
}));

/**
 * Roles are shown as words only, so getPrettyRole takes the text and the other two columns stay
 * null.
 */
const roleAttributes = attributes(() => ({
  [BusinessUserRole.ADMINISTRATOR]: ['home_role_administrator', null, null],
  [BusinessUserRole.MANAGER]: ['home_role_manager', null, null],
  [BusinessUserRole.PROFESSIONAL]: ['home_role_professional', null, null],
}));
export const getPrettyRole = (role: Value) => roleAttributes(role).text;

// Shifts --------------------------------------------------------------------------------------------------------------

export const getShiftRecordStatusAttributes = attributes(() => ({
  [ShiftRecordStatus.OPEN]: ['shift_status_open', 'positive', 'progress-wrench'],
  [ShiftRecordStatus.CLOSED]: ['shift_status_closed', 'positiveDark', 'check'],
  [ShiftRecordStatus.ABSENT]: ['shift_status_absent', 'aux07', 'close'],
  [ShiftRecordStatus.NONE]: ['shift_status_none', 'auxContent', 'timer-sand'],
}));

/** What became of a shift. */
export const getShiftRecordAttributes = (record: ShiftRecord) => {
  // Asked first, so an absent shift is captioned as absent whatever its clocked hours or schedule
  // would say.
  if (record.isAbsent()) return describe(['shift_result_absent', 'aux07', 'close']);
  // Has to come before the question about duration: a shift worked from 10 to 12 without any
  // schedule is extraordinary, not short.
  if (record.isExtraordinary()) return describe(['shift_result_extraordinary', 'positive', 'check']);
  if (record.bellowExpectedDuration()) return describe(['shift_result_missing_time', 'aux05', 'timer-sand']);
  // Reached when none of the questions applies, such as two hours worked out of two planned.
  return describe(['shift_result_normal', 'positiveDark', 'check']);
};
