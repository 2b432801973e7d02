import { Screens } from '@/shell/navigation/Screens';

export const team = {
  screens: {
    business: {
      [Screens.USER_MANAGER]: () => import('./BusinessManageMemberView'),
      [Screens.BUSINESS_USER_CREATE]: () => import('./BusinessUserInformationView'),
      [Screens.BUSINESS_MEMBER_DETAIL]: () => import('./BusinessMemberDetailView'),
      [Screens.ROLE_MANAGER]: () => import('./RoleManagerView'),
      [Screens.BUSINESS_ROLE_DETAIL]: () => import('./BusinessRoleDetailView'),
    },
  },
};
