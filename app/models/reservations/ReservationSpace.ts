import { toFiniteNumber } from '../amounts';
import { Model } from '../Model';
import { WeeklyHours } from '../schedules/WeeklyHours';

const readFlag = (value: unknown, byDefault: boolean) =>
  value === null ? byDefault : value === true || value === 1 || value === '1';

/** The first line of a description may say what kind of space it is; only the rest is for people. */
export const reservationSpaceDescription = (description: string | null | undefined) => {
  const [first, ...rest] = (description ?? '').split(/\r?\n/);
  const isMarker = /^\s*type:\s*(table|space|other)\s*$/i.test(first);
  return (isMarker ? rest.join('\n') : (description ?? '')).trim();
};

/** When a space is open, for those that do not follow the business. */
export class ReservationSpaceSchedule extends WeeklyHours {}

/** A table, a room or a court that guests can reserve. */
export class ReservationSpace extends Model {
  static override nested = { schedule: () => ReservationSpaceSchedule };
  static override dates = ['createdAt', 'updatedAt'];
  id: number | null = null;
  businessId: number | null = null;
  name: string | null = null;
  description: string | null = null;
  /** The drawn table that it stands for. */
  restaurantTableId: number | null = null; // assumed
  /** How many guests find a place. */
  capacity: number | null = null;
  sortOrder: number | null = null;
  /** Takes new reservations. */
  enabled = true;
  /** What a new reservation proposes first. */
  isDefault = false;
  scheduleId: number | null = null;
  schedule: ReservationSpaceSchedule | null = null;
  defaultDurationMinutes: number | null = null;
  /** The minutes between two starts on offer. */
  slotIntervalMinutes: number | null = null;
  minPartySize: number | null = null;
  maxPartySize: number | null = null;
  /** How long before its start a reservation must be made, and how far ahead it may be. */
  minAdvanceMinutes: number | null = null;
  maxAdvanceDays: number | null = null;
  depositRequired = false;
  /** For the whole reservation; for each guest, when there is a percentage of it to pay. */
  depositAmount: number | null = null;
  depositPercent: number | null = null;
  holdMinutes: number | null = null;
  /** How long after its start a party counts as late only. */
  noShowGraceMinutes: number | null = null;
  /** How long before its start a reservation can still be cancelled. */
  cancelCutoffMinutes: number | null = null;
  requireStaffConfirm = false;
  createdAt: Date | null = null;
  updatedAt: Date | null = null;

  protected override normalize() {
    this.enabled = readFlag(this.enabled, true);
    for (const flag of ['isDefault', 'depositRequired', 'requireStaffConfirm'] as const)
      this[flag] = readFlag(this[flag], false);
    for (const number of [
      'capacity',
      'defaultDurationMinutes',
      'slotIntervalMinutes',
      'minPartySize',
      'maxPartySize',
      'minAdvanceMinutes',
      'maxAdvanceDays',
      'depositAmount',
      'depositPercent',
      'cancelCutoffMinutes',
    ] as const)
      this[number] = toFiniteNumber(this[number]);
  }

  displayDescription() {
    return reservationSpaceDescription(this.description);
  }
}

type PartyRules = Partial<Pick<ReservationSpace, 'minPartySize' | 'maxPartySize' | 'capacity'>>;

/** The fewest and the most guests that one party there can have. */
export const partyBounds = ({ minPartySize, maxPartySize, capacity }: PartyRules): [least: number, most: number] => [
  minPartySize ?? 1,
  Math.min(maxPartySize ?? Number.POSITIVE_INFINITY, capacity ?? Number.POSITIVE_INFINITY),
];

/** What a party pays in advance, in whole units of the currency. */
export const reservationDepositDue = (space: ReservationSpace | null | undefined, partySize: number) => {
  const { depositRequired, depositAmount, depositPercent } = space ?? {};
  if (depositRequired !== true || depositAmount == null) return 0;
  const due = depositPercent == null ? depositAmount : (partySize * depositAmount * depositPercent) / 100;
  // Fifteen digits are what a double carries faithfully, so that a half is seen as one.
  return Math.max(Math.round(Number(due.toPrecision(15))), 0);
};
