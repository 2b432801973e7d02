import type { OneOf } from '../Model';

/** Terms of outside services that a user or business agrees to. */
export const ApplicationTosType = { STRIPE: 'stripe' } as const;
export type ApplicationTosType = OneOf<typeof ApplicationTosType>;
