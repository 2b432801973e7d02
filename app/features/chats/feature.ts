import { Screens } from '@/shell/navigation/Screens';

const support = { [Screens.SUPPORT_CHAT]: () => import('./SupportChatView') };

export const chats = {
  screens: {
    // Whoever gets no further while signing in asks from there.
    emailProof: support,
    phoneProof: support,
    accounts: support,
    business: {
      ...support,
      [Screens.MESSAGES_MANAGER]: () => import('./MessageView'),
      [Screens.CHAT_ARCHIVE]: () => import('./ArchiveView'),
      [Screens.CHAT]: () => import('./ChatView'),
      [Screens.SUPPORT_MESSAGES_MANAGER]: () => import('./SupportMessageView'),
      [Screens.SUPPORT_USER_LIST]: () => import('./UserListView'),
    },
  },
};
