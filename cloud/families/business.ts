import { BusinessOwner } from '@/models/business/BusinessOwner';
import type { Family } from '../rest/family';
import { byManager } from '../rest/who';
import { withCountries } from './accounts/references';

/** Who a business belongs to. */
export const business: Family = {
  resources: {
    owners: byManager({
      model: BusinessOwner,
      list: 'owners',
      unnamed: true,
      secret: true,
      prepare: (_, owner) => withCountries(owner),
    }),
  },
};
