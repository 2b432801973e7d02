/*
 * Draws how one order reaches its customer, by delivery or by pickup, with its status, address,
 * expected time, responsible person and notes. The card shows what its props say and reports
 * presses and choices through callbacks, so a change appears once the parent passes in a new
 * `delivery`. The status decides whether the time and the person can still be edited or the time
 * is only shown.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { fulfillment } from '@/foundation/texts/fulfillment';
import { textsOf } from '@/foundation/texts/Localization';
import { launcher } from '@/foundation/texts/launcher';
import type { User } from '@/models/accounts/User';
import type { FulfillmentDelivery } from '@/models/orders/FulfillmentRow';
import { formatDistance } from '@/models/places/distance';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import PressField from '@/ui/controls/PressField';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import { formatWhen } from './describeRow';
import PersonField from './PersonField';
import StatusPill from './StatusPill';

const texts = textsOf(fulfillment, launcher);

/**
 * `onPressStatus`, `onPressExpected` and `onPressAddress` carry no value, so the parent has to
 * open whatever asks for one. `onAssign` hands over the chosen user directly.
 */
interface DeliveryCardProps {
  delivery: FulfillmentDelivery;
  people: User[];
  distanceKm: number | null;
  onPressStatus: () => void;
  onPressExpected: () => void;
  /** Only where there are addresses to choose from. */
  onPressAddress?: () => void;
  onAssign: (user: User) => void;
}

/** Nobody waits for these any more. A failed one may be tried again. */
const OVER = ['canceled', 'delivered', 'picked-up'];

const styles = (colors: Palette) => ({
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  name: { flex: 1, fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  place: { gap: 2 },
  text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  quiet: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
});

/** How an order reaches its customer. */
class DeliveryCard extends BaseComponent<DeliveryCardProps> {
  /**
   * A delivery shows its address part even when the address is missing, so that the gap is
   * noticed. With another method the part disappears if there is neither an address nor a
   * distance. The address can be pressed only for a delivery whose parent passes `onPressAddress`;
   * otherwise it is plain text.
   */
  renderAddress() {
    const { delivery, distanceKm, onPressAddress } = this.props;
    const { method, address } = delivery;
    const distance = formatDistance(distanceKm);
    if (method !== 'delivery' && !address && !distance) return null;
    // An empty address counts as missing, just like null, because `||` replaces both. Only the
    // plain text uses this; the field that can be pressed has its own placeholder.
    const text = address || texts.fulfillment_address_missing;
    return (
      <View style={this.styles.place}>
        {method === 'delivery' && onPressAddress ? (
          <PressField
            text={address ?? ''}
            placeholder={texts.fulfillment_address}
            onPress={onPressAddress}
            testID="fulfillment-delivery-address"
          />
        ) : (
          <>
            <Text style={this.styles.quiet}>{texts.fulfillment_address}</Text>
            <Text style={this.styles.text}>{text}</Text>
          </>
        )}
        {!!distance && (
          <Text style={this.styles.quiet}>
            {texts.fulfillment_distance}: {distance}
          </Text>
        )}
      </View>
    );
  }

  /**
   * An order that is canceled, delivered or picked up shows its expected time as quiet text, or
   * nothing if there is none. A missing status becomes an empty string, which is not in `OVER`, so
   * such an order keeps the fields for time and person, as a failed one does.
   */
  override render() {
    const { delivery, people, onPressStatus, onPressExpected, onAssign } = this.props;
    const { method, status, expectedDeliveryAt, assignedToId, assignedName, notes } = delivery;
    const isPickup = method === 'pickup';
    // Only `pickup` gets the title for pickups; other methods are shown as a delivery. The status
    // pill has the same title as its label, and the person is labelled by the same distinction, as
    // who hands over or who drives.
    const title = isPickup ? texts.fulfillment_pickup : texts.launcher_delivery;
    const expected = formatWhen(expectedDeliveryAt);
    return (
      <Section fields>
        <View style={this.styles.head}>
          <Text style={this.styles.name}>{title}</Text>
          <StatusPill status={status} label={title} onPress={onPressStatus} testID="fulfillment-delivery-status" />
        </View>
        {this.renderAddress()}
        {OVER.includes(status ?? '') ? (
          !!expected && (
            <Text style={this.styles.quiet}>
              {texts.fulfillment_list_expected} {expected}
            </Text>
          )
        ) : (
          <Pair>
            <PressField
              text={expected}
              placeholder={texts.fulfillment_list_expected}
              onPress={onPressExpected}
              testID="fulfillment-delivery-expected"
            />
            <PersonField
              label={isPickup ? texts.fulfillment_hands_over : texts.fulfillment_driver}
              people={people}
              id={assignedToId}
              name={assignedName}
              onChange={onAssign}
              testID="fulfillment-delivery-person"
            />
          </Pair>
        )}
        {!!notes && <Text style={this.styles.text}>{notes}</Text>}
      </Section>
    );
  }
}

export default withAppearance(DeliveryCard, styles);
