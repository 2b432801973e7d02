/*
 * Maps four settings collections to their lists; all but the revenue centers also carry a `single`
 * object.
 */
import { initialOptions } from './accounts';
import type { Resource } from './rest/resources';

export const optionResources: Record<string, Resource> = {
  'entity-options': { list: 'entityOptions', single: initialOptions },
  'entity-meta': { list: 'entityMeta', single: {} },
  'order-sequence': { list: 'orderSequences', single: { sequence: 1, padLength: 0 } },
  'revenue-centers': { list: 'revenueCenters' },
};
