/**
 * Warehouse list paths for a user and for a business owner.
 */
export const url = {
  INVENTORY_USERS_WAREHOUSE_RETRIEVE: 'v1/users/:userId/warehouses',
  INVENTORY_BUSINESS_WAREHOUSE_RETRIEVE: 'v1/businesses/:businessId/warehouses',
} as const;
