/*
 * Shows one switch for quiet on this device and, per channel, a switch for each type of message
 * that has a status there. The settings are fetched on mount into the state, and the switches are
 * drawn from that state. An option is a single string naming channel and type together, which read
 * takes apart when a switch is drawn or turned. The quiet option goes another way: it is read from
 * and written to the application, without the settings in the state.
 */
import { AssistanceApi } from '@/api/assistance';
import { ConnectionManager } from '@/api/ConnectionManager';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { notificationScreens } from '@/foundation/texts/notifications/notificationScreens';
import { type MessageSetting, MessageSettingStatus } from '@/models/accounts/MessageSetting';
import { MessageType } from '@/models/notifications/Message';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { SettingsPage } from '@/ui/archetypes/SettingsPage';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';

const texts = textsOf(notificationScreens);
const api = () => ConnectionManager.getInstance(AssistanceApi);
const application = () => ApplicationManager.getInstance();

/**
 * The order here is the order of the sections, and each word is also the key of a status on
 * MessageSetting, the channel sent to the server and the end of a title's text key.
 */
const CHANNELS = ['push', 'email', 'sms'] as const;
type Channel = (typeof CHANNELS)[number];
/** The switch of one channel for one type of message, or of this device. */
type Option = `${Channel} ${string}` | 'quiet';

/** What customers are told of. */
const FOR_CUSTOMERS: readonly (string | null)[] = [MessageType.CHAT, MessageType.ORDER, MessageType.PAYMENT_COLLECTION];

/**
 * Undoes the joining done in sections: 'email x' becomes ['email', 'x']. The cut is made at
 * spaces, so a type has to be free of them.
 */
const read = (option: Option) => option.split(' ') as [Channel, string];

/** On which ways she wants to hear of what. */
class NotificationSettingsView extends SettingsPage<Option, ScreenProps, { settings: MessageSetting[] }> {
  about() {
    return {
      name: 'NotificationSettingsView',
      title: texts.notifications_settings,
      testID: 'notification-settings',
    };
  }

  protected override extra() {
    // Empty until loadData answers, so sections and read can run before that without a check for
    // null.
    return { settings: [] };
  }

  override componentDidMount() {
    this.loadData();
  }

  loadData = () =>
    this.load(
      'NotificationSettingsView/loadData',
      () => api().notificationRetrieveSettings(application().getUser()?.id),
      settings => this.setState({ settings }),
    );

  protected override read(option: Option) {
    if (option === 'quiet') return application().isNotificationDoNotDisturbEnabled();
    const [channel, type] = read(option);
    const setting = this.state.settings.find(one => one.type === type);
    // A type without a setting reads as off, since undefined is not ACTIVE.
    return setting?.[channel] === MessageSettingStatus.ACTIVE;
  }

  protected override async write(_: Owner, option: Option, active: boolean) {
    if (option === 'quiet') return application().setNotificationDoNotDisturb(active);
    const [channel, type] = read(option);
    const status = active ? MessageSettingStatus.ACTIVE : MessageSettingStatus.INACTIVE;
    // Awaited before the state changes: when the call fails, the settings held here stay as they
    // were.
    await api().notificationUpdateSetting(application().getUser()?.id, channel, type, status);
    // Works from the state at the time of the update, so two switches turned shortly after one
    // another do not overwrite each other's result.
    this.setState(({ settings }) => ({
      settings: settings.map(one => (one.type === type ? one.copyWith({ [channel]: status }) : one)),
    }));
  }

  /** Ways on which nobody reaches her have no switches. */
  sections() {
    const isCustomer = application().isApplicationModeCustomer();
    const settings = this.state.settings.filter(({ type }) => !isCustomer || FOR_CUSTOMERS.includes(type));
    // Text keys have underscores where types have hyphens: a type 'a-b' looks for
    // notifications_of_a_b. Where no text is found, the bare type is shown.
    const titleOf = (type: string | null) =>
      isCustomer && type === MessageType.ORDER
        ? texts.notifications_of_own_order
        : (texts.getString(`notifications_of_${type?.replaceAll('-', '_')}`) ?? String(type));
    // A setting without a status for a channel gives an empty entry in place of a row, so the same
    // type may have a switch under one channel and none under another.
    return [
      {
        rows: [
          {
            option: 'quiet' as const,
            title: texts.notifications_quiet,
            subtitle: texts.notifications_quiet_text,
          },
        ],
      },
      ...CHANNELS.map(channel => ({
        title: texts[`notifications_${channel}`],
        rows: settings.map(
          ({ type, [channel]: status }) =>
            status && {
              option: `${channel} ${type}` as const,
              title: titleOf(type),
            },
        ),
      })),
    ];
  }
}

export default withAppearance(NotificationSettingsView);
