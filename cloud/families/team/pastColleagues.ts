/** Who has worked for a business until when: a till may still tell of what they have sold. */

import { BusinessUserStatus } from '@/models/team/BusinessUser';
import type { OwnerPath, Records } from '../../rest/records';

const PAST = 'past-colleagues';
const { ACTIVE, INACTIVE } = BusinessUserStatus;

export const noteLeft = (records: Records, owner: OwnerPath, userId: number) =>
  records.insert(PAST, owner, { userId, leftAt: new Date().toISOString() });

export const workedHere = (records: Records, owner: OwnerPath, userId: number, at: string) =>
  records.list('business-users', owner, { userId }).some(({ status }) => [ACTIVE, INACTIVE].includes(status)) ||
  records.list(PAST, owner, { userId }).some(({ leftAt }) => at <= leftAt);
