/*
 * Describes where somebody can go in the two states of the application that concern organizations.
 * Without one, she starts at ORVANE_GET_STARTED; with one, she gets the tabs below and the area
 * "organization" as well. The names of the areas are the keys under which the feature lists its
 * screens.
 */
import { textsOf } from '@/foundation/texts/Localization';
import { orvaneTabs } from '@/foundation/texts/orvanes/orvaneTabs';
import type { Places } from '@/shell/navigation/areas';
import { NavigationState } from '@/shell/navigation/NavigationState';
import { Screens } from '@/shell/navigation/Screens';
import type { TabSet } from '@/shell/navigation/tabs';
import UnreadBadge from './UnreadBadge';

const texts = textsOf(orvaneTabs);

const { ORVANE_HIERARCHY_HOME, ORVANE_MESSAGES_INBOX, ORVANE_MEMBERS_LIST, ORVANE_ORG_DETAILS } = Screens;

/**
 * The order of the screens is listed apart from their looks. SETTINGS_CUSTOMER has a place among
 * the tabs but no look here. Titles are functions, so their text is read when it is needed.
 */
const tabs: TabSet = {
  screens: [
    ORVANE_HIERARCHY_HOME,
    ORVANE_MESSAGES_INBOX,
    ORVANE_MEMBERS_LIST,
    ORVANE_ORG_DETAILS,
    Screens.SETTINGS_CUSTOMER,
  ],
  first: ORVANE_HIERARCHY_HOME,
  isVisible: () => true,
  looks: {
    [ORVANE_HIERARCHY_HOME]: { icon: 'sitemap', title: () => texts.orvane_tab_groups },
    [ORVANE_MESSAGES_INBOX]: { icon: 'email-outline', title: () => texts.orvane_tab_messages, badge: UnreadBadge },
    [ORVANE_MEMBERS_LIST]: { icon: 'account-group-outline', title: () => texts.orvane_tab_people, larger: 2 },
    [ORVANE_ORG_DETAILS]: { icon: 'domain', title: () => texts.orvane_tab_organization },
  },
};

/** The states of the application that only the companion edition knows. */
export const places: Places = {
  [NavigationState.ORVANE_EMPTY]: {
    first: Screens.ORVANE_GET_STARTED,
    areas: ['companionStart', 'companion', 'everybody'],
  },
  [NavigationState.ORVANE_MAIN]: { first: Screens.MAIN, areas: ['organization', 'companion', 'everybody'], tabs },
};
