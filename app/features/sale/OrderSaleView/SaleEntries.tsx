/*
 * Draws what an order holds besides its lines as rows of a cart, one component for each kind of
 * entry. They keep no state: each reads the order it is given, and some also ask
 * ApplicationManager for settings and permissions while they draw. A press or a removal goes out
 * through a callback or through the handlers of SaleCustomer and SaleDiscounts, so a row changes
 * when its parent draws it again with the changed order. Where an action is not allowed, its
 * handler is left undefined and the row stays readable.
 */
import { isLineDiscount } from '@/features/draft/orderDiscounts';
import CatalogMenuModeInlineButtonComponent, {
  OrderTypeInlineButtonMode,
} from '@/features/picker/cells/CatalogMenuModeInlineButtonComponent';
import { describeAtSale } from '@/features/subscriptions/benefits';
import { describeDiscount } from '@/foundation/captions/describeDiscount';
import { getOrderTypeAttributes } from '@/foundation/captions/orderAttributes';
import { commission } from '@/foundation/texts/commission';
import { customer as customerTexts } from '@/foundation/texts/customers/customer';
import { textsOf } from '@/foundation/texts/Localization';
import { sale } from '@/foundation/texts/sales/sale';
import type { Order } from '@/models/orders/Order';
import { OrderType } from '@/models/orders/values';
import { DiscountType } from '@/models/prices/Discount';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import IconButton from '@/ui/controls/IconButton';
import { menuModeOf, type SaleCustomer } from './SaleCustomer';
import type { SaleDiscounts } from './SaleDiscounts';
import SaleEntryComponent from './SaleEntryComponent';

const texts = textsOf(commission, customerTexts, sale);

// What a cart holds besides its lines, each as an entry of its own. Without content they draw nothing.

interface CustomerEntryProps {
  order: Order;
  /**
   * Picks the size of the menu mode button and nothing else.
   */
  extended: boolean;
  /**
   * Most of its handlers are passed on without their object, so they have to work when called
   * detached, as arrow function fields do.
   */
  customer: SaleCustomer;
}

export function CustomerEntry({ order, extended, customer }: CustomerEntryProps) {
  // The membership depends on its own field, not on a named customer: beside the general customer
  // it still gets its row.
  const { requestCustomer, requestSubscriptionSubscriber: membership } = order;
  // Without a customer the row is only an invitation to choose one, pointless where that screen
  // cannot be opened. Returning here skips the membership's row as well.
  if (!requestCustomer && !canOpen(Screens.ORDER_CUSTOMER)) return null;
  // The general customer stands for nobody: a press says who it is.
  const named = requestCustomer?.default ? null : requestCustomer;
  // A customer whose full name is empty shows the invitation as title, yet a press still edits
  // that customer, because the handlers go by the customer and not by the title.
  return (
    <>
      <SaleEntryComponent
        icon="account-outline"
        title={named?.getFullName() || texts.customer_add}
        onPress={named ? () => customer.handleOnPressEditCustomer(named) : customer.handleOnPressCustomer}
        onRemove={named ? customer.handleOnRemoveCustomer : undefined}
        removeLabel={texts.word_remove}
        testID="order-sale-customer"
      >
        {!!named?.catalogMenuId && (
          <CatalogMenuModeInlineButtonComponent
            menuMode={menuModeOf(order)}
            mode={extended ? OrderTypeInlineButtonMode.LARGE : OrderTypeInlineButtonMode.SMALL}
            onPress={customer.handleToggleMenuMode}
            style={{ marginRight: 12 }}
            testID="order-sale-toggle-menu-mode"
          />
        )}
        {!named && (
          <>
            <IconButton
              icon="pencil"
              label={texts.customer_quick_add}
              accent
              onPress={customer.handleOnPressQuickAddCustomer}
              testID="order-sale-quick-customer"
            />
            <IconButton
              icon="card-account-details-outline"
              label={texts.customer_scan}
              accent
              onPress={customer.handleOnPressScanCustomer}
              testID="order-sale-scan-customer"
            />
          </>
        )}
      </SaleEntryComponent>
      {membership && (
        <SaleEntryComponent
          icon="star-outline"
          title={membership.subscription?.name ?? ''}
          text={describeAtSale(membership) || texts.word_membership}
          onPress={
            canOpen(Screens.SUBSCRIPTION_SUBSCRIBER_SUMMARY)
              ? () => customer.handleOnPressMembership(membership)
              : undefined
          }
          onRemove={customer.handleOnRemoveMembership}
          removeLabel={texts.word_remove}
          testID="order-sale-membership"
        />
      )}
    </>
  );
}

/** Where the business tells kinds of sales apart. A table's guests are at the table, and an order of a provider is its own. */
export function TypeEntry({ order, onPress }: { order: Order; onPress: () => void }) {
  if (!ApplicationManager.getInstance().isOrderTypeRequired()) return null;
  const { text, icon } = getOrderTypeAttributes(order.type);
  // Either reason is enough to drop the press. The type is still shown, since staff need to read
  // it.
  const isFixed = !!order.restaurantTableSessionId || order.isExternalProviderOrder();
  return (
    <SaleEntryComponent icon={icon} title={text} onPress={isFixed ? undefined : onPress} testID="order-sale-type" />
  );
}

export function DeliveryEntry({ order, onPress }: { order: Order; onPress: () => void }) {
  // An address that stays on an order of another type is not shown.
  if (order.type !== OrderType.DELIVERY) return null;
  // No address and an address without text come to the same: the title becomes the invitation to
  // add one, and the caption below it is dropped.
  const address = order.address?.getSanitizedText();
  return (
    <SaleEntryComponent
      icon="map-marker-outline"
      title={address || texts.sale_delivery_address_add}
      text={address && texts.sale_delivery_address}
      onPress={onPress}
      testID="order-sale-delivery-address"
    />
  );
}

export function CommissionEntry({ order, onRemove }: { order: Order; onRemove: () => void }) {
  const application = ApplicationManager.getInstance();
  const { commissionUserId } = order;
  // Three cases end without a user: nobody is assigned, commissions are switched off, or the id is
  // not among the commission users. The row is then hidden, but the id on the order is left as it
  // is.
  const user =
    commissionUserId && application.isCommissionAssignation()
      ? application.getCommissionUsers().find(({ id }) => id === commissionUserId)
      : null;
  if (!user) return null;
  return (
    <SaleEntryComponent
      icon="account-cash-outline"
      title={user.getFullName()}
      text={texts.commission_title}
      onRemove={onRemove}
      removeLabel={texts.word_remove}
      testID="order-sale-control-3"
    />
  );
}

/** Those of single lines stand with their lines. What comes by itself cannot be taken off. */
export function DiscountEntries({ order, discounts }: { order: Order; discounts: SaleDiscounts }) {
  // Skipped entries still count in place. With coupon 7, a line's discount and a discount without
  // id, the last one gets the key "discount 2". The prefixes keep a coupon and a discount with the
  // same id apart.
  return (order.relatedDiscounts ?? []).map((entry, place) => {
    const { coupon, discount } = entry;
    // Asked first, so an entry that has both a coupon and a discount is shown, and removed, as a
    // coupon.
    if (coupon)
      return (
        <SaleEntryComponent
          key={`coupon ${coupon.id}`}
          icon="ticket-percent-outline"
          title={coupon.name ?? coupon.code ?? ''}
          text={texts.sale_coupon}
          onRemove={() => discounts.handleRemoveCoupon(coupon)}
          removeLabel={texts.word_remove}
          testID="order-sale-coupon"
        />
      );
    if (!discount || isLineDiscount(entry)) return null;
    // Only ASSIGN loses its remove handler; a discount of any other type can be taken off here.
    const isManual = discount.type !== DiscountType.ASSIGN;
    return (
      <SaleEntryComponent
        key={`discount ${discount.id ?? place}`}
        icon="sale-outline"
        title={describeDiscount(discount, order.currency)}
        onRemove={isManual ? () => discounts.handleRemoveDiscount(discount) : undefined}
        removeLabel={texts.word_remove}
        testID="order-sale-discount"
      />
    );
  });
}

/** Somebody has changed which taxes are charged: taken off, it is as usual again. */
export function TaxEntry({ order, onPress, onRemove }: { order: Order; onPress: () => void; onRemove: () => void }) {
  if (!order.taxConfigurationOverride) return null;
  // Without the permission the row remains, so that whoever sells can see why the taxes differ,
  // but it can be neither opened nor removed.
  const mayChange = ApplicationManager.getInstance().hasProfessionalPermission();
  return (
    <SaleEntryComponent
      icon="percent-outline"
      title={texts.sale_taxes_changed}
      onPress={mayChange ? onPress : undefined}
      onRemove={mayChange ? onRemove : undefined}
      removeLabel={texts.word_remove}
      testID="order-sale-taxes"
    />
  );
}

export function NoteEntry({ order: { notes }, onPress }: { order: Order; onPress: () => void }) {
  // A note of nothing but spaces or line breaks counts as none. Any other is shown as it was
  // typed, untrimmed.
  if (!notes?.trim()) return null;
  return <SaleEntryComponent icon="note-text-outline" title={notes} onPress={onPress} testID="order-sale-note" />;
}
