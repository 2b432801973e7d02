/*
 * Checks which of four captions a shift record gets, from its status, its clocked hours and its
 * schedule.
 */
import { shiftRecords } from '@/foundation/texts/shifts/shiftRecords';
import { ShiftRecord } from '@/models/team/ShiftRecord';
import { textsOf } from '../texts/Localization';
import { getShiftRecordAttributes } from './teamAttributes';

const texts = textsOf(shiftRecords);
/**
 * Hours need two digits: 9 would give "T9:00", which is not a valid ISO time.
 */
const at = (hour: number) => `2026-05-12T${hour}:00:00Z`;
const hours = { clockInTime: at(10), clockOutTime: at(12) };

// With two hours worked, a plan of eight counts as missing time and a plan of two as normal.
test.each([
  [{ status: 'absent', clockInTime: at(10) }, 'shift_result_absent'],
  [hours, 'shift_result_extraordinary'],
  [{ ...hours, scheduledStartTime: at(10), scheduledEndTime: at(18) }, 'shift_result_missing_time'],
  [{ ...hours, scheduledStartTime: at(10), scheduledEndTime: at(12) }, 'shift_result_normal'],
] as const)('the shift %j is captioned %s', (json, key) => {
  expect(getShiftRecordAttributes(new ShiftRecord().deserialize(json)).text).toBe(texts[key]);
});
