import React from 'react';
import { ScrollView, Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import type { Order } from '@/models/orders/Order';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ActionBar from '@/ui/controls/ActionBar';
import StepButton from '@/ui/controls/StepButton';
import HeaderComponent from '@/ui/headers/HeaderComponent';
import { SheetComponent } from '@/ui/sheets/SheetComponent';
import OrderMergeSelectorComponent from './OrderMergeSelectorComponent';
import type { SendRequest } from './orderActions';

const texts = textsOf(orderRecords);

interface SendProps {
  order: Order;
  /** The orders to choose from; without them all that are open. */
  candidates?: readonly Order[];
  onConfirm: (request: SendRequest) => void;
}

interface Row {
  key: string;
  id: number;
  name: string;
  kind: 'products' | 'services';
  most: number;
}

const styles = (colors: Palette) => ({
  line: {
    minHeight: 60,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 24,
    paddingVertical: 8,
  },
  about: { flex: 1 },
  name: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  quantity: {
    minWidth: 48,
    textAlign: 'center',
    fontFamily: FontFamily.bold,
    fontSize: 18,
    color: colors.primaryText,
  },
});

const rowsOf = ({ products, services }: Order): Row[] => [
  ...(services ?? []).map(({ id, serviceItems }) => {
    const name = (serviceItems ?? []).map(item => item.getName()).join(', ');
    return { key: `service-${id}`, id: Number(id), name, kind: 'services' as const, most: 1 };
  }),
  ...(products ?? []).map(line => {
    const most = Number(line.quantity ?? 1);
    return { key: `product-${line.id}`, id: Number(line.id), name: line.getName(), kind: 'products' as const, most };
  }),
];

/** Chooses lines of an order, with how many of each, and then the order that gets them. */
class OrderSendProductsComponent extends SheetComponent<SendProps, void, { chosen: Record<string, number> }> {
  override state = { chosen: {} as Record<string, number> };
  private destination = React.createRef<InstanceType<typeof OrderMergeSelectorComponent>>();

  protected override opened() {
    this.setState({ chosen: {} });
  }

  /** Of what is weighed, the last step takes the rest. */
  private step({ key, most }: Row, by: number) {
    this.setState(({ chosen }) => {
      const now = chosen[key] ?? 0;
      const next = Math.min(most, Math.max(0, by < 0 && now === most ? Math.ceil(most) - 1 : now + by));
      return { chosen: { ...chosen, [key]: next } };
    });
  }

  private get hasSelection() {
    return Object.values(this.state.chosen).some(quantity => quantity > 0);
  }

  private handleSend = () => this.destination.current?.present(undefined, this.handleDestinationConfirm);

  private handleDestinationConfirm = ([target]: Order[]) => {
    const { order, onConfirm } = this.props;
    const { chosen } = this.state;
    const taken = rowsOf(order).filter(({ key }) => chosen[key] > 0);
    const of = (kind: Row['kind']) => taken.filter(row => row.kind === kind);
    this.dismiss();
    onConfirm({
      sourceOrderId: Number(order.id),
      targetOrderId: Number(target.id),
      products: of('products').map(({ id, key }) => ({ id, quantity: chosen[key] })),
      services: of('services').map(({ id }) => ({ id })),
    });
  };

  protected override look() {
    return { snapPoints: ['80%' as const], label: texts.order_send_select, testID: 'order-send' };
  }

  private renderRow = (row: Row) => (
    <View key={row.key} style={this.styles.line}>
      <View style={this.styles.about}>
        <Text style={this.styles.name} numberOfLines={2}>
          {row.name}
        </Text>
        <Text style={this.styles.text}>{fillText(texts.order_send_of, { count: row.most })}</Text>
      </View>
      <StepButton
        step={-1}
        label={`${texts.word_less}: ${row.name}`}
        onPress={() => this.step(row, -1)}
        testID={`order-send-${row.id}-less`}
      />
      <Text style={this.styles.quantity}>{this.state.chosen[row.key] ?? 0}</Text>
      <StepButton
        step={1}
        label={`${texts.word_more}: ${row.name}`}
        onPress={() => this.step(row, 1)}
        testID={`order-send-${row.id}-more`}
      />
    </View>
  );

  protected override content() {
    return (
      <View style={this.theme.flex_1}>
        <HeaderComponent
          title={texts.order_send_select}
          close
          onPressClose={this.dismiss}
          backTestID="order-send-close"
        />
        <ScrollView style={this.theme.flex_1} contentContainerStyle={this.theme.tablet_center}>
          {rowsOf(this.props.order).map(this.renderRow)}
        </ScrollView>
        <ActionBar
          main={{
            title: texts.word_send,
            onPress: this.handleSend,
            disabled: !this.hasSelection,
            testID: 'order-send-confirm',
          }}
        />
      </View>
    );
  }

  override render() {
    const { order, candidates } = this.props;
    return (
      <>
        {super.render()}
        <OrderMergeSelectorComponent ref={this.destination} target={order} candidates={candidates} isDestination />
      </>
    );
  }
}

export default withAppearance(OrderSendProductsComponent, styles);
