/** Who has worked for a business until when: a till may still tell of what they have sold. */

import { BusinessUserStatus } from '@/models/team/BusinessUser';
import type { OwnerPath, Records, Row } from '../../rest/records';

const PAST = 'past-colleagues';
const { ACTIVE, INACTIVE } = BusinessUserStatus;

export const noteLeft = (records: Records, owner: OwnerPath, { id: businessUserId, userId, commission }: Row) =>
  records.insert(PAST, owner, { userId, businessUserId, commission, leftAt: new Date().toISOString() });

/** Whether somebody who has left was still there then. */
export const leftAfter = (records: Records, owner: OwnerPath, userId: number, at: string) =>
  records.list(PAST, owner, { userId }).some(({ leftAt }) => at <= leftAt);

export const workedHere = (records: Records, owner: OwnerPath, userId: number, at: string) =>
  records.list('business-users', owner, { userId }).some(({ status }) => [ACTIVE, INACTIVE].includes(status)) ||
  leftAfter(records, owner, userId, at);

/**
 * By which membership somebody earns commissions with what she did at a time: whoever has left since has earned them all
 * the same.
 */
export function commissionTerms(records: Records, owner: OwnerPath) {
  const earns = ({ commission }: Row) => commission === true;
  const past = records.list(PAST, owner).filter(earns);
  const members = records.list('business-users', owner, { status: ACTIVE }).filter(earns);
  return (userId: number | null, at: string): number | null =>
    past.find(one => one.userId === userId && at <= one.leftAt)?.businessUserId ??
    members.find(one => one.userId === userId)?.id ??
    null;
}
