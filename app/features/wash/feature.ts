/*
 * Maps the wash screens to their views, grouped by station and business; each import sits in a
 * function, so a view loads only once its function is called.
 */
import { Screens } from '@/shell/navigation/Screens';

export const wash = {
  screens: {
    station: {
      [Screens.WORKSTATION_TUNNEL_MAIN]: () => import('./WorkstationTunnelMainView/WorkstationTunnelMainView'),
    },
    business: {
      [Screens.CAMERA_MANAGER]: () => import('./registry/CameraManagerView'),
      [Screens.CAMERA_DETAIL]: () => import('./registry/CameraDetailView'),
      [Screens.TUNNEL_MANAGER]: () => import('./registry/TunnelManagerView'),
      [Screens.TUNNEL_DETAIL]: () => import('./registry/TunnelDetailView'),
    },
  },
};
