/*
 * Loads one message and shows it, followed by the people it was delivered to if the server counts
 * any. `ask` fetches the message first, because its delivery count decides whether a second
 * request is needed, and `sections` draws both from the resulting `Told`. An unread message is
 * reported as read on the side, without holding up the screen. Once that has succeeded, the same
 * event is dispatched that `about` names for this view.
 */
import { Text, View } from 'react-native';
import { EventManager } from '@/foundation/EventManager';
import { formatPlannedHour } from '@/foundation/format/dates';
import { getInitialsFromName } from '@/foundation/format/names';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { orvaneMessages } from '@/foundation/texts/orvanes/orvaneMessages';
import { OrvaneBroadcast, OrvaneDelivery } from '@/models/orvane/OrvaneBroadcast';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import PersonRow from '@/ui/lists/PersonRow';
import Panel from '@/ui/parts/Panel';
import Section from '@/ui/parts/Section';
import StatusBadge from '@/ui/parts/StatusBadge';
import { describeTime, standsOut } from './describeBroadcast';
import { whileThere } from './explained';
import { OrvaneBroadcastManager } from './managers/OrvaneBroadcastManager';

const texts = textsOf(orvaneMessages);

interface Params {
  /**
   * May be null, and `ask` also falls back to null when the route has no params at all.
   */
  broadcastId: number | null;
}
/**
 * What `ask` brings and `sections` draws. Both parts arrive together, so the list of readers
 * belongs to the message beside it.
 */
interface Told {
  broadcast: OrvaneBroadcast;
  /** For managers: whom it has reached. */
  deliveries: OrvaneDelivery[];
}

const styles = (colors: Palette) => ({
  message: { padding: 24 },
  title: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  meta: { marginTop: 4, fontFamily: FontFamily.regular, fontSize: 13, color: colors.secondaryText },
  priority: { marginTop: 8 },
  body: { marginTop: 16, fontFamily: FontFamily.regular, fontSize: 15, lineHeight: 22, color: colors.primaryText },
  read: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
});

/**
 * Looked up at each call, so loading the module does not yet create or fetch a manager.
 */
const manager = () => OrvaneBroadcastManager.getInstance();

/** One message as its readers see it. Its managers also see who has read it. */
class OrvaneBroadcastDetailView extends Overview<Told, ScreenProps<Params>> {
  about() {
    return {
      name: 'OrvaneBroadcastDetailView',
      title: texts.orvane_message,
      testID: 'orvane-broadcast',
      event: 'ORVANE_BROADCAST_CHANGED',
    } as const;
  }

  /**
   * Hands over the running request, the data already on the screen and a way back, so the decision
   * to leave is taken in `whileThere` and `ask` can simply throw.
   */
  fetch() {
    return whileThere(this.ask(), this.state.data, () => this.props.navigation.goBack());
  }

  private async ask(): Promise<Told> {
    const { broadcastId = null } = this.props.route.params ?? {};
    const broadcast = new OrvaneBroadcast().deserialize(await manager().get(broadcastId));
    // With a count of 0, null or undefined the second request is skipped and the list is empty,
    // which later leaves out the whole section of readers.
    const deliveries = broadcast.deliveryCount ? await manager().listDeliveries(broadcastId) : [];
    // Not awaited, so the message appears without waiting for this call. That is only possible
    // because `markRead` catches its own failures; otherwise a lost connection would end in an
    // unhandled rejection.
    if (broadcast.isUnread) void this.markRead(broadcast);
    return { broadcast, deliveries: deliveries.map(one => new OrvaneDelivery().deserialize(one)) };
  }

  /** If the server does not hear of it, the message stays unread and is marked at the next look. */
  private async markRead({ id }: OrvaneBroadcast) {
    try {
      await manager().markRead(id);
      // Comes after the awaited call, so whoever reloads on this event asks a server that has
      // already been told. If the call fails, no event goes out.
      EventManager.getInstance().dispatchEvent('ORVANE_BROADCAST_CHANGED', { id });
    } catch (failure) {
      // Only logged: the reader can do nothing about it, and the message itself is on the screen
      // all the same.
      error('OrvaneBroadcastDetailView/markRead', failure);
    }
  }

  /**
   * Each part that may be missing is left out whole. Without an author the line holds only the
   * time and no stray dot, and without targets there is no line of receivers. `!!body` turns an
   * empty string into false, because React Native does not allow a bare string outside a `Text`.
   */
  private renderMessage({ broadcast }: Told) {
    const { title, body, authorName, targets } = broadcast;
    // Can be nothing, or come without a colour; in both cases no badge is drawn.
    const priority = standsOut(broadcast);
    return (
      <Panel first>
        <View style={this.styles.message}>
          <Text style={this.styles.title} accessibilityRole="header">
            {title}
          </Text>
          <Text style={this.styles.meta}>{[authorName, describeTime(broadcast)].filter(Boolean).join(' · ')}</Text>
          {targets.length > 0 && (
            <Text style={this.styles.meta}>
              {fillText(texts.orvane_message_to, { groups: targets.map(({ name }) => name).join(', ') })}
            </Text>
          )}
          {priority?.color && (
            <StatusBadge text={priority.text} color={this.colors[priority.color]} style={this.styles.priority} />
          )}
          {!!body && (
            <Text style={this.styles.body} selectable>
              {body}
            </Text>
          )}
        </View>
      </Panel>
    );
  }

  /**
   * An arrow function, so that `map` can call it without losing `this`. The time of reading
   * decides the right-hand side: a badge with that time, or a plain word that it is still unread.
   */
  private renderDelivery = ({ id, name, resourceUrl, readAt }: OrvaneDelivery) => (
    <PersonRow
      key={id}
      name={name ?? ''}
      picture={resourceUrl}
      initials={getInitialsFromName(name)}
      testID="orvane-broadcast-reader"
    >
      {readAt ? (
        <StatusBadge text={formatPlannedHour(readAt)} color={this.colors.positive} />
      ) : (
        <Text style={this.styles.read}>{texts.orvane_message_unread}</Text>
      )}
    </PersonRow>
  );

  sections(told: Told) {
    const { broadcast, deliveries } = told;
    // The heading takes its numbers from the message, not from the length of the list, and a
    // missing number counts as 0. With a `readCount` of 3 and a `deliveryCount` of 12 it is filled
    // with 3 and 12.
    const { readCount, deliveryCount } = broadcast;
    return [
      { body: this.renderMessage(told) },
      {
        body: deliveries.length > 0 && (
          <Section title={fillText(texts.orvane_message_read_by, { read: readCount ?? 0, count: deliveryCount ?? 0 })}>
            {deliveries.map(this.renderDelivery)}
          </Section>
        ),
      },
    ];
  }
}

export default withAppearance(OrvaneBroadcastDetailView, styles);
