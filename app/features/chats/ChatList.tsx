/*
 * Follows a person's chats in the store and shows them as rows that can be opened, flagged,
 * archived or deleted. Subclasses say through about() and where() which chats are meant and how
 * the screen is named. What the listener finds is sorted once and kept in the state, while the
 * archive and flag filters are applied at each render. The row actions write through the chat api
 * and leave the state's chats alone, which only the listener sets. One flag sheet serves both the
 * rows and the filter.
 */
import React, { type ReactNode } from 'react';
import { View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { deleteChat, followChats, setArchive, setFlag } from '@/api/chats';
import { getFlagAttributes } from '@/foundation/captions/messageAttributes';
import type { Palette } from '@/foundation/palette';
import { chatList } from '@/foundation/texts/chats/chatList';
import { textsOf } from '@/foundation/texts/Localization';
import type { Chat, Flag } from '@/models/chats/Chat';
import { backend } from '@/platform/backend';
import type { Condition } from '@/platform/backend/contract';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import { COLUMN_WIDTH } from '@/ui/base/theme';
import ButtonIconComponent from '@/ui/controls/ButtonIconComponent';
import FloatingButton from '@/ui/controls/FloatingButton';
import { MissingList } from '@/ui/lists/MissingList';
import { RowList } from '@/ui/lists/RowList';
import HelpMessageComponent from '@/ui/parts/HelpMessageComponent';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import SpaceComponent from '@/ui/parts/SpaceComponent';
import ChatComponent, { type ChatRow } from './ChatComponent';
import ChatFlagSelectorComponent from './ChatFlagSelectorComponent';

const texts = textsOf(chatList);

/**
 * ChatList reads these through this.styles but is not wrapped with them here, so a concrete screen
 * has to supply them, along with any of its own.
 */
export const chatListStyles = (colors: Palette) => ({
  filters: { backgroundColor: colors.secondaryContent, borderBottomWidth: 1, borderBottomColor: colors.borderContent },
  filters_line: {
    height: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 16,
  },
  filter: { backgroundColor: colors.transparent },
  rows: { backgroundColor: colors.secondaryContent },
  card: { marginTop: 16, borderWidth: 1, borderColor: colors.borderContent, borderRadius: 8, overflow: 'hidden' },
});

interface ChatListState {
  /** Null until the store has told them. */
  chats: Chat[] | null;
  /** Nothing new can come now. */
  isAway: boolean;
  /**
   * Null shows chats of every flag, and those without one.
   */
  filterFlag: Flag | null;
}

interface ChatListAbout {
  /**
   * Goes before the name of each operation, as in name/handleOnPressArchive.
   */
  name: string;
  title: string;
  testID: string;
  icon: string;
  /**
   * For a person with no chats at all; when only the filters leave nothing, rows() has its own
   * texts.
   */
  empty: string;
  emptyText: string;
  /** Names the act of beginning one, where she can. */
  add?: string;
  /** Shows what was put aside, and nothing else. */
  archive?: boolean;
}

/**
 * The last message decides, then the beginning of the chat. With neither the result is 0, which
 * puts the chat at the end of the usual list and at the top of the archive.
 */
const timeOf = (chat: Chat) => +(chat.lastMessage?.createdAt ?? chat.createdAt ?? 0);

/** The chats of one person, as they are at each moment. */
export abstract class ChatList extends ScreenComponent<ScreenProps, ChatListState> {
  override state: ChatListState = { chats: null, isAway: false, filterFlag: null };
  private flagSelector = React.createRef<InstanceType<typeof ChatFlagSelectorComponent>>();
  /** The row whose actions are open. */
  private focused: ChatRow | null = null;
  /**
   * Ends the current subscription; follow() replaces it on every retry.
   */
  private stop?: () => void;

  /**
   * Asked anew at each use, in follow(), rows() and the handlers, so archive has to stay the same
   * for the life of a screen.
   */
  abstract about(): ChatListAbout;
  /** Which of those in which she takes part. */
  protected abstract where(): Condition[];
  /** Beside the flags, over the list. */
  protected renderLink?(): ReactNode;
  protected renderSheets?(): ReactNode;
  /**
   * Runs from the button on the empty card and from the floating one. The title in about() decides
   * whether the floating one appears, so the two belong together.
   */
  protected add?: () => void;

  override componentDidMount() {
    this.follow();
    // Wrapped in a function so that it looks up stop only on release. Passing this.stop itself
    // would keep the first subscription and miss the one a retry has made.
    this.releases.add(() => this.stop?.());
    const tell = (isConnected: boolean) => this.setState({ isAway: !isConnected });
    this.releases.add(backend.documents.watchConnection(tell));
  }

  private follow = () => {
    // What was put aside first stands first there.
    const direction = this.about().archive ? 1 : -1;
    // Also called to try again, so the former subscription ends first; otherwise two listeners
    // would set the same state.
    this.stop?.();
    this.stop = followChats(`${this.about().name}/chatSubscription`, this.where(), found => {
      // Chats without another person are left out, as a row would have no name or picture for
      // them. The filter also makes a new array, so the sort below leaves the listener's own
      // untouched. With times 100 and 300 and direction -1, comparing them gives 200, and 300
      // comes first.
      const chats = found.filter(chat => chat.getReceiver());
      this.setState({ chats: chats.sort((one, other) => direction * (timeOf(one) - timeOf(other))) });
    });
  };

  // What people do -------------------------------------------------------------------------------------------------------

  handleOnPress = (chat: Chat) =>
    navigate(this.props.navigation, Screens.CHAT, { chatId: chat.id!, chatSerialized: chat.getSerialized() });

  /** One row at a time shows what can be done with it. */
  handleOnFocus = (row: ChatRow | null) => {
    // A row that reports itself twice stays open; only a different one is shut.
    if (this.focused !== row) this.focused?.close();
    this.focused = row;
  };

  handleOnPressFlag = (chat: Chat) =>
    this.flagSelector.current?.present(chat.getSender()?.flag ?? null, flag =>
      this.act(`${this.about().name}/handleOnPressFlag`, () => setFlag(chat, flag)),
    );

  handleOnPressFilter = () =>
    this.flagSelector.current?.present(this.state.filterFlag, filterFlag => this.setState({ filterFlag }));

  /**
   * The usual list sends true and the archive sends false, so one handler serves both ways.
   */
  handleOnPressArchive = (chat: Chat) =>
    this.act(`${this.about().name}/handleOnPressArchive`, () => setArchive(chat, !this.about().archive));

  handleOnPressDelete = (chat: Chat) =>
    this.dialogComponent.current?.present({
      title: texts.chat_delete,
      buttonPositiveTitle: texts.word_delete,
      buttonPositiveStyle: { backgroundColor: this.colors.destructive },
      // Nothing is deleted before this button is pressed; opening the dialog alone changes
      // nothing.
      buttonPositiveOnPress: () => this.act(`${this.about().name}/handleOnPressDelete`, () => deleteChat(chat)),
      buttonNegativeTitle: texts.word_cancel,
    });

  // What is seen ---------------------------------------------------------------------------------------------------------

  private rows(chats: Chat[]) {
    const { archive = false, testID } = this.about();
    const { filterFlag } = this.state;
    const shown = chats.filter(chat => {
      const own = chat.getSender();
      // An archive mark that is missing counts as not archived, so such a chat appears in the
      // usual list. Both conditions look at the own member, since each side archives and flags for
      // itself.
      return (own?.archive === true) === archive && (!filterFlag || own?.flag === filterFlag);
    });
    if (shown.length)
      return shown.map(
        chat =>
          new ChatComponent({
            chat,
            archived: archive,
            onPress: this.handleOnPress,
            onFocus: this.handleOnFocus,
            onPressActionFlag: this.handleOnPressFlag,
            onPressActionArchive: this.canArchive() ? this.handleOnPressArchive : undefined,
            onPressActionDelete: this.handleOnPressDelete,
            testID: `${testID}-chat`,
          }),
      );
    // Reached when chats exist but none passes the filters. The filter bar stays above this
    // message, so another flag can still be chosen.
    const [title, subtitle, icon] = filterFlag
      ? [texts.chat_filter_notfound, texts.chat_filter_notfound_text, 'flag']
      : [texts.chat_message_empty, texts.chat_message_empty_text, 'chat'];
    return [
      new SpaceComponent({ height: 24 }),
      new HelpMessageComponent({ title, subtitle, icon, style: this.theme.mh24 }),
    ];
  }

  protected renderArchiveLink() {
    return (
      <ButtonIconComponent
        icon="archive"
        iconSize={18}
        title={texts.chat_archive_title}
        flat
        style={this.styles.filter}
        onPress={() => navigate(this.props.navigation, Screens.CHAT_ARCHIVE)}
        testID={`${this.about().testID}-control-2`}
      />
    );
  }

  /**
   * A subclass that returns false takes the archive button off its rows.
   */
  protected canArchive() {
    return true;
  }

  /**
   * Shows the icon and colour of the chosen flag, and a crossed circle where the attributes give
   * no icon.
   */
  private renderFilters() {
    const { icon, color } = getFlagAttributes(this.state.filterFlag);
    return (
      <View style={this.styles.filters}>
        <View style={[this.theme.tablet_center, this.styles.filters_line]}>
          <ButtonIconComponent
            icon={icon ?? 'circle-off-outline'}
            iconSize={18}
            iconStyle={{ color }}
            title={texts.chat_flag_filter}
            flat
            style={this.styles.filter}
            onPress={this.handleOnPressFilter}
            testID={`${this.about().testID}-filter-flag`}
          />
          {this.renderLink?.()}
        </View>
      </View>
    );
  }

  /**
   * Null chats, an empty array and a filled one lead to three different views. The connection
   * matters only for the first: once chats have arrived they stay on screen, even when it is lost.
   * The flag sheet is mounted in all three, so its ref does not depend on the list.
   */
  override render() {
    const { title, testID, icon, empty, emptyText, add } = this.about();
    const { chats, isAway } = this.state;
    // The border and round corners belong to the centred column; on other widths the rows run from
    // edge to edge.
    const isColumn = this.theme.tablet_dimension_width.width === COLUMN_WIDTH;
    return this.frame(
      { title, back: true, testIDPrefix: `${testID}-control-4`, backTestID: `${testID}-back` },
      <>
        {!chats && <MissingList failed={isAway} onRetry={this.follow} />}
        {chats?.length === 0 && (
          <InfoCardComponent
            icon={icon}
            title={empty}
            subtitle={emptyText}
            buttonTitle={add}
            onPress={this.add}
            testID={`${testID}-control-5`}
            buttonTestID={`${testID}-empty-add`}
          />
        )}
        {!!chats?.length && (
          <GestureHandlerRootView style={this.theme.flex_1}>
            {this.renderFilters()}
            <RowList
              rows={this.rows(chats)}
              contentStyle={[this.theme.tablet_center, add && { paddingBottom: 96 }]}
              bodyStyle={[this.styles.rows, isColumn && this.styles.card]}
              testID={`${testID}-list`}
            />
            {add && <FloatingButton title={add} onPress={this.add} testID={`${testID}-add`} />}
          </GestureHandlerRootView>
        )}
        {this.renderSheets?.()}
        <ChatFlagSelectorComponent ref={this.flagSelector} testID={`${testID}-control-3`} />
      </>,
    );
  }
}
