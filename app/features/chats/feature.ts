import { Screens } from '@/shell/navigation/Screens';

export const chats = {
  screens: {
    business: {
      [Screens.MESSAGES_MANAGER]: () => import('./MessageView'),
      [Screens.CHAT_ARCHIVE]: () => import('./ArchiveView'),
      [Screens.CHAT]: () => import('./ChatView'),
    },
  },
};
