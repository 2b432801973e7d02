import type { Family } from '../rest/family';
import { feedVersion } from '../rest/feed';
import { byStaff } from '../rest/who';

/** What keeps people and devices up to date. */
export const assistance: Family = {
  rules: {
    'GET BUSINESS_COUNTERS': byStaff(({ records }) => ({ value: feedVersion(records) })),
  },
};
