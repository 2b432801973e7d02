/*
 * Turns a customer's records into the sections of a page: addresses, vehicles, loyalty cards,
 * balances, debts, memberships, activities and orders. Each section is a function of its props
 * without state of its own; filtering and sorting happen anew on each render and leave the given
 * arrays untouched. They differ in how they treat emptiness: addresses, vehicles, balances and
 * orders put a notice in place of rows, debts and activities vanish altogether, and memberships
 * stay only if one can be added.
 */
import { View } from 'react-native';
import type { CustomersApi } from '@/api/customers';
import { endOfNumber } from '@/features/balances/giftCards';
import AddressSimpleEditComponent from '@/features/customers/AddressSimpleEditComponent';
import OrderSimpleComponent, { dateOf } from '@/features/orders/OrderSimpleComponent';
import { describeMembership } from '@/features/subscriptions/benefits';
import { describeVehicle } from '@/foundation/captions/describeVehicle';
import { getBalanceTypeAttributes } from '@/foundation/captions/loyaltyAttributes';
import { getSubscriptionActivityTypeAttributes } from '@/foundation/captions/subscriptionAttributes';
import { formatOrderDateWithHour } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { formatPlatformCardNumber } from '@/foundation/format/names';
import { inShop } from '@/foundation/format/shopDays';
import { customer as customerTexts } from '@/foundation/texts/customers/customer';
import { customerRecords } from '@/foundation/texts/customers/customerRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { collections } from '@/foundation/texts/payments/collections';
import { isDue, toAmount } from '@/models/amounts';
import type { UserVehicle } from '@/models/customers/UserVehicle';
import { type Balance, BalanceType } from '@/models/loyalty/Balance';
import { type PlatformCard, PlatformCardType } from '@/models/loyalty/PlatformCard';
import type { Order } from '@/models/orders/Order';
import type { Address } from '@/models/places/Address';
import type { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import { DressedRow } from '@/ui/lists/DressedRow';
import FactRow from '@/ui/lists/FactRow';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import { heightOfRow } from '@/ui/lists/RowComponent';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import Section from '@/ui/parts/Section';
import LoyaltyCardTile from './LoyaltyCardTile';

const texts = textsOf(customerTexts, customerRecords, collections);

// The parts of a customer's page. What a press does, the page decides.

export type Extended = Awaited<ReturnType<CustomersApi['retrieveCustomerExtended']>>;

/**
 * Holds the notices of empty sections 24 in from the sides, the same margin as the loyalty card
 * tile has.
 */
const inset = { marginHorizontal: 24 };

interface AddressesProps {
  addresses: Address[];
  /** None to add one. */
  onPress: (address: Address | null) => void;
}

/**
 * One callback serves three presses: the section's own passes null, while a row and its edit
 * button both pass the row's address. With no addresses the section turns `bare` and the notice is
 * its only content.
 */
export const AddressesSection = ({ addresses, onPress }: AddressesProps) => (
  <Section
    title={texts.customer_addresses}
    onPress={() => onPress(null)}
    bare={!addresses.length}
    testID="customer-summary-add-address"
  >
    {addresses.map(address => (
      <AddressSimpleEditComponent
        key={address.id}
        text={address.getSanitizedText()}
        onPress={() => onPress(address)}
        onPressEdit={() => onPress(address)}
        testIDPrefix="customer-summary-control-14"
      />
    ))}
    {!addresses.length && (
      <EmptySectionComponent icon="map-marker-distance" title={texts.customer_addresses_empty} style={inset} />
    )}
  </Section>
);

interface VehiclesProps {
  vehicles: UserVehicle[];
  /** None to add one. */
  onPress: (vehicle: UserVehicle | null) => void;
}

/**
 * A vehicle goes by its licence plate; a missing or empty plate falls back to the display title.
 * As with addresses, the section's own press passes null and a row's press passes its vehicle.
 */
export const VehiclesSection = ({ vehicles, onPress }: VehiclesProps) => (
  <Section
    title={texts.customer_vehicles}
    onPress={() => onPress(null)}
    bare={!vehicles.length}
    testID="customer-summary-add-vehicle"
  >
    {vehicles.map(vehicle => (
      <OptionRowComponent
        key={vehicle.id}
        icon="car-outline"
        title={vehicle.licensePlate || vehicle.getDisplayTitle()}
        subtitle={describeVehicle(vehicle)}
        onPress={() => onPress(vehicle)}
        testID="customer-summary-vehicle"
      />
    ))}
    {!vehicles.length && (
      <EmptySectionComponent icon="car-outline" title={texts.customer_vehicles_empty} style={inset} />
    )}
  </Section>
);

export interface LoyaltyCards {
  /**
   * Null until the customer has a card of her own; the tile then offers to make one.
   */
  main: PlatformCard | null;
  /** Of those who share the customer's account. */
  others: PlatformCard[];
}

interface LoyaltyProps {
  cards: LoyaltyCards;
  name: string;
  onPressMain: () => void;
  onPress: (card: PlatformCard) => void;
  onAdd: () => void;
}

/**
 * A further card can be added only once there is a main one: while `cards.main` is null the
 * section gets no `onPress`, and the tile's `onPressMain` is the way to begin. The other cards are
 * tested on their own, so they would be listed even without a main card. One without a label shows
 * the general card text as its title.
 */
export const LoyaltySection = ({ cards, name, onPressMain, onPress, onAdd }: LoyaltyProps) => (
  <>
    <Section
      title={texts.customer_loyalty_section}
      onPress={cards.main ? onAdd : undefined}
      link={texts.customer_loyalty_sub_add}
      bare
      testID="customer-summary-add-sub-loyalty"
    >
      <LoyaltyCardTile card={cards.main} name={name} onPress={onPressMain} />
    </Section>
    {cards.others.length > 0 && (
      <View style={{ marginTop: 12 }}>
        <Section>
          {cards.others.map(card => (
            <OptionRowComponent
              key={card.id}
              icon="card-account-details-outline"
              title={card.label || texts.customer_loyalty_card}
              subtitle={formatPlatformCardNumber(card.cardNumber)}
              onPress={() => onPress(card)}
              testID="customer-summary-control-3"
            />
          ))}
        </Section>
      </View>
    )}
  </>
);

/** An empty gift card is of no use to anybody; a debt or a credit of nothing still says something. */
const isShown = ({ type, amount, platformCard }: Balance) =>
  (type !== BalanceType.CUSTOMER_GIFT_CARD_BALANCE && platformCard?.type !== PlatformCardType.GIFT) ||
  toAmount(amount) > 0;

/**
 * A balance without a currency is counted in points: 120 with no currency reads as 120 followed by
 * the word for points, while 120 with a currency is formatted as money.
 */
const amountOf = ({ amount, currency }: Balance) =>
  currency ? formatAmount(currency, amount) : `${toAmount(amount)} ${texts.word_points}`;

interface BalancesProps {
  balances: Balance[];
  /** Shows what has moved it. */
  onPress?: (balance: Balance) => void;
}

export const BalancesSection = ({ balances, onPress }: BalancesProps) => {
  // Filtered before anything is drawn, so that `bare` and the notice go by what is visible: a
  // customer whose only balance is a gift card at 0 gets the notice. A gift card is recognised by
  // the balance's type or by its card's type, and stays only above 0; other balances stay at 0 or
  // at -3 too.
  const shown = balances.filter(isShown);
  // Without an `onPress` the rows get undefined rather than a function that would fail when
  // called. In the subtitle `filter(Boolean)` drops the missing card number, so a balance without
  // a card shows its amount with no dangling separator.
  return (
    <Section title={texts.customer_balances} bare={!shown.length}>
      {shown.map(balance => (
        <OptionRowComponent
          key={balance.id}
          icon={balance.platformCard ? 'gift-outline' : 'star-circle-outline'}
          title={getBalanceTypeAttributes(balance.type).text}
          subtitle={[amountOf(balance), balance.platformCard && endOfNumber(balance.platformCard)]
            .filter(Boolean)
            .join(' · ')}
          onPress={onPress && (() => onPress(balance))}
          testID="customer-summary-balance"
        />
      ))}
      {!shown.length && (
        <EmptySectionComponent icon="wallet-outline" title={texts.customer_balances_empty} style={inset} />
      )}
    </Section>
  );
};

interface DebtsProps {
  summary: Extended['summary'];
  currency: string | null;
  /**
   * Optional like the one for invoices: without it the row still shows what is owed, only with no
   * press handler.
   */
  onPressOrders?: () => void;
  onPressInvoices?: () => void;
}

/** What she has still to pay, for as long as it is something. */
export const DebtsSection = ({ summary, currency, onPressOrders, onPressInvoices }: DebtsProps) => {
  // Each entry reads icon, title, amount, handler, kind. `as const` keeps them as tuples, so that
  // every position has its own type when taken apart below; a plain array would mix them into one
  // union. The kind serves as the key and ends the test ID, as in `customer-summary-owed-orders`.
  const debts = [
    ['cart-outline', texts.payments_to_collect_uninvoiced_row, summary.uninvoiced, onPressOrders, 'orders'],
    ['file-document-outline', texts.payments_to_collect_pending_row, summary.unpaid, onPressInvoices, 'invoices'],
  ] as const;
  // Each amount is judged alone: if only the unpaid invoices are due, only their row remains.
  const due = debts.filter(([, , amount]) => isDue(toAmount(amount)));
  // Leaves before the section is drawn, so its title never stands over nothing.
  if (!due.length) return null;
  return (
    <Section title={texts.payments_to_collect_title}>
      {due.map(([icon, title, amount, onPress, kind]) => (
        <OptionRowComponent
          key={kind}
          icon={icon}
          title={title}
          subtitle={formatAmount(currency, amount)}
          onPress={onPress}
          testID={`customer-summary-owed-${kind}`}
        />
      ))}
    </Section>
  );
};

interface MembershipsProps {
  memberships: Extended['subscriptions'];
  onPress?: (membership: SubscriptionSubscriber) => void;
  onAdd?: () => void;
}

/**
 * Drawn if there are memberships or a way to add one. With none but an `onAdd`, only the header
 * with its add press appears, without a notice; with neither, nothing does. A membership whose
 * subscription is missing gets an empty title, and an empty amount or description is left out of
 * the subtitle.
 */
export const MembershipsSection = ({ memberships, onPress, onAdd }: MembershipsProps) =>
  memberships.length || onAdd ? (
    <Section
      title={texts.customer_memberships}
      onPress={onAdd}
      bare={!memberships.length}
      testID="customer-summary-add-subscription"
    >
      {memberships.map(membership => (
        <OptionRowComponent
          key={membership.id}
          icon="star-outline"
          title={membership.subscription?.name ?? ''}
          subtitle={[membership.getAmount(), describeMembership(membership)].filter(Boolean).join(' · ')}
          onPress={onPress && (() => onPress(membership))}
          testID="customer-summary-subscription"
        />
      ))}
    </Section>
  ) : null;

interface ActivitiesProps {
  activities: Extended['subscriptionActivities'];
  onPressAll?: () => void;
}

/**
 * The rows only inform and take no press; `onPressAll` belongs to the section. The label joins the
 * kind of activity and the subscription's name, and is the kind alone if the subscriber or
 * subscription is missing. The explicit null matters: `activities.length &&` would yield 0 for an
 * empty list, which React Native can't draw outside a text.
 */
export const ActivitiesSection = ({ activities, onPressAll }: ActivitiesProps) =>
  activities.length ? (
    <Section
      title={texts.customer_last_activities}
      link={texts.word_view_all}
      onPress={onPressAll}
      testID="customer-summary-view-all-activities"
    >
      {activities.map(({ id, type, createdAt, subscriptionSubscriber }) => (
        <FactRow
          key={id}
          label={[getSubscriptionActivityTypeAttributes(type).text, subscriptionSubscriber?.subscription?.name]
            .filter(Boolean)
            .join(' · ')}
          value={formatOrderDateWithHour(inShop(createdAt))}
          testID="customer-summary-subscription-activity"
        />
      ))}
    </Section>
  ) : null;

interface OrdersProps {
  orders: Order[];
  /** On a sideways tablet. */
  wide: boolean;
  onPress?: (order: Order) => void;
  onPressAll?: () => void;
}

export const OrdersSection = ({ orders: all, wide, onPress, onPressAll }: OrdersProps) => {
  // Newest first: dates worth 100, 300 and 200 come out as 300, 200, 100. The copy is needed
  // because `sort` reorders in place, and the array belongs to the caller.
  const orders = [...all].sort((one, other) => Number(dateOf(other)) - Number(dateOf(one)));
  // Rows are made here as plain objects, not as JSX elements, because the same object must both
  // tell its height and draw itself below. `place` counts in sorted order, so with three orders
  // the row at place 2 is the last one.
  const rows = orders.map((order, place) => {
    const row = new OrderSimpleComponent({ order, ofOne: true, onPress, testIDPrefix: 'customer-summary-order' });
    const ground = wide ? 'stripes' : 'edges';
    return new DressedRow(row, { ground, place, last: place === orders.length - 1, lineFrom: 24 });
  });
  // `rows` was mapped from the sorted `orders`, so both share length and order, and
  // `orders[place].id` is the key of the right row; sorting or filtering one without the other
  // would break that. The link to all orders works only when there are some to show.
  return (
    <Section
      title={texts.customer_last_orders}
      link={texts.word_view_all}
      onPress={orders.length ? onPressAll : undefined}
      bare
      testID="customer-summary-view-all-orders"
    >
      {rows.map((row, place) => (
        <View key={orders[place].id} style={{ height: heightOfRow(row) }}>
          {row.renderComponent()}
        </View>
      ))}
      {!orders.length && (
        <EmptySectionComponent icon="clipboard-list-outline" title={texts.customer_last_orders_empty} style={inset} />
      )}
    </Section>
  );
};
