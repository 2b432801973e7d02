/**
 * Address templates that WorkstationsApi fills through at and atOwner. The names after a colon
 * must match the keys of the values passed there, so renaming :cameraId here means renaming it in
 * the calls as well. Most camera and tunnel paths come as a pair, one under a user and one under a
 * business, while workstations, their tasks and their statuses exist under a business alone. Some
 * templates already hold a question mark and a first parameter; where :query follows, it stands
 * behind an ampersand and takes the text that buildQueryString made from a TaskQuery.
 */
export const url = {
  CAMERAS_USERS_CREATE: 'v1/users/:userId/cameras',
  CAMERAS_BUSINESS_CREATE: 'v1/businesses/:businessId/cameras',
  CAMERAS_USERS_PROOF: 'v1/users/:userId/cameras/:cameraId/proof',
  CAMERAS_BUSINESS_PROOF: 'v1/businesses/:businessId/cameras/:cameraId/proof',
  TUNNELS_USERS_CREATE: 'v1/users/:userId/tunnels',
  TUNNELS_BUSINESS_CREATE: 'v1/businesses/:businessId/tunnels',
  WORKSTATIONS_BUSINESS_CREATE: 'v1/businesses/:businessId/workstations',
  CAMERAS_USERS_DELETE: 'v1/users/:userId/cameras/:cameraId',
  CAMERAS_BUSINESS_DELETE: 'v1/businesses/:businessId/cameras/:cameraId',
  TUNNELS_USERS_DELETE: 'v1/users/:userId/tunnels/:tunnelId',
  TUNNELS_BUSINESS_DELETE: 'v1/businesses/:businessId/tunnels/:tunnelId',
  WORKSTATIONS_BUSINESS_DELETE: 'v1/businesses/:businessId/workstations/:workstationId',
  ASSISTANT_BUSINESS_VEHICLE_RECOGNIZE: 'v1/businesses/:businessId/users/:userId/assistant-vehicle-recognize',
  ASSISTANT_USERS_VEHICLE_RECOGNIZE: 'v1/users/:userId/assistant-vehicle-recognize',
  WORKSTATIONS_BUSINESS_ORDER_PROCESS: 'v1/businesses/:businessId/workstations/:workstationId/process?orderId=:orderId',
  WORKSTATIONS_BUSINESS_RELOAD_ADS: 'v1/businesses/:businessId/workstations/:workstationId/reload-ads',
  CAMERAS_USERS_RETRIEVE: 'v1/users/:userId/cameras',
  CAMERAS_BUSINESS_RETRIEVE: 'v1/businesses/:businessId/cameras',
  ORDERS_BUSINESS_TASKS_RETRIEVE: 'v1/businesses/:businessId/workstation-tasks?orderId=:orderId&:query',
  TUNNELS_USERS_RETRIEVE: 'v1/users/:userId/tunnels',
  TUNNELS_BUSINESS_RETRIEVE: 'v1/businesses/:businessId/tunnels',
  WORKSTATIONS_BUSINESS_STATUSES_RETRIEVE:
    'v1/businesses/:businessId/workstation-statuses?workstationId=:workstationId',
  WORKSTATIONS_BUSINESS_TASKS_RETRIEVE:
    'v1/businesses/:businessId/workstation-tasks?workstationId=:workstationId&:query',
  WORKSTATIONS_BUSINESS_RETRIEVE: 'v1/businesses/:businessId/workstations',
  CAMERAS_USERS_UPDATE: 'v1/users/:userId/cameras/:cameraId',
  CAMERAS_BUSINESS_UPDATE: 'v1/businesses/:businessId/cameras/:cameraId',
  TUNNELS_USERS_UPDATE: 'v1/users/:userId/tunnels/:tunnelId',
  TUNNELS_BUSINESS_UPDATE: 'v1/businesses/:businessId/tunnels/:tunnelId',
  WORKSTATIONS_BUSINESS_UPDATE: 'v1/businesses/:businessId/workstations/:workstationId',
  WORKSTATIONS_BUSINESS_STATUSES_DISPLAYED_UPDATE:
    'v1/businesses/:businessId/workstation-statuses/:orderId/displayed?workstationId=:workstationId',
  WORKSTATIONS_BUSINESS_TASKS_MARKED_UPDATE:
    'v1/businesses/:businessId/workstation-tasks/marked?workstationId=:workstationId',
  WORKSTATIONS_BUSINESS_TASKS_STATUS_UPDATE:
    'v1/businesses/:businessId/workstation-tasks/status?workstationId=:workstationId',
} as const;
