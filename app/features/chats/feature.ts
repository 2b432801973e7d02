import { fromBelow } from '@/shell/navigation/routes';
import { Screens } from '@/shell/navigation/Screens';

const support = { [Screens.SUPPORT_CHAT]: fromBelow(() => import('./SupportChatView')) };
const own = {
  ...support,
  [Screens.MESSAGES_MANAGER]: () => import('./MessageView'),
  [Screens.CHAT_ARCHIVE]: () => import('./ArchiveView'),
  [Screens.CHAT]: () => import('./ChatView'),
};

export const chats = {
  screens: {
    // Whoever gets no further while signing in asks from there.
    emailProof: support,
    phoneProof: support,
    accounts: support,
    opening: support,
    customer: own,
    business: {
      ...own,
      [Screens.SUPPORT_MESSAGES_MANAGER]: () => import('./SupportMessageView'),
      [Screens.SUPPORT_USER_LIST]: () => import('./UserListView'),
    },
  },
};
