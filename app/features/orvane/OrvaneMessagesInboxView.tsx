/*
 * Lists the broadcasts of the current organization and decides where each of them opens. The
 * manager returns plain records for the organization's id, and `fetch` turns them into models,
 * from which the rows and the searchable words are made. Whether the organization is managed
 * settles both the right to add and the wording of the empty list.
 */
import { textsOf } from '@/foundation/texts/Localization';
import { orvaneMessages } from '@/foundation/texts/orvanes/orvaneMessages';
import { orvaneTabs } from '@/foundation/texts/orvanes/orvaneTabs';
import { OrvaneBroadcast, OrvaneBroadcastStatus as Status } from '@/models/orvane/OrvaneBroadcast';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import BroadcastRow from './BroadcastRow';
import { OrvaneBroadcastManager } from './managers/OrvaneBroadcastManager';
import { OrvaneOrganizationManager } from './managers/OrvaneOrganizationManager';

const texts = textsOf(orvaneMessages, orvaneTabs);

/**
 * Asked anew at each use, so a switch of organization is seen without keeping a copy here. There
 * may be none, hence the `?.` wherever it is called.
 */
const organization = () => OrvaneOrganizationManager.getInstance().getCurrentOrganization();

/** What the organization has told somebody; managers find all messages here, and those that they still write. */
class OrvaneMessagesInboxView extends RecordList<OrvaneBroadcast> {
  about() {
    const isManager = this.canAdd();
    return {
      name: 'OrvaneMessagesInboxView',
      title: texts.orvane_tab_messages,
      testID: 'orvane-inbox',
      empty: texts.orvane_messages_empty,
      emptyText: isManager ? texts.orvane_messages_empty_manager : texts.orvane_messages_empty_text,
      icon: 'email-outline',
      add: texts.orvane_message_new,
      event: 'ORVANE_BROADCAST_CHANGED',
    } as const;
  }

  protected override hasWayBack() {
    return false;
  }

  async fetch() {
    const broadcasts = await OrvaneBroadcastManager.getInstance().list(organization()?.id);
    return broadcasts.map(one => new OrvaneBroadcast().deserialize(one));
  }

  protected override changed() {
    this.pages.load('refresh');
  }

  protected override words({ title, body }: OrvaneBroadcast) {
    return `${title} ${body ?? ''}`;
  }

  /**
   * Without a current organization the answer is false, so nobody is offered a new message then.
   */
  protected override canAdd() {
    return organization()?.isManaged() ?? false;
  }

  row(broadcast: OrvaneBroadcast) {
    return new BroadcastRow({ broadcast, onPress: this.press, testID: 'orvane-inbox-message' });
  }

  /**
   * A draft goes to the composer with its whole JSON. Null goes there too, with `broadcast`
   * undefined, which stands for a new message. A broadcast of another status is passed to the
   * detail screen by id alone.
   */
  open(broadcast: OrvaneBroadcast | null) {
    const { navigation } = this.props;
    if (broadcast && broadcast.status !== Status.DRAFT)
      navigate(navigation, Screens.ORVANE_BROADCAST_DETAIL, { broadcastId: broadcast.id });
    else navigate(navigation, Screens.ORVANE_BROADCAST_COMPOSER, { broadcast: broadcast?.toJSON() });
  }
}

export default withAppearance(OrvaneMessagesInboxView);
