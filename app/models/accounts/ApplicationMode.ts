import type { OneOf } from '../Model';

/** Which side of the product a person uses: running a business, or booking and buying from one. */
export const ApplicationMode = {
  PROFESSIONAL: 'professional',
  CUSTOMER: 'customer',
} as const;
export type ApplicationMode = OneOf<typeof ApplicationMode>;
