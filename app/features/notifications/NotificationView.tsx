/*
 * Lists the user's messages in pages under headings of days, and lets her open, archive or clear
 * them. Both a page that arrives and the screen coming into focus lead to markSeen, which tells
 * the server that the messages are read, but only while the screen is focused. Marking and
 * clearing also have the NotificationManager load its badges anew. Removing one or clearing all
 * goes to the server and then changes the pages held here.
 */
import { AssistanceApi } from '@/api/assistance';
import { ConnectionManager } from '@/api/ConnectionManager';
import { getPrettyDateForTitle } from '@/foundation/format/dates';
import { error } from '@/foundation/logs/errors';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { notificationScreens } from '@/foundation/texts/notifications/notificationScreens';
import { notificationTitle } from '@/foundation/texts/notifications/notificationTitle';
import type { Message } from '@/models/notifications/Message';
import { navigate } from '@/shell/navigation/navigate';
import { leadsOn, openMessage } from '@/shell/navigation/openMessage';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { PagedList } from '@/ui/archetypes/PagedList';
import { withAppearance } from '@/ui/base/BaseComponent';
import NotificationItemComponent from './NotificationItemComponent';
import { NotificationManager } from './NotificationManager';

const texts = textsOf(notificationScreens, notificationTitle);
const api = () => ConnectionManager.getInstance(AssistanceApi);
const me = () => ApplicationManager.getInstance().getUser()?.id;

/** What lies behind the bell, day by day. Whoever opens it has read it. */
class NotificationView extends PagedList<Message> {
  about() {
    return {
      name: 'NotificationView',
      title: texts.notifications_title,
      testID: 'notifications',
      empty: texts.notifications_empty_title,
      emptyText: ApplicationManager.getInstance().isApplicationModeCustomer()
        ? texts.notifications_empty_customer
        : texts.notifications_empty_subtitle,
      icon: 'bell-outline',
      event: 'MESSAGE',
      lineFrom: 80,
    } as const;
  }

  override componentDidMount() {
    super.componentDidMount();
    // Covers messages that were fetched while another screen was on top: they are looked at again
    // when this one regains focus. What addListener returns ends the listening and is kept in
    // releases.
    this.releases.add(this.props.navigation.addListener('focus', () => this.markSeen(this.pages.items)));
  }

  protected override canAdd() {
    return false;
  }
  protected override hasSearch() {
    return false;
  }

  async page(_: Owner, from: number, limit: number) {
    const messages = await api().notificationRetrieveMessages(me(), from, limit);
    // The fresh messages are passed in directly, as the focus listener only sees what the list
    // held when it fired.
    this.markSeen(messages);
    return messages;
  }

  /** What comes while another screen lies above waits until she is back. */
  private markSeen(messages: readonly Message[] | null) {
    const isSeen = this.props.navigation.isFocused();
    // One unread message is enough, because markRead names no message and speaks for the user as a
    // whole. Only an explicit false counts, so a message without the flag sets nothing off. The
    // call is not awaited, and the page is returned without waiting for it.
    if (isSeen && messages?.some(({ isRead }) => isRead === false)) void this.markRead();
  }

  private async markRead() {
    try {
      await api().notificationUpdateMessagingRead(me());
      // Comes after the update is through, so that the badges are not loaded with the old count.
      NotificationManager.getInstance().loadBadges();
    } catch (failure) {
      error('NotificationView/markRead', failure); // the next opening does it
    }
  }

  protected override day({ createdAt }: Message) {
    // Messages whose dates give the same text here share a day.
    return getPrettyDateForTitle(createdAt);
  }

  row(message: Message) {
    // A message that leads nowhere gets no press handler, though it can still be removed.
    const onPress = leadsOn(message) ? this.press : undefined;
    return new NotificationItemComponent({ message, onPress, onRemove: this.handleOnPressRemove });
  }

  open(message: Message | null) {
    if (message) openMessage(this.props.navigation, message);
  }

  /**
   * The message is archived by its id and then dropped from the pages, which spares loading the
   * list again.
   */
  handleOnPressRemove = (message: Message) =>
    this.act(
      'NotificationView/handleOnPressRemove',
      () => api().notificationArchiveMessage(me(), message.id),
      () => this.pages.drop(message),
    );

  private clearAll = () =>
    this.act(
      'NotificationView/clearAll',
      () => api().notificationUpdateMessagingArchive(me()),
      () => {
        // Archiving for the user as a whole leaves nothing to show, so the list is emptied at once
        // rather than fetched again.
        this.pages.set([]);
        NotificationManager.getInstance().loadBadges();
      },
    );

  /**
   * Only asks. The clearing itself hangs on the positive button.
   */
  handleHeaderRightButton = () =>
    this.dialogComponent.current?.present({
      title: texts.notifications_clear_question,
      buttonPositiveTitle: texts.notifications_clear,
      buttonPositiveOnPress: this.clearAll,
      buttonNegativeTitle: texts.word_cancel,
    });

  /**
   * The entry for clearing is there only while the list holds something; null pages count as
   * empty, so it is also absent before the first page.
   */
  protected override menu() {
    return [
      {
        title: texts.notifications_settings,
        icon: 'tune-variant',
        onPress: () => navigate(this.props.navigation, Screens.NOTIFICATION_SETTINGS),
      },
      ...(this.pages.items?.length
        ? [
            {
              title: texts.notifications_clear,
              icon: 'delete-outline',
              destructive: true,
              onPress: this.handleHeaderRightButton,
            },
          ]
        : []),
    ];
  }
}

export default withAppearance(NotificationView);
