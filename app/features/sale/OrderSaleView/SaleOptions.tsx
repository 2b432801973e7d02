/*
 * Builds the list of occasional actions for a sale and hosts the sheets that they open. The owner
 * calls present through a ref; the action sheet then runs buildActions with the revenue centers,
 * and buildActions reads the order, the chosen values and the permissions from the managers.
 * Pressing an action either calls a prop at once or opens a second sheet, whose answer goes to a
 * prop. Nothing here changes the order: that is left to whoever passes the props. A sheet can be
 * presented only while it is mounted, which is why the discount sheet takes an extra step.
 */
import React from 'react';
import OrderTaxOverrideSelectorComponent from '@/features/checkout/adjustments/OrderTaxOverrideSelectorComponent';
import AddCouponSelectorComponent from '@/features/checkout/discounts/AddCouponSelectorComponent';
import SearchDiscountSelectorComponent from '@/features/checkout/discounts/SearchDiscountSelectorComponent';
import { OrderManager } from '@/features/draft/OrderManager';
import NoteSelectorComponent from '@/features/picker/NoteSelectorComponent';
import { getOrderTypeAttributes } from '@/foundation/captions/orderAttributes';
import { type Palette, themeColors } from '@/foundation/palette';
import { commission } from '@/foundation/texts/commission';
import { discounts } from '@/foundation/texts/discounts';
import { textsOf } from '@/foundation/texts/Localization';
import { order } from '@/foundation/texts/orders/order';
import { revenueCenters } from '@/foundation/texts/revenueCenters';
import { sale } from '@/foundation/texts/sales/sale';
import type { RevenueCenter } from '@/models/business/RevenueCenter';
import { OrderType } from '@/models/orders/values';
import type { Coupon } from '@/models/prices/Coupon';
import type { Discount } from '@/models/prices/Discount';
import type { TaxConfigurationOverride } from '@/models/prices/TaxSetting';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import type { Shortcut } from '@/ui/parts/ShortcutCardComponent';
import OrderPosSelectorComponent from '../sheets/OrderPosSelectorComponent';
import { countLines } from './saleLines';

const texts = textsOf(commission, discounts, order, revenueCenters, sale);

/**
 * The component only reports what was chosen, so each handler has to make the change to the order
 * itself. Leaving out onOpenDrawer removes its action from the list.
 */
interface SaleOptionsProps {
  /** With the line that it is for, or null for the whole order. */
  onDiscount: (discount: Discount, lineKey: string | null) => void;
  onCoupon: (coupon: Coupon) => void;
  onTaxes: (override: TaxConfigurationOverride | null) => void;
  /** Where the shop sells what is not in its catalog. */
  onCustomLine: () => void;
  /** Whoever pays for one wash may rather have them all month. */
  onMembership: () => void;
  onNote: (note: string | null) => void;
  onCommission: (userId: number) => void;
  onRevenueCenter: (id: number) => void;
  onType: (type: OrderType) => void;
  onClearCart: () => void;
  onDelete: () => void;
  /** Where there is a drawer to open. */
  onOpenDrawer?: () => void;
}

/** What is done now and then with a sale, behind one button, and the sheets that it leads to. */
export class SaleOptions extends React.PureComponent<SaleOptionsProps, { choosesDiscount: boolean }> {
  /**
   * Goes from false to true at the first discount and is never set back, so the discount sheet
   * stays mounted from then on.
   */
  override state = { choosesDiscount: false };
  /**
   * Like the other refs it is null until its sheet is mounted, and the optional calls below then
   * do nothing.
   */
  private actions = React.createRef<InstanceType<typeof OrderPosSelectorComponent>>();
  /**
   * One sheet serves the sale type, the seller and the revenue center. Each call to present brings
   * its own title and actions, so nothing is left over from the one before.
   */
  private choices = React.createRef<InstanceType<typeof ActionSheet>>();
  /**
   * Empty until choosesDiscount has been rendered as true. That is why chooseDiscount presents the
   * sheet from the callback of setState, which React runs after the sheet is mounted; presenting
   * right after setState could find null the first time. Later calls change no state, but the
   * callback still runs.
   */
  private discounts = React.createRef<InstanceType<typeof SearchDiscountSelectorComponent>>();
  private coupon = React.createRef<InstanceType<typeof AddCouponSelectorComponent>>();
  private taxes = React.createRef<InstanceType<typeof OrderTaxOverrideSelectorComponent>>();
  private note = React.createRef<InstanceType<typeof NoteSelectorComponent>>();

  /**
   * Hands over the function instead of a finished list, because the revenue centers are known to
   * the action sheet and not to this component.
   */
  present = () => this.actions.current?.present(this.buildActions);

  /** Each says what is chosen already. */
  private buildActions = (centers: RevenueCenter[]): Shortcut[] => {
    const { onCustomLine, onMembership, onClearCart, onDelete, onOpenDrawer } = this.props;
    // Read anew whenever the list is built. The order is not a prop, so a change to it does not
    // render this component again, and values kept from an earlier render could be out of date.
    const manager = OrderManager.getInstance();
    const order = manager.getOrder();
    const application = ApplicationManager.getInstance();
    // Without commission assignation the list is empty, which also drops the seller's action
    // further down.
    const sellers = application.isCommissionAssignation() ? application.getCommissionUsers() : [];
    // The test id comes from the icon, for example order-sale-options-cart-plus, so two actions
    // with the same icon would share one. A missing subtitle becomes an empty text, as when no
    // seller has been chosen yet.
    const act = (title: string, icon: string, color: keyof Palette, onPress: () => void, subtitle?: string | null) => ({
      title,
      icon,
      color: themeColors[color],
      onPress,
      subtitle: subtitle ?? '',
      testID: `order-sale-options-${icon}`,
    });
    // Every condition must come out as exactly false when it fails, hence the "=== true", "> 0"
    // and "!!": the filter at the end drops false and nothing else, so a bare length of 0 would
    // stay in the list. The discount is wrapped in a function without arguments so that nothing
    // passed by a press is taken for a line key.
    const actions: (Shortcut | false)[] = [
      application.getEntityOption()?.allowCreateCustomItem === true &&
        act(texts.order_custom_item, 'cart-plus', 'launcherEmerald', onCustomLine),
      application.hasManagementMemberships() &&
        !order?.requestSubscriptionSubscriber &&
        canOpen(Screens.SUBSCRIPTION_OPERATOR_CREATE) &&
        act(texts.sale_membership, 'star-plus-outline', 'launcherEmerald', onMembership),
      act(texts.discounts_add, 'sale-outline', 'launcherOrange', () => this.chooseDiscount()),
      act(texts.sale_coupon_add, 'ticket-percent-outline', 'launcherRose', this.typeCoupon),
      // Whoever works alone or manages the business.
      application.hasProfessionalPermission() &&
        act(texts.sale_taxes, 'percent-outline', 'launcherIndigo', this.chooseTaxes),
      act(texts.order_add_note, 'note-text-outline', 'launcherSky', this.writeNote, manager.notes),
      sellers.length > 0 &&
        act(
          texts.commission_title,
          'account-cash-outline',
          'launcherTeal',
          this.chooseSeller,
          sellers.find(({ id }) => id === manager.commissionUserId)?.getFullName(),
        ),
      centers.length > 0 &&
        act(
          texts.revenue_center_title,
          'store-outline',
          'launcherViolet',
          () => this.chooseRevenueCenter(centers),
          centers.find(({ id }) => id === manager.revenueCenterId)?.name,
        ),
      !!onOpenDrawer && act(texts.sale_open_drawer, 'cash-register', 'launcherSlate', onOpenDrawer),
      countLines(order) > 0 && act(texts.order_clear_cart, 'cart-remove', 'launcherAmber', onClearCart),
      // What is saved already is called off by those who may.
      (!order?.id || application.hasProfessionalPermission(BusinessRolePermissionsEnum.ORDER_CANCEL)) &&
        act(order?.id ? texts.order_cancel : texts.sale_discard, 'trash-can-outline', 'destructive', onDelete),
    ];
    // Keeps the order of the list above, so an action that does not apply leaves no gap.
    return actions.filter(action => action !== false);
  };

  /** The list of discounts is fetched when somebody first wants one. */
  chooseDiscount = (lineKey: string | null = null) =>
    this.setState({ choosesDiscount: true }, () =>
      this.discounts.current?.present(undefined, ([discount]) => this.props.onDiscount(discount, lineKey)),
    );

  typeCoupon = () => this.coupon.current?.present(undefined, this.props.onCoupon);

  /**
   * The sheet starts from the type, currency and override that the order has at this moment, not
   * from those of the last render.
   */
  chooseTaxes = () => {
    const { orderType, currency, taxConfigurationOverride } = OrderManager.getInstance();
    this.taxes.current?.present({ type: orderType, currency, taxConfigurationOverride }, this.props.onTaxes);
  };

  writeNote = () => this.note.current?.present(OrderManager.getInstance().notes, this.props.onNote);

  /**
   * No action above leads here; it is open to the owner through the ref, as present is. The
   * entries come from OrderType itself, so a type added there is listed here too.
   */
  chooseType = () =>
    this.choices.current?.present({
      title: texts.sale_type,
      actions: Object.values(OrderType).map(type => {
        const { text, icon } = getOrderTypeAttributes(type);
        const selected = type === OrderManager.getInstance().getOrderType();
        return { title: text, icon, selected, onPress: () => this.props.onType(type) };
      }),
    });

  /**
   * Asks for the sellers again instead of taking them from buildActions. Its action is offered
   * only when there is at least one, so the sheet does not open empty.
   */
  private chooseSeller = () =>
    this.choices.current?.present({
      title: texts.commission_title,
      actions: ApplicationManager.getInstance()
        .getCommissionUsers()
        .map(user => ({
          title: user.getFullName(),
          selected: user.id === OrderManager.getInstance().commissionUserId,
          // The prop is read when the seller is pressed, so the handler of the latest render is
          // the one called.
          onPress: () => this.props.onCommission(user.id!),
        })),
    });

  /**
   * The centers have to be passed in, since only buildActions receives them and the component does
   * not keep them.
   */
  private chooseRevenueCenter = (centers: RevenueCenter[]) =>
    this.choices.current?.present({
      title: texts.revenue_center_title,
      actions: centers.map(({ id, name }) => ({
        title: name ?? '',
        selected: id === OrderManager.getInstance().revenueCenterId,
        onPress: () => this.props.onRevenueCenter(id!),
      })),
    });

  /**
   * Five sheets are mounted from the start so that their refs are ready at the first press. The
   * discount sheet is the exception and waits for choosesDiscount.
   */
  override render() {
    return (
      <>
        <OrderPosSelectorComponent ref={this.actions} revenueCenterId={OrderManager.getInstance().revenueCenterId} />
        <ActionSheet ref={this.choices} testID="order-sale-choices" />
        <AddCouponSelectorComponent ref={this.coupon} />
        <OrderTaxOverrideSelectorComponent ref={this.taxes} />
        <NoteSelectorComponent ref={this.note} />
        {this.state.choosesDiscount && (
          <SearchDiscountSelectorComponent
            ref={this.discounts}
            currency={OrderManager.getInstance().currency}
            quickDiscount
          />
        )}
      </>
    );
  }
}
