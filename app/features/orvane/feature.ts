import { Screens } from '@/shell/navigation/Screens';

/** The companion edition: organizations, their groups, people and messages. */
export const orvane = {
  screens: {
    companionStart: {
      [Screens.ORVANE_GET_STARTED]: () => import('./OrvaneGetStartedView'),
    },
    companion: {
      [Screens.ORVANE_ORG_CREATE]: () => import('./OrvaneOrgCreateView'),
      [Screens.ORVANE_JOIN_ORGANIZATION]: () => import('./OrvaneJoinOrganizationView'),
    },
    organization: {
      [Screens.ORVANE_HIERARCHY_HOME]: () => import('./OrvaneHierarchyHomeView'),
      [Screens.ORVANE_MESSAGES_INBOX]: () => import('./OrvaneMessagesInboxView'),
      [Screens.ORVANE_MEMBERS_LIST]: () => import('./OrvaneMembersListView'),
      [Screens.ORVANE_ORG_DETAILS]: () => import('./OrvaneOrgDetailsView'),
      [Screens.ORVANE_NODE_DETAILS]: () => import('./OrvaneNodeDetailsView'),
      [Screens.ORVANE_NODE_CREATE]: () => import('./OrvaneNodeCreateView'),
      [Screens.ORVANE_INVITE_MEMBER]: () => import('./OrvaneInviteMemberView'),
      [Screens.ORVANE_BROADCAST_COMPOSER]: () => import('./OrvaneBroadcastComposerView'),
      [Screens.ORVANE_BROADCAST_DETAIL]: () => import('./OrvaneBroadcastDetailView'),
    },
  },
};
