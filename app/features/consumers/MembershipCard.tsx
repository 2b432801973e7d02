/*
 * Draws one membership as a card of fixed size: the shop's picture, the names of the subscription
 * and the shop, and a single extra line beneath. That line is the status badge while something is
 * owed, otherwise the licence plates, or nothing when there are none. A press hands the whole
 * membership back to the caller.
 */
import { Text, View } from 'react-native';
import ShopPicture from '@/features/business/ShopPicture';
import { getSubscriptionStatusAttributes } from '@/foundation/captions/subscriptionAttributes';
import type { Palette } from '@/foundation/palette';
import type { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import StatusBadge from '@/ui/parts/StatusBadge';
import { cardGround } from './cards.styles';
import TwoLines from './TwoLines';

interface MembershipCardProps {
  membership: SubscriptionSubscriber;
  onPress: (membership: SubscriptionSubscriber) => void;
  testID?: string;
}

/**
 * The height of 112 less 6 of padding above and below leaves 100, the width of the picture, whose
 * radius of 50 is half of that.
 */
const styles = (colors: Palette) => ({
  container: {
    ...cardGround(colors),
    width: 320,
    height: 112,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    padding: 6,
  },
  status: { marginTop: 8 },
  plate: {
    alignSelf: 'flex-start',
    marginTop: 8,
    paddingHorizontal: 8,
    paddingVertical: 2,
    backgroundColor: colors.primaryContent,
    borderRadius: 4,
  },
  plate_text: { fontFamily: FontFamily.medium, fontSize: 14, letterSpacing: 0.6, color: colors.primaryText },
});

/** A membership that she holds, with the car that it is for. */
class MembershipCard extends BasePureComponent<MembershipCardProps> {
  override render() {
    const { membership, onPress, testID } = this.props;
    const { subscription } = membership;
    const status = getSubscriptionStatusAttributes(membership.status);
    // Returning an empty array lets flatMap drop vehicles without a plate, so no stray separator
    // appears: plates 'AB 1', '' and 'CD 2' become 'AB 1 · CD 2'. With no plates left, the box is
    // not drawn, as it would be an empty patch.
    const plates = membership.getVehicles().flatMap(({ licensePlate }) => licensePlate || []);
    return (
      <Touchable style={this.styles.container} onPress={() => onPress(membership)} testID={testID}>
        {subscription?.business && <ShopPicture business={subscription.business} width={100} radius={50} />}
        <TwoLines name={subscription?.name ?? ''} text={subscription?.business?.name ?? ''}>
          {membership.isOwed() && <StatusBadge text={status.text} color={status.color} style={this.styles.status} />}
          {!membership.isOwed() && plates.length > 0 && (
            <View style={this.styles.plate}>
              <Text style={this.styles.plate_text} numberOfLines={1}>
                {plates.join(' · ')}
              </Text>
            </View>
          )}
        </TwoLines>
      </Touchable>
    );
  }
}

export default withAppearance(MembershipCard, styles);
