import React from 'react';
import { OrderManager } from '@/features/draft/OrderManager';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import type { SaleScreen } from './SaleScreen';

type CustomLineSheet = typeof import('../sheets/OrderCustomItemSelectorComponent').default;

/** Adds what the catalog does not have, and changes it. Its sheet is fetched when somebody first needs it. */
export class CustomLine extends React.PureComponent<
  { screen: Pick<SaleScreen, 'act' | 'change'> },
  { Sheet: CustomLineSheet | null }
> {
  override state = { Sheet: null as CustomLineSheet | null };
  private sheet = React.createRef<InstanceType<CustomLineSheet>>();

  present = (line: OrderProduct | null = null) => {
    const { screen } = this.props;
    const take = (changed: OrderProduct) =>
      screen.change(order => (line ? order.updateProduct(changed) : order.addProduct(changed)));
    return screen.act(
      'OrderSaleView/customLine',
      () => import('../sheets/OrderCustomItemSelectorComponent'),
      ({ default: Sheet }) =>
        this.setState({ Sheet }, () =>
          this.sheet.current?.present({ line, currency: line?.currency ?? OrderManager.getInstance().currency }, take),
        ),
    );
  };

  override render() {
    const { Sheet } = this.state;
    return Sheet && <Sheet ref={this.sheet} />;
  }
}
