/*
 * Draws an order as a paper ticket: the shop on the stub, then a dashed tear line with a notch at
 * either end, then time and person, then contents and status. Both lower parts ask nextVisit for
 * the visit to show, and fall back to the order itself when there is none, so goods without an
 * appointment fit the same card. Nothing is kept in state; a press hands the order to the caller.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { formatAmount } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { finding } from '@/foundation/texts/consumers/finding';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import type { Order } from '@/models/orders/Order';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import { Touchable } from '@/ui/controls/Touchable';
import { heightOfRow, RowComponent } from '@/ui/lists/RowComponent';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import { FitText } from '@/ui/parts/FitText';
import { ResourceResizeType } from '@/ui/parts/ResourceResizeType';
import StatusBadge from '@/ui/parts/StatusBadge';
import BusinessOrderComponent from './BusinessOrderComponent';
import { dayOf, hourOf, nextVisit } from './visit';

const texts = textsOf(finding);

interface TicketProps {
  order: Order;
  onPress: (order: Order) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/**
 * Reported by getSize, while render sets a minimum height through heightOfRow, so the card can
 * grow when its contents need more.
 */
const HEIGHT = 270;
/**
 * The tear line and the notches are placed from this number, not from the measured stub. The
 * shop's row must therefore stay about this high, and an order without a business gets an empty
 * box of the same height.
 */
const STUB = 78;
/**
 * Diameter of the punched holes. A notch starts at 78 - 10 - 1 = 67 and is 20 high, so its middle
 * lies at 77, where the tear line is. The 1 taken off makes up for the card's border, inside which
 * absolute children are placed. Each window is 11 wide and moved out by 1 to hide that border, and
 * the hole's negative margin of 10 puts its centre on the card's outer edge. The holes are filled
 * with primaryBackground, so they look cut out only on a ground of that colour.
 */
const NOTCH = 20;

const styles = (colors: Palette) => ({
  container: {
    ...theme(colors).elevation3,
    marginHorizontal: 24,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 8,
  },
  texts: { flex: 1 },
  name: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 15, textAlign: 'right', color: colors.secondaryText },
  tear: {
    position: 'absolute',
    top: STUB - 1,
    right: NOTCH,
    left: NOTCH,
    height: 1,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: colors.borderPrimary,
  },
  /** Shows the inner half of a circle, and covers the card's edge there. */
  notch: { position: 'absolute', top: STUB - NOTCH / 2 - 1, width: NOTCH / 2 + 1, height: NOTCH, overflow: 'hidden' },
  notch_left: { left: -1 },
  notch_right: { right: -1, alignItems: 'flex-end' },
  hole: {
    width: NOTCH,
    height: NOTCH,
    backgroundColor: colors.primaryBackground,
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: NOTCH / 2,
  },
  hole_left: { marginLeft: -NOTCH / 2 },
  hole_right: { marginRight: -NOTCH / 2 },
  when: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingTop: 18, paddingHorizontal: 16 },
  day: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  hour: { fontFamily: FontFamily.bold, fontSize: 52, lineHeight: 60, letterSpacing: -1, color: colors.primaryText },
  half: { fontSize: 24, letterSpacing: 0 },
  clocks: { fontFamily: FontFamily.regular, fontSize: 14, letterSpacing: 0 },
  what: { flexDirection: 'row', alignItems: 'center', gap: 8, marginTop: 14, paddingHorizontal: 16 },
  count: {
    minWidth: 22,
    height: 22,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryAccent,
    borderRadius: 11,
  },
  count_text: { fontFamily: FontFamily.bold, fontSize: 14, color: colors.textOnDark },
  details: { flexDirection: 'row', justifyContent: 'space-between', gap: 12, marginTop: 4, paddingHorizontal: 16 },
});

/** A visit or an order, as one would hold it out at the door: where, when and with whom. */
class OrderCustomerComponent extends RowComponent<TicketProps> {
  getSize() {
    return HEIGHT;
  }

  /** Of goods nobody has said when they are ready; what they cost is known. */
  private renderWhen() {
    const { order } = this.props;
    const visit = nextVisit(order);
    const person = visit?.professionalUser;
    // Stays undefined without a visit or without its date, and the lines below then show status
    // and price in place of day and hour. The present moment goes through the same shownThere
    // before dayOf compares the two, so both are in the same terms.
    const start = visit?.reservationDate && visit.shownThere(visit.reservationDate);
    // The amount comes in an array of one, which leaves half undefined, and the small text after
    // the large one is skipped.
    const [large, half] = start ? hourOf(start) : [formatAmount(order.currency, order.total)];
    const clocks = start && visit.getClocks();
    return (
      <View style={this.styles.when}>
        <View style={this.styles.texts}>
          <FitText style={this.styles.day}>
            {start ? dayOf(start, visit.shownThere(new Date())) : order.getStatusAttributes().text}
          </FitText>
          <FitText style={this.styles.hour}>
            {large}
            {!!half && <Text style={this.styles.half}> {half}</Text>}
            {!!clocks && <Text style={this.styles.clocks}> {clocks}</Text>}
          </FitText>
        </View>
        {person && (
          <AvatarComponent
            size={88}
            source={person.getDisplayImage()}
            initials={person.getInitials()}
            resourceSizeType={ResourceResizeType.MEDIUM}
          />
        )}
      </View>
    );
  }

  private renderWhat() {
    const { order } = this.props;
    const visit = nextVisit(order);
    // First name only, cut at the first space. Without a professional it is undefined, and the
    // line with duration and name is left out.
    const person = visit?.professionalUser?.getDisplayName().split(' ')[0];
    // The visit's own status goes before the order's, since the ticket is about that visit.
    const status = (visit ?? order).getStatusAttributes();
    // The visit leads, the products follow, and empty names are dropped before joining. A visit
    // 'Haircut' with a product 'Wax', booked for Anna Smith, reads 'Haircut, Wax · Anna'; without
    // a related person the dot goes too, as the second filter removes the missing part. The price
    // stands beside this only when there is a visit, because otherwise renderWhen already shows it
    // large.
    const names = [visit?.getDisplayName(), ...(order.products ?? []).map(line => line.getName())].filter(Boolean);
    return (
      <>
        <View style={this.styles.what}>
          <View style={this.styles.count}>
            <Text style={this.styles.count_text}>{order.getTotalItemCount()}</Text>
          </View>
          <Text style={[this.styles.name, this.styles.texts]} numberOfLines={1}>
            {[names.join(', '), visit?.relatedPersonCustomer?.getFullName().split(' ')[0]].filter(Boolean).join(' · ')}
          </Text>
          {visit && <Text style={this.styles.name}>{formatAmount(order.currency, order.total)}</Text>}
        </View>
        <View style={this.styles.details}>
          <StatusBadge text={status.text} color={status.color} />
          {visit && person && (
            <View style={this.styles.texts}>
              <FitText style={this.styles.text}>
                {fillText(texts.home_with, { duration: visit.getDuration(), name: person })}
              </FitText>
            </View>
          )}
        </View>
      </>
    );
  }

  /**
   * The tear line and the notches come last so that they are painted over the card's contents and
   * border. The caller's style is also last in its list, and so can override the margins or the
   * minimum height.
   */
  override render() {
    const { order, onPress, style, testID } = this.props;
    return (
      <Touchable
        style={[this.styles.container, { minHeight: heightOfRow(this) }, style]}
        activeOpacity={0.9}
        onPress={() => onPress(order)}
        testID={testID}
      >
        {order.business ? <BusinessOrderComponent business={order.business} /> : <View style={{ height: STUB }} />}
        {this.renderWhen()}
        {this.renderWhat()}
        <View style={this.styles.tear} />
        <View style={[this.styles.notch, this.styles.notch_left]}>
          <View style={[this.styles.hole, this.styles.hole_left]} />
        </View>
        <View style={[this.styles.notch, this.styles.notch_right]}>
          <View style={[this.styles.hole, this.styles.hole_right]} />
        </View>
      </Touchable>
    );
  }
}

export default withAppearance(OrderCustomerComponent, styles);
