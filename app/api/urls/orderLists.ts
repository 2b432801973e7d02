/**
 * Holds the path to a user's next service, by :userId.
 */
export const url = {
  ORDER_SERVICES_RETRIEVE_NEXT: 'v1/users/:userId/services/next',
} as const;
