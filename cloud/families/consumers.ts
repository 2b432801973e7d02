import type { Family } from '../rest/family';
import { pick, type Shown } from '../rest/shown';
import { type Answer, byCustomerToo, type Rule } from '../rest/who';
import {
  customerHome,
  explore,
  exploreFields,
  homeFields,
  searchFields,
  statistics,
  statisticsFields,
} from './consumers/overview';
import { forgetRecents, listRecents, noteRecent, recentFields } from './consumers/recents';
import { search } from './consumers/search';

/** Shops look the same to everybody who looks for one, also to those who work there. */
const forConsumers = (fields: Shown, answer: Answer): Rule =>
  byCustomerToo(fields, call => pick(fields, answer(call), call.caller.user.id));

/** What people find who order, book and pay for themselves: shops, and what is theirs at all of them. */
export const consumers: Family = {
  models: {
    'search-recents': { term: 'text', visitedUserId: 'number', visitedBusinessId: 'number', createdAt: 'date' },
  },
  rules: {
    'GET USER_HOME_CUSTOMER': forConsumers(homeFields, customerHome),
    'GET USER_EXPLORE_CUSTOMER': forConsumers(exploreFields, explore),
    'GET SEARCH_ADVANCED': forConsumers(searchFields, search),
    'GET SEARCH_RECENT_RETRIEVE': forConsumers(recentFields, listRecents),
    'POST SEARCH_RECENT_CREATE': forConsumers(recentFields, noteRecent),
    'DELETE SEARCH_RECENT_RETRIEVE': forConsumers(recentFields, forgetRecents),
    'GET USER_STATS_CUSTOMER': forConsumers(statisticsFields, statistics),
  },
};
