/*
 * Lists payments newest first, either those of a period or those that a search finds. The two
 * exclude each other: once state.advanced has a key, query sends the search without the period and
 * the date tools disappear. The fields of the search are described in filterFields, and
 * toPaymentQuery turns the values entered under their names into what the server is asked for.
 * Apart from dates, a field therefore needs its name in TYPED or CHOSEN as well, or its value is
 * never sent.
 */
import {
  getTransactionStatusAttributes,
  getTransactionTenderAttributes,
  getTransactionTypeAttributes,
} from '@/foundation/captions/paymentAttributes';
import { session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { paymentLists } from '@/foundation/texts/payments/paymentLists';
import type { Json } from '@/models/Model';
import { TransactionStatus, TransactionType } from '@/models/payments/Transaction';
import { TransactionTenderType } from '@/models/payments/TransactionTender';
import { Currency } from '@/models/places/Currency';
import { openedDays } from '@/shell/session/openedDays';
import type { FilterField, FilterValues } from '@/ui/archetypes/FilterSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { Range } from '@/ui/controls/DateRange';
import PeriodTools from '@/ui/lists/PeriodTools';
import { TransactionBoard } from './TransactionBoard';

const texts = textsOf(orderRecords, paymentLists);

/** Typed into a field, and sent as it is. */
const TYPED = ['transactionId', 'last4', 'startAmount', 'endAmount'] as const;
/** Any number of them. */
const CHOSEN = ['statuses', 'transactionTypes', 'tenderTypes', 'deviceProfileId'] as const;

/**
 * Only renames the two ends of a period. The function of the same name in the moments module works
 * on typed hours instead.
 */
const momentsOf = ({ from, to }: Range) => ({ startCreatedAt: from, endCreatedAt: to });

/** What the server is asked for when people have combined filters. */
export function toPaymentQuery({ dates, ...values }: FilterValues): Json {
  // The empty array makes flatMap drop a blank field, so a single space is not sent, while ' 10,50
  // ' goes out as '10,50'. Amounts are not parsed here.
  const typed = TYPED.flatMap(name => (values[name]?.trim() ? [[name, values[name].trim()]] : []));
  // A list goes out as one text, such as 'pending,completed'. An empty list is left out and so
  // restricts nothing.
  const chosen = CHOSEN.flatMap(name => (values[name]?.length ? [[name, values[name].join(',')]] : []));
  return {
    ...Object.fromEntries([...typed, ...chosen]),
    ...(dates && momentsOf(dates)),
  };
}

/**
 * Makes one choice for each visible text. If a and b share a text, they become one choice with the
 * value 'a,b'. As toPaymentQuery joins with commas too, picking it together with c sends 'a,b,c',
 * so a single value must not contain a comma.
 */
const choices = <Value extends string>(values: readonly Value[], attributes: (value: Value) => { text: string }) => {
  // Two kinds of refund have one name.
  const byText = new Map<string, Value[]>();
  for (const value of values) {
    const { text } = attributes(value);
    byText.set(text, [...(byText.get(text) ?? []), value]);
  }
  // A Map keeps the order of insertion, so a choice stands where its text first occurred.
  return [...byText].map(([text, same]) => ({ value: same.join(','), text }));
};

/** Cards with public benefits pay in dollars only. */
const waysToPay = () =>
  Object.values(TransactionTenderType).filter(
    type => type !== TransactionTenderType.EBT || session().getCurrency() === Currency.USD,
  );

interface Params {
  /** Somebody knows something of the payment that she looks for. */
  find?: boolean;
}

/** Every payment there has been, found by its days or by whatever else is known of it. */
class TransactionListView extends TransactionBoard<Range, Params> {
  about() {
    return this.aboutPayments('TransactionListView', texts.payments_all, 'transaction-list');
  }

  override componentDidMount() {
    super.componentDidMount();
    this.loadDevices();
    // The search entry in the menu of the tender report passes find, and the filters then open
    // without a further press. Params may be missing altogether.
    if (this.props.route.params?.find) this.later(0, this.openFilters);
  }

  protected override noFilter() {
    return openedDays();
  }

  protected query() {
    const { filter, advanced } = this.state;
    // A search by last4 alone carries no dates, so the period chosen earlier does not narrow it.
    // No status is added either, unlike in the tender report, which asks for completed payments
    // alone.
    const asked = Object.keys(advanced).length ? toPaymentQuery(advanced) : momentsOf(filter);
    return { orderDirection: 'desc', ...asked };
  }

  /** What is found is of any day, unless the search names some. */
  protected override filters() {
    if (Object.keys(this.state.advanced).length) return null;
    return (
      <PeriodTools
        value={this.state.filter}
        onChange={range => this.chooseInstead(range)}
        testID="transaction-list-dates"
      />
    );
  }

  protected override filterFields(): FilterField[] {
    // All typed fields share the decimal keypad, yet their values stay text.
    const text = (name: string, label: string): FilterField => ({
      kind: 'text',
      name,
      label,
      keyboardType: 'decimal-pad',
    });
    // The device field is left out while this list is empty. Its ids are turned into strings, as
    // the chosen values are joined into one text.
    const { devices } = this.state;
    return [
      text('transactionId', texts.order_search_transaction),
      text('last4', texts.order_search_last4),
      {
        kind: 'choices',
        name: 'statuses',
        label: texts.order_search_status,
        choices: choices(Object.values(TransactionStatus), getTransactionStatusAttributes),
      },
      {
        kind: 'choices',
        name: 'transactionTypes',
        label: texts.payments_type,
        choices: choices(Object.values(TransactionType), getTransactionTypeAttributes),
      },
      {
        kind: 'choices',
        name: 'tenderTypes',
        label: texts.payments_by_way,
        choices: choices(waysToPay(), getTransactionTenderAttributes),
      },
      text('startAmount', texts.payments_amount_from),
      text('endAmount', texts.payments_amount_to),
      { kind: 'dates', name: 'dates', label: texts.order_search_dates },
      ...(devices.length
        ? [
            {
              kind: 'choices',
              name: 'deviceProfileId',
              label: texts.order_search_device,
              choices: devices.map(device => ({ value: String(device.id), text: device.getDisplayName() })),
            } as const,
          ]
        : []),
    ];
  }
}

export default withAppearance(TransactionListView);
