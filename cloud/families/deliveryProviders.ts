import type { Family } from '../rest/family';
import { byStaff } from '../rest/who';

/** Outside platforms that deliver. This cloud has no access to any, so nobody is connected. */
export const deliveryProviders: Family = {
  rules: { 'GET EXTERNAL_PROVIDERS_BUSINESS': byStaff(() => []) },
};
