import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import type { Family } from '../rest/family';
import { byManager, byStaff } from '../rest/who';

const permission = BusinessRolePermissionsEnum.ALLOW_DEVICE_MANAGEMENT;

/** The business's devices with one job, and what they show. */
export const workstations: Family = {
  resources: {
    workstations: byManager(permission, { list: 'workstations' }),
    'workstation-tasks': byStaff({
      list: 'tasks',
      unnamed: true,
      readOnly: true,
      filters: ['workstationId', 'orderId'],
    }),
    tunnels: byManager(permission, { list: 'tunnels' }),
    cameras: byManager(permission, { list: 'cameras', secret: true }),
    medias: byManager({ list: 'medias', unnamed: true }),
    'media-ads': byManager({ list: 'mediaAds', unnamed: true, ordered: true, views: { rail: {} } }),
  },
};
