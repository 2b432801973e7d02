/*
 * Draws one bill of a split as a column: its title and total, the buttons that act on the whole
 * bill, and its rows. It keeps no state; bill, amounts and selection come in as props, and every
 * press goes out through actions together with the place of the bill. Three flags decide what can
 * be done: a saved bill is only looked at, an order split offers less sharing, and the first step
 * shows the ways to split above the head.
 */
import { ScrollView, Text, View } from 'react-native';
import { formatAmount } from '@/foundation/format/money';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { orderSplit } from '@/foundation/texts/orders/orderSplit';
import type { Currency } from '@/models/places/Currency';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import IconButton from '@/ui/controls/IconButton';
import { Touchable } from '@/ui/controls/Touchable';
import ChoiceMark from '@/ui/parts/ChoiceMark';
import Panel from '@/ui/parts/Panel';
import styles from './BillColumn.styles';
import type { SplitBill, SplitRow } from './splitBills';

const texts = textsOf(orderSplit);

/** What people do with the bills. */
export interface BillActions {
  /**
   * Turns the selection of the row on or off; nothing moves yet.
   */
  handleOnPressRow(row: SplitRow): void;
  /**
   * Here and below, place counts from 0, while the titles and test ids that people see count from
   * 1.
   */
  openSplitItemSheet(place: number, row: SplitRow): void;
  openSplitBillSheet(place: number): void;
  removeItemFromBill(place: number, row: SplitRow): void;
  deleteBill(place: number): void;
  /**
   * Handed to a button as it stands, without its object, so whoever implements this must bind it,
   * for example as an arrow function.
   */
  enterCustomAmountMode(): void;
}

interface BillColumnProps {
  bill: SplitBill;
  place: number;
  title: string;
  /** What it comes to; of a split that the server has, with taxes and discounts. */
  total: number;
  /**
   * What each row costs, by row id. Looked up here and not worked out, so that the rows agree with
   * the total that the parent passes.
   */
  amounts: ReadonlyMap<string, number>;
  /**
   * Row ids of all bills together, not only of this one.
   */
  selected: ReadonlySet<string>;
  currency: Currency | null;
  /** The lines go to orders of their own, and appointments cannot be shared. */
  isOrder: boolean;
  /** It is as the server has it, and only looked at. */
  isSaved: boolean;
  /** Nothing has been split yet: this says how it can be. */
  isFirstStep: boolean;
  /**
   * Set by the parent, since the columns lie side by side in a horizontal list and have no width
   * of their own there.
   */
  width: number;
  actions: BillActions;
}

/**
 * Exported so that the sheet for sharing a row carries the same name as the row itself.
 */
export const nameOf = (row: SplitRow) =>
  row.type === 'product' ? row.product.getName() : row.service.getDisplayName();

/** What one payer takes. */
class BillColumn extends BaseComponent<BillColumnProps> {
  private renderRow = (row: SplitRow) => {
    const { place, amounts, selected, currency, isOrder, isSaved, actions } = this.props;
    const name = nameOf(row);
    const amount = formatAmount(currency, amounts.get(row.id));
    const isSelected = selected.has(row.id);
    // Shared by both kinds of row. The choice mark is left out on a saved bill, where nothing can
    // be selected.
    const content = (
      <>
        {!isSaved && <ChoiceMark chosen={isSelected} several />}
        <Text style={this.styles.name_text} numberOfLines={2}>
          {name}
        </Text>
        <Text style={this.styles.amount_text}>{amount}</Text>
      </>
    );
    // A plain view and no checkbox, so that neither a finger nor a screen reader finds something
    // to press.
    if (isSaved)
      return (
        <View key={row.id} style={[this.styles.row, this.styles.row_saved]}>
          {content}
        </View>
      );
    // The icon buttons stand beside the checkbox and not inside it, so pressing one does not also
    // select the row. Sharing is offered for everything when the payment is split, but only for
    // products when lines go to other orders. Giving back needs a place above 0, as the first bill
    // is where the rows start out.
    return (
      <View key={row.id} style={this.theme.row_center}>
        <Touchable
          style={[this.styles.row, this.theme.flex_1]}
          role="checkbox"
          aria-checked={isSelected}
          accessibilityLabel={`${name}, ${amount}`}
          onPress={() => actions.handleOnPressRow(row)}
          testID="order-split-row"
        >
          {content}
        </Touchable>
        {(!isOrder || row.type === 'product') && (
          <IconButton
            icon="call-split"
            label={fillText(texts.order_split_share, { name })}
            onPress={() => actions.openSplitItemSheet(place, row)}
            testID="order-split-row-share"
          />
        )}
        {place > 0 && (
          <IconButton
            icon="arrow-u-left-top"
            label={fillText(texts.order_split_give_back, { name })}
            onPress={() => actions.removeItemFromBill(place, row)}
            testID="order-split-row-back"
          />
        )}
      </View>
    );
  };

  /**
   * Shown while there is a single bill, hence the fixed place 0. An order split gets only the
   * hint, because its lines move whole or in parts and are not divided by person or sum.
   */
  private renderWays() {
    const { isOrder, actions } = this.props;
    return (
      <View style={this.styles.ways}>
        {!isOrder && (
          <View style={this.styles.buttons}>
            <ButtonComponent
              title={texts.order_split_by_person}
              inverse
              onPress={() => actions.openSplitBillSheet(0)}
              style={this.theme.flex_1}
              testID="order-split-by-person"
            />
            <ButtonComponent
              title={texts.order_split_custom_amount}
              inverse
              onPress={actions.enterCustomAmountMode}
              style={this.theme.flex_1}
              testID="order-split-enter-custom-amount-mode"
            />
          </View>
        )}
        <Text style={this.styles.hint_text}>{isOrder ? texts.order_split_hint_order : texts.order_split_hint}</Text>
      </View>
    );
  }

  /**
   * The button for sharing the whole bill is left out in the first step, where the ways above
   * already offer it. The first bill has no delete button: it holds all rows at the start and at
   * least one bill must remain.
   */
  override render() {
    const { bill, place, title, total, currency, isOrder, isSaved, isFirstStep, width, actions } = this.props;
    return (
      <View style={[this.styles.container, { width }]} testID={`order-split-bill-${place + 1}`}>
        {isFirstStep && this.renderWays()}
        <View style={this.styles.head}>
          <Text style={this.styles.title_text} accessibilityRole="header" numberOfLines={1}>
            {title}
          </Text>
          <Text style={this.styles.total_text} testID="order-split-bill-total">
            {formatAmount(currency, total)}
          </Text>
          {!isSaved && !isOrder && !isFirstStep && (
            <IconButton
              icon="account-multiple-outline"
              label={fillText(texts.order_split_share, { name: title })}
              onPress={() => actions.openSplitBillSheet(place)}
              testID="order-split-control-7"
            />
          )}
          {!isSaved && place > 0 && (
            <IconButton
              icon="delete-outline"
              label={fillText(texts.order_split_drop_bill, { x: place + 1 })}
              onPress={() => actions.deleteBill(place)}
              testID="order-split-control-8"
            />
          )}
        </View>
        <ScrollView style={this.theme.flex_1} contentContainerStyle={this.theme.pb24}>
          <Panel lines>{bill.items.map(this.renderRow)}</Panel>
        </ScrollView>
      </View>
    );
  }
}

export default withAppearance(BillColumn, styles);
