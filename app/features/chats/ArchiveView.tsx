/*
 * Lists the chats that the current user has archived; loading and drawing are left to `ChatList`,
 * which gets its texts and its condition from here.
 */
import { chatList } from '@/foundation/texts/chats/chatList';
import { textsOf } from '@/foundation/texts/Localization';
import { Chat } from '@/models/chats/Chat';
import type { Condition } from '@/platform/backend/contract';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ChatList, chatListStyles } from './ChatList';

const texts = textsOf(chatList);

/** The chats that she has put aside, of any kind. */
class ArchiveView extends ChatList {
  about() {
    return {
      name: 'ArchiveView',
      title: texts.chat_archive_title,
      testID: 'chat-archive',
      icon: 'package',
      empty: texts.chat_archive_empty,
      emptyText: texts.chat_archive_empty_text,
      archive: true,
    };
  }

  protected where(): Condition[] {
    // The chat is created only to reach its methods. The field is built for the current member, so
    // a chat archived by somebody else does not match.
    const chat = new Chat();
    return [[chat.getMemberField(chat.getCurrentFirebaseId(), 'archive'), '==', true]];
  }
}

export default withAppearance(ArchiveView, chatListStyles);
