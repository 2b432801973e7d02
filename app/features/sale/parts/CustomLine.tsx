/*
 * Opens a sheet in which a line is typed by hand, and puts the answer into the order. The action
 * starts with no line and so adds one, while a caller of edit can pass a line to have it updated.
 * The sheet's module is imported inside till.act, kept in state, and rendered from there.
 */
import React from 'react';
import { textsOf } from '@/foundation/texts/Localization';
import { order } from '@/foundation/texts/orders/order';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { type SaleAction, SalePart } from './SalePart';

const texts = textsOf(order);

type CustomLineSheet = typeof import('../sheets/OrderCustomItemSelectorComponent').default;

/** Adds what the catalog does not have, and changes it. Its sheet is fetched when somebody first needs it. */
export class CustomLine extends SalePart<{ Sheet: CustomLineSheet | null }> {
  override state = { Sheet: null as CustomLineSheet | null };
  private sheet = React.createRef<InstanceType<CustomLineSheet>>();

  /** Without a line it adds one. */
  edit(line: OrderProduct | null) {
    const { order, till } = this.props;
    const take = (changed: OrderProduct) =>
      till.change(sale => (line ? sale.updateProduct(changed) : sale.addProduct(changed)));
    // This has to run as the callback of setState: before the first render with Sheet the ref is
    // still empty, and present would do nothing.
    const present = () => this.sheet.current?.present({ line, currency: line?.currency ?? order.currency }, take);
    return till.act(
      'OrderSaleView/customLine',
      () => import('../sheets/OrderCustomItemSelectorComponent'),
      ({ default: Sheet }) => this.setState({ Sheet }, present),
    );
  }

  override actions(): SaleAction[] {
    // A missing entity option counts as not allowed.
    if (ApplicationManager.getInstance().getEntityOption()?.allowCreateCustomItem !== true) return [];
    const add = () => this.edit(null);
    return [{ title: texts.order_custom_item, icon: 'cart-plus', color: 'launcherEmerald', onPress: add }];
  }

  override render() {
    const { Sheet } = this.state;
    return Sheet && <Sheet ref={this.sheet} navigation={this.props.till.props.navigation} />;
  }
}
