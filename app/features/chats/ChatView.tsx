/*
 * Shows the conversation between two people, opened from a known chat or from an appointment with
 * the other person. find() settles which chat it is, trying what the route brought before it asks
 * the store or begins a new conversation. If an appointment came along, a strip above the input
 * names it, and its card goes out ahead of the next text unless the chat already shows it with the
 * same date. The thread from the base screen does the sending.
 */
import { Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { openConversation, retrieveChat } from '@/api/chats';
import { TeamApi } from '@/api/team';
import { getInitialsFromName } from '@/foundation/format/names';
import type { Palette } from '@/foundation/palette';
import { chat } from '@/foundation/texts/chats/chat';
import { textsOf } from '@/foundation/texts/Localization';
import type { User, UserSerialized } from '@/models/accounts/User';
import { ChatMode, type ChatSerialized } from '@/models/chats/Chat';
import type { ServiceSerialized } from '@/models/orders/Service';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { pageForEach } from '@/ui/base/pageForEach';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import { CloseType } from '@/ui/controls/CloseButtonComponent';
import IconButton from '@/ui/controls/IconButton';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import { Icon } from '@/ui/parts/Icon';
import { ResourceResizeType } from '@/ui/parts/ResourceResizeType';
import StatusComponent from '@/ui/parts/StatusComponent';
import { cardOf } from './serviceCard';
import { ThreadScreen, threadStyles } from './ThreadScreen';

const texts = textsOf(chat);

/**
 * Either the chat itself is given, by id or serialized, or the person to write to, with or without
 * an appointment.
 */
interface Params {
  chatId?: string;
  chatSerialized?: ChatSerialized;
  /** Of whoever opens it from an appointment: the other person, and what it is about. */
  receiverUserSerialized?: UserSerialized;
  serviceSerialized?: ServiceSerialized;
}

/**
 * The shared styles come first, so a key repeated below would win over them.
 */
const styles = (colors: Palette) => ({
  ...threadStyles(colors),
  about: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingLeft: 16, paddingTop: 8 },
  about_texts: { flex: 1 },
  about_title: { fontFamily: FontFamily.medium, fontSize: 14, color: colors.secondaryAccent },
  about_text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.primaryText },
});

/** What two people write to each other. */
class ChatView extends ThreadScreen<ScreenProps<Params>, { isAboutService: boolean }> {
  /**
   * Read once, when the screen is built; later changes of the params do not reach these two
   * fields.
   */
  private readonly receiver = this.props.route.params?.receiverUserSerialized?.deserialize() ?? null;
  private readonly service = this.props.route.params?.serviceSerialized?.deserialize() ?? null;

  about() {
    return { name: 'ChatView', testID: 'chat' };
  }
  /**
   * Starts true only if an appointment came along. The close button on the strip sets it to false,
   * and no card is sent after that.
   */
  protected override extra() {
    return { isAboutService: !!this.props.route.params?.serviceSerialized };
  }
  protected closeButton() {
    return { type: CloseType.CHEVRON_LEFT, testID: 'chat-control-1' };
  }

  /**
   * The cheapest way first: a complete serialized chat needs no request. Next comes the id, and
   * only if that finds nothing is a conversation opened with the receiver. The result is null when
   * there is no receiver, no user, or no firebaseId to write to.
   */
  protected async find() {
    const { chatId, chatSerialized } = this.props.route.params ?? {};
    const known = chatSerialized?.deserialize();
    if (known?.isInitialized()) return known;
    const found = chatId ? await retrieveChat(chatId) : null;
    const user = ApplicationManager.getInstance().getUser();
    if (found || !this.receiver || !user) return found;
    const receiver = await this.identify(this.receiver, user);
    return receiver?.firebaseId ? openConversation(user, receiver) : null;
  }

  /** What everybody may see of a person is not enough to write to her; whoever takes part in an appointment is told more. */
  private async identify(receiver: User, user: User) {
    // With an id there is nothing to look up, and without an appointment there is nowhere to look.
    // In the latter case the receiver returns without a firebaseId, and find() ends with null.
    if (receiver.firebaseId || !this.service) return receiver;
    const people = await ConnectionManager.getInstance(TeamApi).retrieveServiceUserChat(user.id, this.service.id);
    return people.find(({ id }) => id === receiver.id);
  }

  // The appointment ------------------------------------------------------------------------------------------------------

  /** Nobody is shown the same appointment twice, unless it has moved since. */
  private isServiceKnown() {
    // Only the latest card of this appointment counts. If it was shown for 10:00 and now stands at
    // 11:00, the dates differ and it is sent again. Without an appointment, undefined would match
    // any plain message here, which is why the return also asks for this.service.
    const shown = this.state.lines.findLast(({ message }) => message.service?.id === this.service?.id);
    return !!this.service && shown?.message.service?.reservationDate === cardOf(this.service).reservationDate;
  }

  /**
   * The card has to go first: each message joins the waiting ones as soon as it is handed over, so
   * the others read what it is about before the text. Neither call is awaited, and the input need
   * not wait for the store.
   */
  override handleAddTextMessage = (text: string) => {
    if (this.service && this.state.isAboutService && !this.isServiceKnown())
      void this.thread?.sendService(cardOf(this.service));
    void this.thread?.send(text);
  };

  protected override renderAbout() {
    // The same conditions as for sending, so the strip is visible just as long as the next text
    // would bring the card along.
    if (!this.service || !this.state.isAboutService || this.isServiceKnown()) return null;
    return (
      <View style={this.styles.about} testID="chat-about">
        <Icon name="calendar-check" size={22} color={this.colors.secondaryAccent} />
        <View style={this.styles.about_texts}>
          <Text style={this.styles.about_title}>{texts.chat_about}</Text>
          <Text style={this.styles.about_text} numberOfLines={1}>
            {cardOf(this.service).name}
          </Text>
        </View>
        <IconButton
          icon="close"
          size={20}
          label={texts.chat_about_remove}
          onPress={() => this.setState({ isAboutService: false })}
        />
      </View>
    );
  }

  protected renderTitle() {
    // Hides the imported texts of the same name; texts was made from those above.
    const { chat } = this.state;
    const other = chat?.getReceiver();
    // The receiver from the route gives a title before the chat has loaded. An empty display name
    // falls back to the chat's member too, whereas the picture does so only when it is null or
    // undefined.
    const name = this.receiver?.getDisplayName() || other?.fullName;
    if (!name) return null;
    return (
      <>
        <AvatarComponent
          size={30}
          source={this.receiver?.getImage() ?? other?.image}
          initials={getInitialsFromName(name)}
          resourceSizeType={ResourceResizeType.SMALL}
          testID="chat-control-1-1"
        />
        {this.renderName(name)}
        {chat?.mode === ChatMode.SUPPORT && <StatusComponent status={texts.word_support} color={this.colors.aux01} />}
      </>
    );
  }
}

/**
 * Names the conversation a page stands for: the chat id if there is one, otherwise the two ids
 * together. Receiver 7 with appointment 12 gives "7 12", so the same person with another
 * appointment counts as a different page.
 */
export default pageForEach(
  withAppearance(ChatView, styles),
  ({ chatId, receiverUserSerialized, serviceSerialized }) =>
    chatId ?? `${receiverUserSerialized?.deserialize()?.id} ${serviceSerialized?.deserialize()?.id}`,
);
