import { hasPermission } from '@/foundation/permissions';
import type { Customer } from '@/models/customers/Customer';
import type { Order } from '@/models/orders/Order';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { OrderFlow, type OrderManager } from '../order/OrderManager';
import type { SaleScreen } from './SaleScreen';

/** Whose menu the sale is priced by: the one of everybody, or the customer's own. */
export type MenuMode = 'general' | 'customer';

const menuOf = (customer: Customer | null) => customer?.catalogMenuId ?? null;

export const menuModeOf = ({ catalogMenuId, requestCustomer }: Order): MenuMode =>
  catalogMenuId !== null && catalogMenuId === menuOf(requestCustomer) ? 'customer' : 'general';

/** From now on the order is sold from the menu that goes with its customer. */
const syncCatalogMenuSelection = (order: OrderManager) =>
  order.setCatalogMenuId(ApplicationManager.getInstance().resolveOrderSaleCatalogMenuId(menuOf(order.requestCustomer)));

/** For whom the order is, and whose menu it is sold from. */
export class SaleCustomer {
  constructor(private readonly screen: SaleScreen) {}

  handleOnPressCustomer = () =>
    navigate(this.screen.props.navigation, Screens.ORDER_CUSTOMER, { flow: OrderFlow.SALE });

  /** Some roles may choose customers and not read about them. */
  handleOnPressEditCustomer = ({ id }: Customer) => {
    const member = ApplicationManager.getInstance().resolveEntity()?.businessUser;
    if (hasPermission(member, BusinessRolePermissionsEnum.LIMIT_CUSTOMER_INFORMATION)) this.handleOnPressCustomer();
    else navigate(this.screen.props.navigation, Screens.CUSTOMER_SUMMARY, { customerId: id });
  };

  /** The order has its new customer already. */
  handleOnCustomerChange = () => this.screen.change(syncCatalogMenuSelection);

  /** Another screen may have given the customer of a new sale a menu. A saved order keeps the one that it was sold from. */
  refresh(shown: Order) {
    this.screen.change(order => {
      if (!order.id && menuOf(order.requestCustomer) !== menuOf(shown.requestCustomer)) syncCatalogMenuSelection(order);
    });
  }

  handleToggleMenuMode = () =>
    this.screen.change(order => {
      const isOwn = menuModeOf(order.getOrder()!) === 'customer';
      const general = ApplicationManager.getInstance().getDefaultCatalogMenuId();
      order.setCatalogMenuId(isOwn ? general : menuOf(order.requestCustomer));
    });
}
