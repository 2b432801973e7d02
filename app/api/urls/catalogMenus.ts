/**
 * Menu and menu item paths, paired for user and business owners. A single menu is identified in
 * the path, but items take menuId and categoryId as query parameters.
 */
export const url = {
  USER_CATALOG_MENUS_GET: 'v1/users/:userId/menus/:menuId',
  BUSINESS_CATALOG_MENUS_GET: 'v1/businesses/:businessId/menus/:menuId',
  USER_CATALOG_MENU_ITEMS_RETRIEVE: 'v1/users/:userId/menu-items?menuId=:menuId&categoryId=:categoryId',
  BUSINESS_CATALOG_MENU_ITEMS_RETRIEVE: 'v1/businesses/:businessId/menu-items?menuId=:menuId&categoryId=:categoryId',
  USER_CATALOG_MENUS_RETRIEVE: 'v1/users/:userId/menus',
  BUSINESS_CATALOG_MENUS_RETRIEVE: 'v1/businesses/:businessId/menus',
} as const;
