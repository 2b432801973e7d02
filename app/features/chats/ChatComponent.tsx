/*
 * Draws one chat as a swipeable row, with a flag action on one side and archive and delete on the
 * other. Opening either side hands the row itself to onFocus, so that the list can later shut it
 * through close(). Swipes and presses share isDragged, which keeps a drag from also opening the
 * chat. The action buttons go through act(), which shuts the row and then passes the chat to the
 * callback from the props. The row keeps no copy of the chat: name, text, time, count and flag are
 * read from it at each render.
 */
import React from 'react';
import { Text, View } from 'react-native';
import { Pressable } from 'react-native-gesture-handler';
import Swipeable, { type SwipeableMethods, SwipeDirection } from 'react-native-gesture-handler/ReanimatedSwipeable';
import { getFlagAttributes } from '@/foundation/captions/messageAttributes';
import { capitalize, getInitialsFromName } from '@/foundation/format/names';
import type { Palette } from '@/foundation/palette';
import { chatList } from '@/foundation/texts/chats/chatList';
import { textsOf } from '@/foundation/texts/Localization';
import type { Chat } from '@/models/chats/Chat';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { heightOfRow, RowComponent } from '@/ui/lists/RowComponent';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import { Icon } from '@/ui/parts/Icon';
import ChatActionButtonComponent from './ChatActionButtonComponent';

const texts = textsOf(chatList);

/**
 * The avatar of 50 leaves 8 above and 8 below it in a row of 66. getSize() reports this same
 * number, so a change here reaches both.
 */
export const getContainerHeight = () => 66;
const ACTION_WIDTH = 67;

/**
 * The line at the bottom starts at 78, where the texts start: 16 of padding, 50 of avatar and 12
 * of gap. If one of these changes, its left has to follow. The unread badge is a circle of 22
 * while the count is short and widens for longer ones, since only its width is a minimum.
 */
const styles = (colors: Palette) => ({
  container: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    backgroundColor: colors.secondaryContent,
  },
  flag: {
    position: 'absolute',
    top: -2,
    left: -6,
    borderRadius: 10,
    backgroundColor: colors.secondaryContent,
  },
  texts: { flex: 1 },
  name: { fontFamily: FontFamily.bold, fontSize: 16, color: colors.primaryText },
  last: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
  last_unread: { fontFamily: FontFamily.medium, color: colors.primaryText },
  end: { alignItems: 'flex-end', gap: 4 },
  time: { fontFamily: FontFamily.regular, fontSize: 12, color: colors.secondaryText },
  unread: {
    minWidth: 22,
    height: 22,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 6,
    backgroundColor: colors.primaryAccent,
    borderRadius: 11,
  },
  unread_text: { fontFamily: FontFamily.bold, fontSize: 12, color: colors.textOnDark },
  actions: { flexDirection: 'row' },
  flag_above: { position: 'absolute', top: 0, bottom: 0, left: 0 },
  line: { position: 'absolute', right: 16, bottom: 0, left: 78, height: 1, backgroundColor: colors.borderContent },
});

/** What a list does with a row whose actions are open. */
export interface ChatRow {
  close(): void;
}

interface ChatProps {
  chat: Chat;
  /** It stands among what was put aside. */
  archived: boolean;
  onPress: (chat: Chat) => void;
  /** Its actions have opened; null: they have closed. */
  onFocus: (row: ChatRow | null) => void;
  onPressActionFlag: (chat: Chat) => void;
  /**
   * Left out, the row has no archive button and delete stands alone on its side.
   */
  onPressActionArchive?: (chat: Chat) => void;
  onPressActionDelete: (chat: Chat) => void;
  testID: string;
}

/** A chat in a list, with its actions behind the row: a swipe to either side shows them. */
class ChatComponent extends RowComponent<ChatProps> implements ChatRow {
  /**
   * Empty while the row is not mounted, so close() does nothing then.
   */
  private swipeable = React.createRef<SwipeableMethods>();
  /** A mouse that drags a row also presses it. */
  private isDragged = false;
  /**
   * Which side is open, kept outside the state: a change reaches the screen only through the
   * forced update in showFlag().
   */
  private isFlagShown = false;

  getSize() {
    return getContainerHeight();
  }

  close() {
    this.swipeable.current?.close();
  }

  /**
   * Runs when the row is about to open, so the list can shut another one while this one still
   * moves. RIGHT is the swipe that uncovers the flag, and only then does render() swap what lies
   * on the opposite side.
   */
  private handleOnOpen = (direction: SwipeDirection) => {
    this.props.onFocus(this);
    this.showFlag(direction === SwipeDirection.RIGHT);
  };
  private handleOnClose = () => this.showFlag(false);
  private showFlag(isFlagShown: boolean) {
    // Closing a row that was open towards archive and delete goes from false to false, and needs
    // no new render.
    if (this.isFlagShown === isFlagShown) return;
    this.isFlagShown = isFlagShown;
    this.forceUpdate();
  }

  private begin = () => {
    this.isDragged = true;
  };
  /**
   * A press starts before a drag can, so this wipes the mark of the drag before. If the pointer
   * then drags, begin() sets it again and handleOnPress() ignores the release; a plain press finds
   * it false and opens the chat.
   */
  private handleOnPressIn = () => {
    this.isDragged = false;
  };
  private handleOnPress = () => {
    if (!this.isDragged) this.props.onPress(this.props.chat);
  };

  /**
   * Called during render, it returns the handler for a button. The callback is fixed at that
   * moment, while the chat is read when the button is pressed.
   */
  private act = (action: (chat: Chat) => void) => () => {
    this.close();
    action(this.props.chat);
  };

  renderFlagAction = () => (
    <ChatActionButtonComponent
      title={texts.chat_action_flag}
      name={this.props.chat.getReceiver()?.fullName}
      icon="flag"
      color={this.colors.aux06}
      size={ACTION_WIDTH}
      onPress={this.act(this.props.onPressActionFlag)}
      testID={`${this.props.testID}-flag`}
    />
  );

  /**
   * In browsers the ground of the other actions lies over this one, unseen, and would take its presses: so it stands there,
   * too, while it is shown.
   */
  renderFlagAbove = () => <View style={this.styles.flag_above}>{this.renderFlagAction()}</View>;

  /**
   * With both buttons this side is 2 × 67 = 134 wide, and 67 without archive. In the archive the
   * first button offers the way back, with its own title and icon.
   */
  renderOtherActions = () => {
    const { archived, onPressActionArchive, onPressActionDelete, testID } = this.props;
    return (
      <View style={this.styles.actions}>
        {onPressActionArchive && (
          <ChatActionButtonComponent
            title={archived ? texts.chat_action_unarchive : texts.chat_action_archive}
            name={this.props.chat.getReceiver()?.fullName}
            icon={archived ? 'package-up' : 'archive'}
            color={this.colors.fourthAccent}
            size={ACTION_WIDTH}
            onPress={this.act(onPressActionArchive)}
            testID={`${testID}-archive`}
          />
        )}
        <ChatActionButtonComponent
          title={texts.word_delete}
          name={this.props.chat.getReceiver()?.fullName}
          icon="delete"
          color={this.colors.destructive}
          size={ACTION_WIDTH}
          onPress={this.act(onPressActionDelete)}
          testID={`${testID}-delete`}
        />
      </View>
    );
  };

  override render() {
    const { chat, testID } = this.props;
    const [other, own] = [chat.getReceiver(), chat.getSender()];
    // A chat that lacks the own member counts as having nothing unread.
    const [last, time, unread] = [chat.getLastMessageText(), chat.getFormattedLastMessageTime(), own?.unread ?? 0];
    const flag = getFlagAttributes(own?.flag);
    // Read aloud as one sentence, with missing parts dropped by the filter below. With 120 unread
    // the label says 120, although the badge shows 99+; with 0 the last part is false and
    // vanishes.
    const label = [other?.fullName, last, time, unread > 0 && `${unread} ${texts.chat_unread}`];
    return (
      <Swipeable
        ref={this.swipeable}
        overshootLeft={false}
        overshootRight={false}
        renderLeftActions={this.renderFlagAction}
        renderRightActions={this.isFlagShown ? this.renderFlagAbove : this.renderOtherActions}
        onSwipeableOpenStartDrag={this.begin}
        onSwipeableCloseStartDrag={this.begin}
        onSwipeableWillOpen={this.handleOnOpen}
        onSwipeableClose={this.handleOnClose}
      >
        <Pressable
          style={[this.styles.container, { height: heightOfRow(this) }]}
          onPressIn={this.handleOnPressIn}
          onPress={this.handleOnPress}
          accessibilityRole="button"
          accessibilityLabel={label.filter(Boolean).join(', ')}
          testID={testID}
        >
          <View>
            <AvatarComponent size={50} source={other?.image} initials={getInitialsFromName(other?.fullName)} />
            {own?.flag && (
              <View style={this.styles.flag}>
                <Icon name={flag.icon} size={18} color={flag.color} />
              </View>
            )}
          </View>
          <View style={this.styles.texts}>
            <Text style={this.styles.name} numberOfLines={1}>
              {other?.fullName}
            </Text>
            <Text style={[this.styles.last, unread > 0 && this.styles.last_unread]} numberOfLines={1}>
              {last}
            </Text>
          </View>
          <View style={this.styles.end}>
            <Text style={this.styles.time}>{capitalize(time)}</Text>
            {unread > 0 && (
              <View style={this.styles.unread}>
                <Text style={this.styles.unread_text}>{unread > 99 ? '99+' : unread}</Text>
              </View>
            )}
          </View>
          <View style={this.styles.line} />
        </Pressable>
      </Swipeable>
    );
  }
}

export default withAppearance(ChatComponent, styles);
