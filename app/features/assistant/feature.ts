/*
 * Maps the chat screen to a dynamic import, run on demand.
 */
import { Screens } from '@/shell/navigation/Screens';

export const assistant = {
  screens: { business: { [Screens.ASSISTANT_CHAT]: () => import('./AssistantChatView') } },
};
