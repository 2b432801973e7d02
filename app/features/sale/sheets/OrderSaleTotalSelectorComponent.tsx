import React from 'react';
import { ActivityIndicator, Animated, Text, View } from 'react-native';
import { formatAmount, formatPercent, roundToTwoDecimals } from '@/foundation/format/money';
import { textsOf } from '@/foundation/texts/Localization';
import { sale } from '@/foundation/texts/sales/sale';
import type { Order } from '@/models/orders/Order';
import type { Currency } from '@/models/places/Currency';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import styles, { LINE_HEIGHT } from './OrderSaleTotalSelectorComponent.styles';

const texts = textsOf(sale);

interface TotalsProps {
  currency: Currency | null;
  subtotal: number;
  discount: number;
  tax: number;
  /** Charged for the team, beside the taxes. */
  tip?: number;
  /** Where customers may have given some of it. */
  tipTitle?: string;
  /** What cards have cost more. */
  surcharge?: number;
  total: number;
  /** What the customer has paid of it before. */
  paid?: number;
  taxDetails: Order['taxDetails'];
  loading?: boolean;
  /** Nobody can say what the order costs as it is now: dashes stand for the amounts. */
  unknown?: boolean;
  testIDPrefix?: string;
}

/** Most answers come sooner; a mark that flashes at every tap would only disturb. */
const PATIENCE_MS = 400;

/** Whoever wants to see the taxes wants to see them in the next sale too. */
let wasOpen = false;

/** What the whole comes to, always in the same place. Pressed, it shows how that sum is made up. */
class OrderSaleTotalSelectorComponent extends ManagedComponent<
  TotalsProps,
  { open: boolean; closed: boolean; late: boolean }
> {
  override state = { open: wasOpen, closed: !wasOpen, late: false };
  private position = new Animated.Value(wasOpen ? 1 : 0);

  override componentDidMount() {
    if (this.props.loading) this.beginWaiting();
  }

  override componentDidUpdate(before: TotalsProps) {
    if (before.loading === this.props.loading) return;
    if (this.props.loading) this.beginWaiting();
    else if (this.state.late) this.setState({ late: false });
  }

  private beginWaiting() {
    const isThisWait = this.turn('waiting');
    this.later(PATIENCE_MS, () => {
      if (isThisWait() && this.props.loading) this.setState({ late: true });
    });
  }

  handleOnPress = () => {
    const open = !this.state.open;
    wasOpen = open;
    this.setState({ open, closed: false });
    Animated.timing(this.position, { toValue: open ? 1 : 0, duration: 160, useNativeDriver: false }).start(
      ({ finished }) => finished && this.setState({ closed: !open }),
    );
  };

  /** What the total consists of, without what is nothing. */
  private getLines(): [title: string, amount: number][] {
    const { subtotal, discount, tax, tip = 0, surcharge = 0, taxDetails } = this.props;
    const tipTitle = this.props.tipTitle ?? texts.sale_service_charge;
    const charged = (taxDetails ?? []).filter(({ amount }) => Number(amount));
    const taxes = charged.map(({ name, rate, amount }): [string, number] => {
      const percent = Number(rate) ? ` (${formatPercent(Number(rate) * 100)})` : '';
      return [`${name || texts.word_tax}${percent}`, Number(amount)];
    });
    return [
      [texts.word_subtotal, subtotal],
      ...(discount ? [[texts.word_discount, -discount] as [string, number]] : []),
      ...(taxes.length ? taxes : [[texts.word_tax, tax] as [string, number]]),
      ...(tip ? [[tipTitle, tip] as [string, number]] : []),
      ...(surcharge ? [[texts.word_surcharge, surcharge] as [string, number]] : []),
    ];
  }

  private say(amount: number) {
    return this.props.unknown ? '– –' : formatAmount(this.props.currency, amount);
  }

  private renderLine = ([title, amount]: [string, number]) => (
    <View style={this.styles.line}>
      <Text style={this.styles.line_text} numberOfLines={1}>
        {title}
      </Text>
      <Text style={this.styles.line_text}>{this.say(amount)}</Text>
    </View>
  );

  override render() {
    const { total, paid = 0, testIDPrefix = 'order-total' } = this.props;
    const { open, closed, late } = this.state;
    const lines = this.getLines();
    const height = this.position.interpolate({ inputRange: [0, 1], outputRange: [0, lines.length * LINE_HEIGHT + 8] });
    return (
      <View style={this.styles.container}>
        <Animated.View style={[this.styles.breakdown, { height, opacity: this.position }]} aria-hidden={!open}>
          {!closed && React.Children.toArray(lines.map(this.renderLine))}
        </Animated.View>
        <Touchable
          style={this.styles.total}
          onPress={this.handleOnPress}
          aria-expanded={open}
          accessibilityLabel={`${texts.word_total} ${this.say(total)}`}
          testID={testIDPrefix}
        >
          <Text style={this.styles.title_text}>{texts.word_total}</Text>
          <Icon name={open ? 'chevron-down' : 'chevron-up'} size={20} color={this.colors.iconMuted} />
          <View style={this.styles.wait}>
            {late && (
              <ActivityIndicator size="small" color={this.colors.secondaryText} testID={`${testIDPrefix}-wait`} />
            )}
          </View>
          <Text
            style={[this.styles.total_text, late && this.styles.old_text]}
            numberOfLines={1}
            testID={`${testIDPrefix}-amount`}
          >
            {this.say(total)}
          </Text>
        </Touchable>
        {paid > 0 && (
          <View style={this.styles.due} testID={`${testIDPrefix}-due`}>
            {this.renderLine([texts.sale_still_due, Math.max(0, roundToTwoDecimals(total - paid))])}
          </View>
        )}
      </View>
    );
  }
}

export default withAppearance(OrderSaleTotalSelectorComponent, styles);
