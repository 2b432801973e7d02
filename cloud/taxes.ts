/*
 * Describes two resources by their list names; tags is also open.
 */
import type { Resource } from './rest/resources';

export const taxResources: Record<string, Resource> = {
  taxes: { list: 'taxes' },
  tags: { list: 'tags', open: true },
};
