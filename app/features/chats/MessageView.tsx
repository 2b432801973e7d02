import React from 'react';
import { chatList } from '@/foundation/texts/chats/chatList';
import { textsOf } from '@/foundation/texts/Localization';
import type { User } from '@/models/accounts/User';
import { ChatMode } from '@/models/chats/Chat';
import type { Condition } from '@/platform/backend/contract';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ChatList, chatListStyles } from './ChatList';
import UserChatSelectorComponent from './UserChatSelectorComponent';

const texts = textsOf(chatList);

/** Whom she writes with, the newest first. */
class MessageView extends ChatList {
  private people = React.createRef<InstanceType<typeof UserChatSelectorComponent>>();

  /** Customers have no colleagues: they write from an appointment. */
  private readonly isCustomer = ApplicationManager.getInstance().isApplicationModeCustomer();

  about() {
    return {
      name: 'MessageView',
      title: texts.chat_messages_title,
      testID: 'messages-manager',
      icon: 'message-text',
      empty: texts.chat_empty_title,
      emptyText: this.isCustomer ? texts.chat_empty_customer : texts.chat_empty_subtitle,
      add: this.isCustomer ? undefined : texts.chat_new,
    };
  }

  protected where(): Condition[] {
    return [['mode', '==', ChatMode.CONVERSATION]];
  }

  protected override add = () => this.people.current?.present();

  private write = (user: User) =>
    navigate(this.props.navigation, Screens.CHAT, { receiverUserSerialized: user.getSerialized() });

  protected override renderLink() {
    return this.renderArchiveLink();
  }

  protected override renderSheets() {
    return <UserChatSelectorComponent ref={this.people} onPressUser={this.write} />;
  }
}

export default withAppearance(MessageView, chatListStyles);
