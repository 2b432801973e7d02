/*
 * Offers further items in a full-height sheet and previews what the order would cost with them.
 * Opening it stores the offer and starts from empty quantities; a tap changes a quantity, blanks
 * the total and, while something is chosen, schedules one request for the new one. The request
 * prices a copy of the order, so the real one stays untouched until the caller acts on the
 * selections from `onContinue`. Timer and turn check belong together: both are renewed whenever a
 * total becomes outdated.
 */
import { ActivityIndicator, Dimensions, ScrollView, Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrdersApi } from '@/api/orders';
import LargeItemComponent, { LARGE_CELL_WIDTH, LARGE_GAP } from '@/features/picker/cells/LargeItemComponent';
import { formatAmount } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import { kioskOrder } from '@/foundation/texts/kioskOrder';
import { textsOf } from '@/foundation/texts/Localization';
import { sumOf } from '@/models/amounts';
import type { Item } from '@/models/catalog/Item';
import { Order } from '@/models/orders/Order';
import { OrderProduct } from '@/models/orders/OrderProduct';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import BottomBar from '@/ui/parts/BottomBar';
import { SheetComponent } from '@/ui/sheets/SheetComponent';

const texts = textsOf(kioskOrder);

export interface Selection {
  itemId: number;
  quantity: number;
}

interface Props {
  /** `total`: what she has read that it costs with them; null while it was not known. */
  onContinue: (selections: Selection[], total: number | null) => void;
}

interface Offer {
  items: readonly Item[];
  order: Order;
}

interface State {
  quantities: Readonly<Record<number, number>>;
  /** Null while it is not known. */
  previewTotal: number | null;
  /**
   * Kept apart from `previewTotal`, because null has two meanings: still being asked, which shows
   * a spinner, or asked without success, which shows a dash.
   */
  totalsLoading: boolean;
}

/**
 * Shared by all openings, so it must not be changed in place; `change` builds a new `quantities`
 * object instead.
 */
const FRESH: State = { quantities: {}, previewTotal: null, totalsLoading: false };
/** A burst of taps asks once. */
const PAUSE_MS = 250;
const SIDE = 24;

/**
 * Widens the cells so that a full row fills the space between the margins. One gap is added to the
 * room because n cells have only n - 1 gaps between them. Were a cell 200 wide and the gap 16, a
 * window of 800 would give 800 - 48 + 16 = 768, room for 3 cells of 768 / 3 - 16 = 240. A narrow
 * window still gets one column, which also avoids dividing by zero.
 */
function cellWidth() {
  const room = Dimensions.get('window').width - 2 * SIDE + LARGE_GAP;
  return Math.floor(room / Math.max(1, Math.floor(room / (LARGE_CELL_WIDTH + LARGE_GAP)))) - LARGE_GAP;
}

const styles = (colors: Palette) => ({
  head: { alignItems: 'center', gap: 4, paddingHorizontal: SIDE, paddingVertical: 24 },
  title_text: { fontFamily: FontFamily.special_bold, fontSize: 28, textAlign: 'center', color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 18, textAlign: 'center', color: colors.secondaryText },
  items: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    columnGap: LARGE_GAP,
    paddingHorizontal: SIDE,
  },
  total: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginBottom: 12,
  },
  label_text: { fontFamily: FontFamily.regular, fontSize: 18, color: colors.secondaryText },
  total_text: { fontFamily: FontFamily.bold, fontSize: 32, color: colors.primaryText },
  buttons: { flexDirection: 'row', gap: 12 },
  button: { height: 72, borderRadius: 8 },
  button_text: { fontSize: 20 },
});

/** Something more, offered once before the customer pays, with what the order would cost then. */
class KioskAdditionalsSelectorComponent extends SheetComponent<Props, Offer, State> {
  override state = FRESH;
  /**
   * Kept on the instance so that the timer and the button handlers can reach it; null until the
   * sheet is first opened.
   */
  private offer: Offer | null = null;
  private timer: ReturnType<typeof setTimeout> | undefined;
  private isCurrent = () => false;

  /**
   * The old timer goes first, or a request scheduled for an earlier offer could run against this
   * one.
   */
  protected override opened(offer: Offer) {
    this.forgetTotals();
    this.offer = offer;
    this.setState(FRESH);
  }

  override componentWillUnmount() {
    this.forgetTotals();
    super.componentWillUnmount();
  }

  /**
   * Clearing the timer stops a request that has not begun. One already under way cannot be called
   * back, so a new turn is taken and its late answer is dropped by the check it started with.
   */
  private forgetTotals() {
    clearTimeout(this.timer);
    this.isCurrent = this.turn('totals');
  }

  // What she adds --------------------------------------------------------------------------------------------------------

  private getChosen({ items }: Offer): { item: Item; quantity: number }[] {
    // Keeps the order in which the items were offered; an item never touched counts as 0 and is
    // left out.
    return items
      .map(item => ({ item, quantity: this.state.quantities[item.id!] ?? 0 }))
      .filter(one => one.quantity > 0);
  }

  /**
   * Works from the previous state, so quick taps add up: two presses on an untouched item give 2.
   * Removing at 0 stays at 0. Scheduling runs as the callback of `setState`, because `getChosen`
   * must already see the new quantities.
   */
  private change = (item: Item, by: number) =>
    this.setState(
      ({ quantities }) => ({
        quantities: { ...quantities, [item.id!]: Math.max(0, (quantities[item.id!] ?? 0) + by) },
      }),
      this.schedulePreviewTotals,
    );

  /**
   * Runs after each change of quantity. When the last item is taken away again, nothing is asked
   * and no spinner remains.
   */
  private schedulePreviewTotals = () => {
    this.forgetTotals();
    const isAny = !!this.offer && this.getChosen(this.offer).length > 0;
    // The total before this change would stand beside other quantities.
    this.setState({ previewTotal: null, totalsLoading: isAny });
    // The wait starts over with each tap: taps at 0, 100 and 200 ms lead to one request at about
    // 450 ms.
    if (isAny) this.timer = setTimeout(this.refreshPreviewTotals, PAUSE_MS);
  };

  /**
   * The order goes through its serialized payload and back, so that the additions land on a
   * separate `Order`.
   */
  private buildPreviewOrder(offer: Offer): Order {
    const added = this.getChosen(offer).map(({ item, quantity }) =>
      Object.assign(new OrderProduct().loadFromItem(item), { quantity }),
    );
    const copy = new Order().deserialize(JSON.parse(offer.order.getSerialized().payload));
    // The products come from the offered order rather than from the copy, with the additions after
    // them in a new array; the order's own list does not grow.
    return copy.copyWith({ products: [...(offer.order.products ?? []), ...added] });
  }

  private refreshPreviewTotals = async () => {
    // Both are taken before the wait for the server. Reading `this.isCurrent` afterwards would
    // give the check of a newer turn, and an outdated total would pass.
    const { offer, isCurrent } = this;
    if (!offer) return;
    const userId = ApplicationManager.getInstance().getUser()?.id;
    let previewTotal: number | null = null;
    try {
      const totals = await ConnectionManager.getInstance(OrdersApi).retrieveOrderTotals(
        userId,
        this.buildPreviewOrder(offer),
      );
      previewTotal = totals.total ?? null;
    } catch (failure) {
      // A failure is logged and goes no further: the total stays null, and the line below still
      // ends the spinner, leaving a dash.
      error('KioskAdditionalsSelectorComponent/refreshPreviewTotals', failure);
    }
    // An outdated answer leaves the spinner alone too, as that now belongs to the newer request.
    if (isCurrent()) this.setState({ previewTotal, totalsLoading: false });
  };

  /**
   * She need not wait for the total: while it is still being asked, null goes along with the
   * selections. With nothing chosen the list is empty, and the caller is told all the same; the
   * back button, by contrast, closes without a word to it.
   */
  private handleOnPressContinue = () => {
    const chosen = this.offer ? this.getChosen(this.offer) : [];
    this.dismiss();
    const selections = chosen.map(({ item, quantity }) => ({ itemId: item.id!, quantity }));
    this.props.onContinue(selections, this.state.previewTotal);
  };

  // What she sees --------------------------------------------------------------------------------------------------------

  protected override look() {
    return {
      snapPoints: ['100%' as const],
      label: texts.kiosk_additionals_title,
      enablePanDownToClose: false,
      testID: 'kiosk-additionals',
    };
  }

  private renderItem = (item: Item) => (
    <View key={item.id} style={{ width: cellWidth() }}>
      <LargeItemComponent
        item={item}
        quantity={this.state.quantities[item.id!] ?? 0}
        onPress={one => this.change(one, 1)}
        onAdd={one => this.change(one, 1)}
        onRemove={one => this.change(one, -1)}
        testIDPrefix={`kiosk-additionals-item-${item.id}`}
      />
    </View>
  );

  private renderTotal({ currency }: Order) {
    const { previewTotal, totalsLoading } = this.state;
    // Compared with null, so that a total of 0 is written as an amount and not as a dash.
    const total = previewTotal === null || !currency ? '—' : formatAmount(currency, previewTotal);
    return (
      <View style={this.styles.total}>
        <Text style={this.styles.label_text}>{texts.kiosk_additionals_new_total}</Text>
        {totalsLoading ? (
          <ActivityIndicator color={this.colors.primaryAccent} />
        ) : (
          <Text style={this.styles.total_text} testID="kiosk-additionals-total">
            {total}
          </Text>
        )}
      </View>
    );
  }

  protected override content(offer: Offer) {
    // Counts pieces, not kinds: two of one item and one of another make 3. The row with the new
    // total appears above 0 only.
    const count = sumOf(this.getChosen(offer), ({ quantity }) => quantity);
    const look = { buttonStyle: this.styles.button, textStyle: this.styles.button_text };
    return (
      <>
        <ScrollView style={this.theme.flex_1} showsVerticalScrollIndicator={false}>
          <View style={this.styles.head}>
            <Text style={this.styles.title_text} accessibilityRole="header">
              {texts.kiosk_additionals_title}
            </Text>
            <Text style={this.styles.text}>{texts.kiosk_additionals_text}</Text>
          </View>
          <View style={this.styles.items}>{offer.items.map(this.renderItem)}</View>
        </ScrollView>
        <BottomBar>
          {count > 0 && this.renderTotal(offer.order)}
          <View style={this.styles.buttons}>
            <ButtonComponent
              {...look}
              title={texts.word_back}
              inverse
              onPress={this.dismiss}
              style={[this.theme.flex, this.styles.button]}
              testID="kiosk-additionals-back"
            />
            <ButtonComponent
              {...look}
              title={count ? `${texts.word_continue} (${count})` : texts.word_continue}
              onPress={this.handleOnPressContinue}
              style={[this.theme.flex, this.styles.button]}
              testID="kiosk-additionals-continue"
            />
          </View>
        </BottomBar>
      </>
    );
  }
}

export default withAppearance(KioskAdditionalsSelectorComponent, styles);
