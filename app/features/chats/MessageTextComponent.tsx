import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { chat } from '@/foundation/texts/chats/chat';
import { textsOf } from '@/foundation/texts/Localization';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { warningColor } from '@/ui/base/theme';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import type { Line } from './ChatThread';
import styles from './MessageRows.styles';

const texts = textsOf(chat);

interface MessageProps extends Line {
  own: boolean;
  /** Sends what has failed once more. */
  onPressAgain: () => void;
  /** In place of its text. */
  children?: ReactNode;
}

/** Something that was written, with its time, and for who wrote it how far it has come. */
class MessageTextComponent extends BasePureComponent<MessageProps> {
  /** One tick: the others can see it; two: they have. */
  renderTicks() {
    const { isRead, state } = this.props;
    const { secondaryAccent, iconSecondary } = this.colors;
    if (state === 'failed') return <Icon name="alert-circle-outline" size={14} color={warningColor(this.colors)} />;
    if (state) return <Icon name="clock-outline" size={14} color={iconSecondary} />;
    return (
      <>
        <Icon name="check" size={14} color={isRead ? secondaryAccent : iconSecondary} />
        {isRead && <Icon name="check" size={14} color={secondaryAccent} style={this.styles.second_tick} />}
      </>
    );
  }

  renderContent() {
    const { message, own, children } = this.props;
    if (children) return children;
    return (
      <View style={[this.styles.bubble, own && this.styles.bubble_own]}>
        <Text style={[this.styles.text, own && this.styles.text_own]} selectable>
          {message.text}
        </Text>
      </View>
    );
  }

  override render() {
    const { message, own, isRead, state, onPressAgain } = this.props;
    const how =
      state === 'failed' ? texts.chat_unsent : state ? texts.chat_sending : isRead ? texts.chat_read : texts.chat_sent;
    return (
      <View style={[this.styles.message, own && this.styles.message_own]} testID={own ? 'chat-own' : 'chat-received'}>
        <View style={this.styles.meta}>
          <Text style={this.styles.meta_text}>{message.getFormattedTime()}</Text>
          {own && (
            <View role="img" aria-label={how} style={this.theme.row}>
              {this.renderTicks()}
            </View>
          )}
        </View>
        {this.renderContent()}
        {state === 'failed' && (
          <Touchable style={this.styles.unsent} hitSlop={6} onPress={onPressAgain} testID="chat-again">
            <Text style={this.styles.unsent_text}>{texts.chat_unsent}</Text>
            <Text style={this.styles.again_text}>{texts.word_retry}</Text>
          </Touchable>
        )}
      </View>
    );
  }
}

export default withAppearance(MessageTextComponent, styles);
