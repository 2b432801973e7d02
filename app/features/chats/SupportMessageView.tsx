import { support } from '@/foundation/texts/chats/support';
import { textsOf } from '@/foundation/texts/Localization';
import { Chat, ChatMode } from '@/models/chats/Chat';
import type { Condition } from '@/platform/backend/contract';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ChatList, chatListStyles } from './ChatList';

const texts = textsOf(support);

/** What people ask the support, for whoever answers. */
class SupportMessageView extends ChatList {
  about() {
    return {
      name: 'SupportMessageView',
      title: texts.administrator_requests,
      testID: 'support-messages-manager',
      icon: 'message-text',
      empty: texts.administrator_requests_empty,
      emptyText: texts.administrator_requests_empty_text,
    };
  }

  protected where(): Condition[] {
    const chat = new Chat();
    const isAgent = chat.getMemberField(chat.getCurrentFirebaseId(), 'agent');
    return [
      ['mode', '==', ChatMode.SUPPORT],
      [isAgent, '==', true],
    ];
  }

  protected override canArchive() {
    return false;
  }
  protected override renderLink() {
    return this.renderArchiveLink();
  }
}

export default withAppearance(SupportMessageView, chatListStyles);
