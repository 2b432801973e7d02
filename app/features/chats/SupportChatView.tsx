import { View } from 'react-native';
import { deleteChat, openSupportChat } from '@/api/chats';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import { support } from '@/foundation/texts/chats/support';
import { textsOf } from '@/foundation/texts/Localization';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { CloseType } from '@/ui/controls/CloseButtonComponent';
import HelpMessageComponent from '@/ui/parts/HelpMessageComponent';
import { Icon } from '@/ui/parts/Icon';
import { ThreadScreen, threadStyles } from './ThreadScreen';

const texts = textsOf(support);

const styles = (colors: Palette) => ({
  ...threadStyles(colors),
  logo: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 20,
  },
});

/** Somebody asks those who answer for the platform. Each opening is a new question, unless an answer waits. */
class SupportChatView extends ThreadScreen {
  about() {
    return { name: 'SupportChatView', testID: 'support-chat' };
  }
  protected closeButton() {
    return { type: CloseType.CLOSE, testID: 'support-chat-back' };
  }

  protected async find() {
    const user = ApplicationManager.getInstance().getUser();
    return user && openSupportChat(user);
  }

  /** She leaves the chat; an answer brings it back. */
  override componentWillUnmount() {
    const { thread } = this;
    super.componentWillUnmount();
    if (thread) deleteChat(thread.chat).catch(failure => error('SupportChatView/componentWillUnmount', failure));
  }

  protected renderTitle() {
    return (
      <>
        <View style={this.styles.logo}>
          <Icon name="face-agent" size={24} color={this.colors.secondaryAccent} />
        </View>
        {this.renderName(texts.administrator_support)}
      </>
    );
  }

  protected override greeting() {
    const { chat } = this.state;
    const isAlone = !!chat && !chat.getAllReceivers().length;
    return (
      <HelpMessageComponent
        icon="face-agent"
        title={isAlone ? texts.administrator_support_nobody : texts.administrator_support_greetings}
        subtitle={isAlone ? texts.administrator_support_nobody_text : texts.administrator_support_greetings_text}
      />
    );
  }
}

export default withAppearance(SupportChatView, styles);
