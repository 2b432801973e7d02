/*
 * Maps the team screens to the modules that draw them. Each entry is a function around a dynamic
 * import, so a module is loaded when its function is called, not when this table is read.
 */
import { Screens } from '@/shell/navigation/Screens';

export const team = {
  screens: {
    business: {
      [Screens.USER_MANAGER]: () => import('./BusinessManageMemberView'),
      [Screens.BUSINESS_USER_CREATE]: () => import('./BusinessUserInformationView'),
      [Screens.BUSINESS_MEMBER_DETAIL]: () => import('./BusinessMemberDetailView'),
      [Screens.PROFESSIONAL_SUMMARY_EXTENDED]: () => import('./ProfessionalSummaryView'),
      [Screens.BUSINESS_TIPS_SUMMARY]: () => import('./BusinessSummaryView'),
      [Screens.ROLE_MANAGER]: () => import('./RoleManagerView'),
      [Screens.BUSINESS_ROLE_DETAIL]: () => import('./BusinessRoleDetailView'),
    },
  },
};
