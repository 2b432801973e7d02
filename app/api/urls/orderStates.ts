/**
 * Paths for reading orders and services, moving them between states and handling their resources.
 * Each service state change has its own endpoint ending in the state's name, while
 * ORDER_BUSINESS_STATE and ORDER_USER_STATE address an order's state as a whole. Service lists
 * take a reservation window, from, limit and allBusiness in the query; the professional list also
 * needs focusProfessionalId. Wall resources use one collection path twice, bare for writing and
 * with filters for listing. Advanced search leaves its entire query string to one :query
 * placeholder. The public quick look identifies the order by orderCode and key, without a user id.
 */
export const url = {
  SERVICE_BUSINESS_ADVANCED_SEARCH: 'v1/businesses/:businessId/services/advanced-search?:query',
  SERVICE_USER_ADVANCED_SEARCH: 'v1/users/:userId/services/advanced-search?:query',
  ORDER_SERVICE_RESOURCES: 'v1/users/:userId/service-resources?serviceId=:serviceId',
  SERVICE_RESOURCE_WALL_BUSINESS_WRITE: 'v1/businesses/:businessId/wall-resources',
  SERVICE_RESOURCE_WALL_USER_WRITE: 'v1/users/:userId/wall-resources',
  SERVICE_RESOURCE_WALL_BUSINESS_ITEM: 'v1/businesses/:businessId/wall-resources/:serviceResourceId',
  SERVICE_RESOURCE_WALL_USER_ITEM: 'v1/users/:userId/wall-resources/:serviceResourceId',
  ORDER_SERVICE_RESCHEDULE: 'v1/users/:userId/services/:serviceId/reschedule',
  ORDER_SERVICE_RESET: 'v1/users/:userId/services/:serviceId/reset',
  ORDER_RETRIEVE: 'v1/users/:userId/orders/:orderId',
  ORDER_QUICK_LOOK: 'v1/public/orders/quick-look?orderCode=:orderCode&key=:key',
  ORDER_OWNERSHIP: 'v1/users/:userId/orders/:orderId/ownership',
  ORDER_RELATED_DISCOUNTS: 'v1/users/:userId/orders/:orderId/related-discounts',
  ORDER_TRANSACTIONS: 'v1/users/:userId/orders/:orderId/transactions',
  ORDER_SERVICE_RETRIEVE: 'v1/users/:userId/services/:serviceId',
  ORDER_SERVICE_RESOURCE_HISTORY: 'v1/users/:userId/service-resources/history?serviceId=:serviceId',
  SERVICE_RESOURCE_WALL_BUSINESS:
    'v1/businesses/:businessId/wall-resources?type=:type&access=:access&order=:order&from=:from&limit=:limit',
  SERVICE_RESOURCE_WALL_USER:
    'v1/users/:userId/wall-resources?type=:type&access=:access&order=:order&from=:from&limit=:limit',
  ORDER_SERVICES_RETRIEVE:
    'v1/users/:userId/services?startReservedAt=:startReservedAt&endReservedAt=:endReservedAt&from=:from&limit=:limit&allBusiness=:allBusiness',
  ORDER_BUSINESS_USER_SERVICES_RETRIEVE:
    'v1/businesses/:businessId/users/:userId/services?startReservedAt=:startReservedAt&endReservedAt=:endReservedAt&from=:from&limit=:limit&allBusiness=:allBusiness',
  ORDER_BUSINESS_USER_SERVICES_PROFESSIONAL_RETRIEVE:
    'v1/businesses/:businessId/users/:userId/services/professional?startReservedAt=:startReservedAt&endReservedAt=:endReservedAt&from=:from&limit=:limit&allBusiness=:allBusiness&focusProfessionalId=:focusProfessionalId',
  ORDER_CANCELED: 'v1/users/:userId/orders/:orderId/canceled',
  ORDER_CANCELED_PROTECTED: 'v1/users/:userId/orders/:orderId/canceled-protected',
  ORDER_SERVICE_CANCELED: 'v1/users/:userId/services/:serviceId/canceled',
  ORDER_SERVICE_COMPLETED: 'v1/users/:userId/services/:serviceId/completed',
  ORDER_SERVICE_ONTHEWAY: 'v1/users/:userId/services/:serviceId/ontheway',
  ORDER_SERVICE_SCHEDULED: 'v1/users/:userId/services/:serviceId/scheduled',
  ORDER_SERVICE_STARTED: 'v1/users/:userId/services/:serviceId/started',
  ORDER_SERVICE_WAITING: 'v1/users/:userId/services/:serviceId/waiting',
  ORDER_BUSINESS_STATE: 'v1/businesses/:businessId/orders/:orderId/state',
  ORDER_USER_STATE: 'v1/users/:userId/orders/:orderId/state',
  ORDER_SERVICE_RESOURCE: 'v1/users/:userId/service-resources/:serviceResourceId?serviceId=:serviceId',
} as const;
