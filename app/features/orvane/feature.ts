import { Screens } from '@/shell/navigation/Screens';

/** The companion edition: organizations, their groups, people and messages. One small file holds all of its screens. */
export const orvane = {
  screens: {
    companionStart: {
      [Screens.ORVANE_GET_STARTED]: () => import(/* webpackChunkName: 'companion' */ './OrvaneGetStartedView'),
    },
    companion: {
      [Screens.ORVANE_ORG_CREATE]: () => import(/* webpackChunkName: 'companion' */ './OrvaneOrgCreateView'),
      [Screens.ORVANE_JOIN_ORGANIZATION]: () =>
        import(/* webpackChunkName: 'companion' */ './OrvaneJoinOrganizationView'),
    },
    organization: {
      [Screens.ORVANE_HIERARCHY_HOME]: () => import(/* webpackChunkName: 'companion' */ './OrvaneHierarchyHomeView'),
      [Screens.ORVANE_MESSAGES_INBOX]: () => import(/* webpackChunkName: 'companion' */ './OrvaneMessagesInboxView'),
      [Screens.ORVANE_MEMBERS_LIST]: () => import(/* webpackChunkName: 'companion' */ './OrvaneMembersListView'),
      [Screens.ORVANE_ORG_DETAILS]: () => import(/* webpackChunkName: 'companion' */ './OrvaneOrgDetailsView'),
      [Screens.ORVANE_NODE_DETAILS]: () => import(/* webpackChunkName: 'companion' */ './OrvaneNodeDetailsView'),
      [Screens.ORVANE_NODE_CREATE]: () => import(/* webpackChunkName: 'companion' */ './OrvaneNodeCreateView'),
      [Screens.ORVANE_INVITE_MEMBER]: () => import(/* webpackChunkName: 'companion' */ './OrvaneInviteMemberView'),
      [Screens.ORVANE_BROADCAST_COMPOSER]: () =>
        import(/* webpackChunkName: 'companion' */ './OrvaneBroadcastComposerView'),
      [Screens.ORVANE_BROADCAST_DETAIL]: () =>
        import(/* webpackChunkName: 'companion' */ './OrvaneBroadcastDetailView'),
    },
  },
};
