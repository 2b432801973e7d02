/*
 * Asks how much of an order is to be taken out of it and answers with the chosen products and
 * services. Each press on minus or plus writes a count into the state under a key made of kind and
 * id. Every render turns these counts back into order lines, and those same lines decide whether
 * the confirm button works and are what it answers with. The order itself is not changed here.
 */
import { ScrollView, Text, View } from 'react-native';
import { formatAmount } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orderRecords';
import { toAmount } from '@/models/amounts';
import type { Order } from '@/models/orders/Order';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ActionBar from '@/ui/controls/ActionBar';
import IconButton from '@/ui/controls/IconButton';
import Panel from '@/ui/parts/Panel';
import { countUnits, type OrderLines } from './orderRules';

const texts = textsOf(orderRecords);

interface Question {
  order: Order;
  title: string;
  /** What happens to what is chosen. */
  action: string;
}

const styles = (colors: Palette) => ({
  title: {
    fontFamily: FontFamily.special_bold,
    fontSize: 18,
    color: colors.primaryText,
    paddingHorizontal: 24,
    paddingBottom: 12,
  },
  line: { minHeight: 64, flexDirection: 'row', alignItems: 'center', gap: 4, paddingLeft: 24, paddingRight: 12 },
  texts: { flex: 1 },
  name: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  quantity: { minWidth: 56, textAlign: 'center', fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
});

/** Chooses what of an order goes elsewhere: pieces of its products, and whole appointments. */
class OrderLinesSelectorComponent extends AnswerSheet<
  object,
  Question,
  OrderLines,
  { chosen: Record<string, number> }
> {
  /**
   * Counts by key, such as "product 12" or "service 12". The kind is part of the key because a
   * product and a service could share an id. A key that is absent means nothing is taken.
   */
  override state = { chosen: {} as Record<string, number> };

  /**
   * Starts each question from nothing; otherwise counts from an earlier opening would still be
   * there when the same order is shown again.
   */
  protected override opened() {
    this.setState({ chosen: {} });
  }

  protected override look({ title }: Question) {
    return { snapPoints: ['80%' as const], label: title, testID: 'order-lines' };
  }

  /**
   * Builds on the state that is current when the update runs, so quick presses on different lines
   * do not overwrite each other.
   */
  private take(key: string, quantity: number) {
    this.setState(({ chosen }) => ({ chosen: { ...chosen, [key]: quantity } }));
  }

  /**
   * Both buttons move by one and stop at the ends of 0 to most. The limits matter for quantities
   * that are not whole: with most at 2.5, plus goes 1, 2, 2.5, and minus then goes 1.5, 0.5, 0.
   */
  private renderLine(key: string, name: string, text: string, most: number) {
    const taken = this.state.chosen[key] ?? 0;
    return (
      <View key={key} style={this.styles.line} testID="order-lines-line">
        <View style={this.styles.texts}>
          <Text style={this.styles.name} numberOfLines={2}>
            {name}
          </Text>
          <Text style={this.styles.text}>{text}</Text>
        </View>
        <IconButton
          icon="minus-circle-outline"
          label={fillText(texts.order_lines_less, { name })}
          disabled={taken <= 0}
          onPress={() => this.take(key, Math.max(0, taken - 1))}
          testID="order-lines-less"
        />
        <Text style={this.styles.quantity}>{fillText(texts.order_lines_taken, { taken, most })}</Text>
        <IconButton
          icon="plus-circle-outline"
          label={fillText(texts.order_lines_more, { name })}
          accent
          disabled={taken >= most}
          onPress={() => this.take(key, Math.min(most, taken + 1))}
          testID="order-lines-more"
        />
      </View>
    );
  }

  /**
   * The amount is that of the whole line and does not follow the chosen count. A line without a
   * quantity counts as one piece.
   */
  private renderProduct = (line: OrderProduct, order: Order) =>
    this.renderLine(
      `product ${line.id}`,
      line.getName(),
      formatAmount(order.currency, line.getTotalPrice()),
      toAmount(line.quantity ?? 1),
    );

  /**
   * Walks through the order rather than the counts, so the answer keeps the order's own sequence
   * and holds nothing that is not in it. Entries without an id are left out, since the answer
   * refers to things by id alone. A service has no quantity: any count above 0 takes it whole.
   */
  private choose({ products, services }: Order): OrderLines {
    const { chosen } = this.state;
    return {
      products: (products ?? []).flatMap(({ id }) => {
        // A count that was raised and then lowered stays in the state as 0, which is why the
        // quantity is tested and not just the presence of the key.
        const quantity = chosen[`product ${id}`] ?? 0;
        return id && quantity > 0 ? [{ id, quantity }] : [];
      }),
      services: (services ?? []).flatMap(({ id }) => (id && chosen[`service ${id}`] ? [{ id }] : [])),
    };
  }

  /**
   * The order's units are counted by the same countUnits as the chosen ones, so the two can be
   * compared. If it gives 4 for the order, the button works with 1 to 3 taken and is disabled at 0
   * and at 4.
   */
  protected override content({ order, title, action }: Question) {
    const lines = this.choose(order);
    const taken = countUnits(lines);
    return (
      <>
        <Text style={this.styles.title} accessibilityRole="header">
          {title}
        </Text>
        <ScrollView style={this.theme.flex_1} contentContainerStyle={this.theme.tablet_center}>
          <Panel lines>
            {order.services?.map(service =>
              this.renderLine(`service ${service.id}`, service.getDisplayName(), service.getTimespan(), 1),
            )}
            {order.products?.map(line => this.renderProduct(line, order))}
          </Panel>
        </ScrollView>
        <ActionBar
          main={{
            title: action,
            onPress: () => this.answer(lines),
            // Something has to stay.
            disabled: !taken || taken >= countUnits(order),
            testID: 'order-lines-confirm',
          }}
        />
      </>
    );
  }
}

export default withAppearance(OrderLinesSelectorComponent, styles);
