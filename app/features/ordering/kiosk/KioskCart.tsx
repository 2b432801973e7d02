/*
 * Draws the whole cart: header with the order type, lines, discounts, note, rewards, totals and
 * the ways on. It holds no copy of the order; presses go out through the callbacks, and a change
 * shows once the parent passes new props. Lines and discounts scroll, while the actions, totals
 * and buttons below stay in view. `loading` and `failed` decide whether the large total is a
 * spinner, a dash or an amount.
 */
import React from 'react';
import { ActivityIndicator, Dimensions, ScrollView, Text, View } from 'react-native';
import { countLines } from '@/features/orders/countLines';
import OrderTotalsComponent from '@/features/orders/OrderTotalsComponent';
import NoteSelectorComponent from '@/features/picker/NoteSelectorComponent';
import { getOrderTypeAttributes } from '@/foundation/captions/orderAttributes';
import { formatAmount } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { kioskOrder } from '@/foundation/texts/kioskOrder';
import { textsOf } from '@/foundation/texts/Localization';
import { order as orderTexts } from '@/foundation/texts/orders/order';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { toAmount } from '@/models/amounts';
import type { Order } from '@/models/orders/Order';
import type { OrderDiscount } from '@/models/orders/OrderDiscount';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import type { Service } from '@/models/orders/Service';
import { OrderType } from '@/models/orders/values';
import { DiscountType } from '@/models/prices/Discount';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import IconButton from '@/ui/controls/IconButton';
import { Touchable } from '@/ui/controls/Touchable';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';
import { dueAfterPoints } from './dueAfterPoints';
import KioskLines from './KioskLines';

const texts = textsOf(kioskOrder, orderTexts, orderRecords);

/** One way on from the cart. */
export interface Way {
  title: string;
  /**
   * Serves as React key and as part of the test id, so it must differ among the ways of one cart.
   */
  name: string;
  onPress: () => void;
  /** It ends with a payment here. */
  pays?: boolean;
}

export interface KioskCartProps {
  order: Order;
  /**
   * Goes before `failed`: while it is true, the spinner stands in place of the total whatever the
   * other says.
   */
  loading: boolean;
  /** As she has said it. */
  customerName: string | null;
  /** The total is not known. */
  failed: boolean;
  /**
   * Their order matters: the last one is drawn as the main button.
   */
  ways: readonly Way[];
  onClose: () => void;
  /** Without these two, the lines were chosen elsewhere. */
  onEdit?: (product: OrderProduct | null, service: Service | null) => void;
  /**
   * `KioskLines` needs both; with one alone it shows no tools at all.
   */
  onDelete?: (product: OrderProduct | null, service: Service | null) => void;
  onType: (type: OrderType) => void;
  /**
   * Handed straight to the note sheet as its callback.
   */
  onNote: (note: string | null) => void;
  onClear: () => void;
  onRemoveDiscount: (discount: OrderDiscount) => void;
  /** Absent where the shop gives no points. */
  onPressRewards?: () => void;
}

/**
 * The types she can switch between here. An order of another type gets no switch in the header.
 */
const TYPES = [OrderType.DINE_IN, OrderType.TAKE_OUT] as const;
/** With less, the ways to take an order show their icons alone. */
const ROOM_FOR_WORDS = 520;

const styles = (colors: Palette) => ({
  container: { flex: 1, backgroundColor: colors.primaryBackground },
  header: {
    height: 72,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 14,
    backgroundColor: colors.secondaryContent,
    borderBottomWidth: 1,
    borderColor: colors.borderContent,
  },
  header_text: { flex: 1, marginLeft: 4, fontFamily: FontFamily.special_bold, fontSize: 24, color: colors.primaryText },
  type: {
    height: 52,
    flexDirection: 'row',
    alignItems: 'center',
    padding: 4,
    marginRight: 4,
    backgroundColor: colors.primaryContent,
    borderRadius: 26,
  },
  type_choice: {
    height: 44,
    minWidth: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 14,
    borderRadius: 22,
  },
  type_selected: { backgroundColor: colors.primaryAccent },
  type_text: { fontFamily: FontFamily.bold, fontSize: 16, color: colors.textOnDark },
  type_other_text: { color: colors.primaryText },
  title: {
    flexDirection: 'row',
    alignItems: 'baseline',
    justifyContent: 'space-between',
    paddingHorizontal: 24,
    paddingTop: 16,
    paddingBottom: 8,
  },
  title_text: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  count_text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.secondaryText },
  panel: {
    backgroundColor: colors.secondaryContent,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: colors.borderContent,
  },
  row: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 12, paddingLeft: 24, paddingRight: 12 },
  row_text: { flex: 1, fontFamily: FontFamily.medium, fontSize: 18, color: colors.primaryText },
  bottom: { backgroundColor: colors.secondaryContent, borderTopWidth: 1, borderColor: colors.borderContent },
  actions: { flexDirection: 'row', gap: 12, paddingHorizontal: 24, paddingTop: 16 },
  action: {
    flex: 1,
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    backgroundColor: colors.primaryContent,
    borderRadius: 8,
  },
  action_text: { flex: 1, fontFamily: FontFamily.medium, fontSize: 18, color: colors.primaryText },
  parts: { paddingTop: 16, paddingBottom: 0 },
  total: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 24,
    paddingBottom: 12,
  },
  total_text: { fontFamily: FontFamily.bold, fontSize: 24, color: colors.primaryText },
  sum_text: { fontFamily: FontFamily.bold, fontSize: 36, color: colors.primaryText },
  buttons: { flexDirection: 'row', gap: 12, paddingHorizontal: 24, paddingBottom: 16 },
  button: { height: 72, borderRadius: 8 },
  button_text: { fontSize: 20 },
});

/** The order once more before it is paid: nothing here needs reading twice. */
class KioskCart extends BaseComponent<KioskCartProps> {
  /**
   * The note sheet is rendered at the end of the cart and opened through this ref.
   */
  private note = React.createRef<InstanceType<typeof NoteSelectorComponent>>();

  /**
   * The mark follows `order.type`, so a press moves it only after the parent has changed the
   * order. The label for screen readers is set on the button itself because the visible word may
   * be missing: a window 519 wide shows icons alone, one of 520 shows the words too.
   */
  private renderType = (type: (typeof TYPES)[number]) => {
    const isChosen = this.props.order.type === type;
    const { text, icon } = getOrderTypeAttributes(type);
    return (
      <Touchable
        key={type}
        style={[this.styles.type_choice, isChosen && this.styles.type_selected]}
        onPress={() => this.props.onType(type)}
        role="radio"
        aria-checked={isChosen}
        accessibilityLabel={text}
        testID={`kiosk-cart-type-${type}`}
      >
        <Icon name={icon} size={22} color={isChosen ? this.colors.textOnDark : this.colors.primaryText} />
        {Dimensions.get('window').width >= ROOM_FOR_WORDS && (
          <Text style={[this.styles.type_text, !isChosen && this.styles.type_other_text]}>{text}</Text>
        )}
      </Touchable>
    );
  };

  /**
   * The switch is drawn only if the order's type is among its choices; otherwise neither would be
   * marked, as though she had still to decide.
   */
  private renderHeader() {
    const { order, onClose, onClear } = this.props;
    return (
      <View style={this.styles.header}>
        <IconButton icon="close" size={28} label={texts.word_close} onPress={onClose} testID="kiosk-cart-close" />
        <FitText style={this.styles.header_text} accessibilityRole="header">
          {texts.kiosk_your_cart}
        </FitText>
        {TYPES.some(type => type === order.type) && (
          <View style={this.styles.type} role="radiogroup">
            {TYPES.map(this.renderType)}
          </View>
        )}
        <IconButton
          icon="cart-remove"
          size={26}
          label={texts.order_clear_cart}
          onPress={onClear}
          testID="kiosk-cart-clear"
        />
      </View>
    );
  }

  /**
   * A cross appears on discounts that came with a coupon or were entered by hand; the others can
   * be read but not removed here. The gift icon marks those that stem from a loyalty reward.
   */
  private renderDiscount = (entry: OrderDiscount, place: number) => {
    // The fallback word also serves the label of the remove button, so that it never reads as a
    // removal of nothing.
    const name = entry.getName() ?? texts.word_discount;
    return (
      <View key={entry.id ?? `new ${place}`} style={this.styles.row}>
        <Icon name={entry.loyaltyRewardId ? 'gift-outline' : 'sale-outline'} color={this.colors.launcherMagenta} />
        <Text style={this.styles.row_text}>{name}</Text>
        {(entry.coupon || entry.discount?.type === DiscountType.MANUAL) && (
          <IconButton
            icon="close"
            label={`${texts.word_remove}: ${name}`}
            onPress={() => this.props.onRemoveDiscount(entry)}
          />
        )}
      </View>
    );
  };

  /**
   * Heads the lines as well as the discounts; the discounts pass no count, and their title stands
   * alone.
   */
  private renderTitle = (title: string, count?: string) => (
    <View style={this.styles.title}>
      <Text style={this.styles.title_text} accessibilityRole="header">
        {title}
      </Text>
      {count && <Text style={this.styles.count_text}>{count}</Text>}
    </View>
  );

  /**
   * The text may be a note of any length, hence the limit of two lines, which keeps the bottom
   * part from growing over the list.
   */
  private renderAction = (icon: string, text: string, color: string, name: string, onPress: () => void) => (
    <Touchable style={this.styles.action} onPress={onPress} testID={`kiosk-cart-${name}`}>
      <Icon name={icon} size={28} color={color} />
      <Text style={this.styles.action_text} numberOfLines={2}>
        {text}
      </Text>
    </Touchable>
  );

  /**
   * Points she redeems are shown as part of the discount, and the total comes from
   * `dueAfterPoints`. With a discount of 5 and a points credit of 3, the discount reads 8. Credit
   * and total have to be changed together, or the parts would no longer lead to the sum beneath
   * them.
   */
  private renderTotals() {
    const { order, loading, failed } = this.props;
    const { currency, subtotal, discount, tax, taxDetails } = order;
    // Added to the discount below, so both must be numbers first; `toAmount` is applied to each of
    // them.
    const credit = toAmount(order.loyaltyCreditApplyAmount);
    // Goes to the breakdown and to the large figure alike, so that the two cannot differ.
    const total = dueAfterPoints(order);
    // The breakdown is told to hide its own total, because the larger one underneath takes its
    // place. The breakdown looks at neither `loading` nor `failed`: during a reload it goes on
    // showing the figures the order holds, while the total gives way to the spinner.
    return (
      <>
        <OrderTotalsComponent
          {...{ currency, subtotal, tax, taxDetails }}
          discount={toAmount(discount) + credit}
          total={total}
          hidesTotal
          style={this.styles.parts}
        />
        <View style={this.styles.total}>
          <Text style={this.styles.total_text}>{texts.word_total}</Text>
          {loading ? (
            <ActivityIndicator color={this.colors.primaryAccent} />
          ) : (
            <Text style={this.styles.sum_text} testID="kiosk-cart-total">
              {failed ? '—' : formatAmount(currency, total)}
            </Text>
          )}
        </View>
      </>
    );
  }

  /**
   * All but the last way are drawn inverse. Of three, places 0 and 1 are inverse and place 2 is
   * solid; a single way is solid, since 0 is not below 0. The positive colour depends on `pays`
   * alone and not on the place.
   */
  private renderWay = ({ title, name, onPress, pays }: Way, place: number) => (
    <ButtonComponent
      key={name}
      title={title}
      inverse={place < this.props.ways.length - 1}
      onPress={onPress}
      style={[this.theme.flex, this.styles.button]}
      buttonStyle={[this.styles.button, pays && this.theme.background_positive]}
      textStyle={this.styles.button_text}
      testID={`kiosk-cart-${name}`}
    />
  );

  override render() {
    // `onEdit`, `onDelete` and `onPressRewards` may be absent: without the first two the lines
    // have no tools, and without the last the rewards button is left out.
    const { order, customerName, onEdit, onDelete, onNote, onPressRewards, ways } = this.props;
    // Notes of nothing but spaces count as none on the button, which then invites her to add one.
    const { relatedDiscounts, notes } = order;
    // Made anew in each render, so the sheet opens with the note the order has now. It gets the
    // note as stored, not the trimmed text from the button.
    const editNote = () => this.note.current?.present(notes, onNote);
    return (
      <View style={this.styles.container}>
        {this.renderHeader()}
        <ScrollView style={this.theme.flex_1} showsVerticalScrollIndicator={false}>
          <View style={this.theme.tablet_center}>
            {this.renderTitle(customerName ?? texts.order_details, countLines(order))}
            <View style={this.styles.panel}>
              <KioskLines order={order} onEdit={onEdit} onDelete={onDelete} />
            </View>
            {!!relatedDiscounts?.length && (
              <>
                {this.renderTitle(texts.word_discount)}
                <View style={this.styles.panel}>{relatedDiscounts.map(this.renderDiscount)}</View>
              </>
            )}
          </View>
        </ScrollView>
        <View style={this.styles.bottom}>
          <View style={this.theme.tablet_center}>
            <View style={this.styles.actions}>
              {this.renderAction(
                'note-text-outline',
                notes?.trim() || texts.order_add_note,
                this.colors.launcherAmber,
                'note',
                editNote,
              )}
              {onPressRewards &&
                this.renderAction(
                  'gift-outline',
                  texts.kiosk_rewards,
                  this.colors.launcherMagenta,
                  'rewards',
                  onPressRewards,
                )}
            </View>
            {this.renderTotals()}
            <View style={this.styles.buttons}>{ways.map(this.renderWay)}</View>
          </View>
        </View>
        <NoteSelectorComponent ref={this.note} />
      </View>
    );
  }
}

export default withAppearance(KioskCart, styles);
