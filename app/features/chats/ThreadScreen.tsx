import type { ReactNode } from 'react';
import { AppState, Text, View } from 'react-native';
import { NotificationManager } from '@/features/notifications/NotificationManager';
import { timeDifferencePrettyDays } from '@/foundation/format/dates';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import { chat as chatTexts } from '@/foundation/texts/chats/chat';
import { textsOf } from '@/foundation/texts/Localization';
import type { Chat } from '@/models/chats/Chat';
import { ChatMessageType } from '@/models/chats/ChatMessage';
import { MessageType } from '@/models/notifications/Message';
import { FontFamily } from '@/ui/base/FontFamily';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import CloseButtonComponent, { type CloseType } from '@/ui/controls/CloseButtonComponent';
import ChatBoard from '@/ui/lists/ChatBoard';
import BottomSheetSafeAreaMarginComponent from '@/ui/sheets/BottomSheetSafeAreaMarginComponent';
import { ChatThread, type Line } from './ChatThread';
import MessageHeaderComponent from './MessageHeaderComponent';
import MessageServiceComponent from './MessageServiceComponent';
import MessageTextComponent from './MessageTextComponent';

const texts = textsOf(chatTexts);

export const threadStyles = (colors: Palette) => ({
  header: { backgroundColor: colors.secondaryContent, borderBottomWidth: 1, borderBottomColor: colors.borderContent },
  header_line: { height: 50, flexDirection: 'row', alignItems: 'center', gap: 12, paddingLeft: 6, paddingRight: 24 },
  name: { flex: 1, fontFamily: FontFamily.special_bold, fontSize: 18, color: colors.primaryText },
});

interface ThreadState {
  chat: Chat | null;
  lines: Line[];
}

/** A screen that shows one chat for as long as it is open. */
export abstract class ThreadScreen<
  P extends ScreenProps = ScreenProps,
  Extra extends object = {},
> extends ScreenComponent<P, ThreadState & Extra> {
  override state = { chat: null, lines: [], ...this.extra() } as unknown as ThreadState & Extra;
  protected thread: ChatThread | null = null;

  abstract about(): { name: string; testID: string };
  /** Finds the chat or begins it. Null where there is none to show. */
  protected abstract find(): Promise<Chat | null>;
  /** Who or what it is with. */
  protected abstract renderTitle(): ReactNode;
  protected abstract closeButton(): { type: CloseType; testID: string };
  protected greeting?(): ReactNode;
  protected renderAbout?(): ReactNode;
  protected extra() {
    return {} as Extra;
  }

  override componentDidMount() {
    const { navigation } = this.props;
    this.loadData();
    this.releases.add(navigation.addListener('focus', this.handleScreenOnFocus));
    this.releases.add(navigation.addListener('blur', this.release));
    const appState = AppState.addEventListener('change', () => this.thread?.markRead());
    this.releases.add(() => appState.remove());
  }

  override componentWillUnmount() {
    this.release();
    this.thread?.close();
    super.componentWillUnmount();
  }

  loadData = () =>
    this.load(
      `${this.about().name}/loadData`,
      async () => {
        this.thread?.close();
        const chat = await this.find();
        if (!chat) return null;
        const thread = new ChatThread(chat, { changed: this.show, isSeen: this.isSeen });
        this.thread = thread;
        await thread.open();
        return thread;
      },
      thread => (thread ? this.handleScreenOnFocus() : this.explain()),
    );

  private explain() {
    error(this.about().name, new Error(texts.chat_message_error));
    this.errorDialogComponent.current?.present({
      reason: texts.chat_message_error,
      buttonPositiveOnPress: () => this.props.navigation.goBack(),
    });
  }

  private isSeen = () => this.props.navigation.isFocused() && AppState.currentState !== 'background';

  /** Messages that she reads as they come need no alert. */
  handleScreenOnFocus = () => {
    if (!this.thread) return;
    if (this.isSeen()) NotificationManager.getInstance().setFocusedEntity(this.thread.chat.id, MessageType.CHAT);
    this.thread.markRead();
  };
  private release = () => {
    if (this.thread) NotificationManager.getInstance().releaseFocusedEntity(this.thread.chat.id);
  };

  private show = () => {
    const { thread } = this;
    if (thread) this.setState({ chat: thread.chat, lines: thread.lines() } as ThreadState & Extra);
  };

  handleAddTextMessage = (text: string) => {
    void this.thread?.send(text);
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderLine = (line: Line) => {
    const { message } = line;
    const own = message.senderFirebaseId === this.state.chat?.getCurrentFirebaseId();
    return (
      <MessageTextComponent key={message.id} {...line} own={own} onPressAgain={this.thread!.sendAgain}>
        {message.type === ChatMessageType.SERVICE && message.service && (
          <MessageServiceComponent service={message.service} own={own} />
        )}
      </MessageTextComponent>
    );
  };

  /** Under the days on which they were written. */
  private renderLines() {
    let day: string | null = null;
    return this.state.lines.flatMap(line => {
      const before = day;
      day = timeDifferencePrettyDays(line.message.createdAt);
      return day === before
        ? [this.renderLine(line)]
        : [<MessageHeaderComponent key={`day ${line.message.id}`} title={day ?? ''} />, this.renderLine(line)];
    });
  }

  override render() {
    const { chat } = this.state;
    const { type, testID } = this.closeButton();
    return this.frame(
      null,
      <>
        <View style={this.styles.header}>
          <BottomSheetSafeAreaMarginComponent type="top" />
          <View style={this.styles.header_line}>
            <CloseButtonComponent type={type} onPress={() => this.props.navigation.goBack()} testID={testID} />
            {this.renderTitle()}
          </View>
        </View>
        <ChatBoard
          greeting={this.greeting?.()}
          about={this.renderAbout?.()}
          enabled={chat?.isChatActive() ?? false}
          placeholder={texts.chat_input_placeholder}
          sendLabel={texts.chat_send}
          onSend={this.handleAddTextMessage}
          testID={this.about().testID}
        >
          {this.renderLines()}
        </ChatBoard>
      </>,
    );
  }

  protected renderName(name: string | null | undefined) {
    return (
      <Text style={this.styles.name} numberOfLines={1} accessibilityRole="header">
        {name}
      </Text>
    );
  }
}
