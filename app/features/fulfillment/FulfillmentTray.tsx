/*
 * Carries what the lists of orders to prepare and to deliver have in common. A subclass names the
 * `mode`, the filter chips and the `part` of a row that counts; loading, sorting, grouping and
 * renewing happen here. The chosen filter sits in the state and goes along with the request, while
 * the order of the rows is made on the device. Opening a row presents the action sheet mounted
 * beside the board, which has the list renewed after a change.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderListsApi } from '@/api/orderLists';
import { followColleagues } from '@/features/orders/followColleagues';
import { EventType } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { fulfillment } from '@/foundation/texts/fulfillment';
import { textsOf } from '@/foundation/texts/Localization';
import type { FulfillmentRow } from '@/models/orders/FulfillmentRow';
import { RecordList } from '@/ui/archetypes/RecordList';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import { type Choice, ChoiceChips } from '@/ui/lists/ChoiceChips';
import { isOver } from './describeRow';
import FulfillmentActionSelectorComponent from './FulfillmentActionSelectorComponent';

const texts = textsOf(fulfillment);

export type TrayRow = FulfillmentRow & { id: number };
interface TrayExtra {
  filter: string;
}

/**
 * Value of the first chip and the filter sent while nothing narrower is chosen; `isFiltered` and
 * `clear` go by it too.
 */
const ALL = 'all';

/** Orders on their way to the customer: what is still to do first, and of that what is due first. */
export abstract class FulfillmentTray<Extra extends object = {}> extends RecordList<
  TrayRow,
  ScreenProps,
  TrayExtra & Extra
> {
  protected actions = React.createRef<InstanceType<typeof FulfillmentActionSelectorComponent>>();

  protected abstract readonly mode: 'fulfillment' | 'delivery';
  protected abstract choices(): Choice<string>[];
  /** The part of the row that the list is about, and when that is due. */
  protected abstract part(row: FulfillmentRow): { status?: string | null; due?: string | Date | null };

  protected override extra() {
    return { filter: ALL } as TrayExtra & Extra;
  }
  protected override canAdd() {
    return false;
  }

  override componentDidMount() {
    super.componentDidMount();
    // Without this and the event below, an order changed elsewhere would keep its old state here
    // until the next load.
    this.releases.add(followColleagues(() => this.pages.renew()));
    this.listen(EventType.ORDER_CHANGED, () => this.pages.renew());
  }

  async fetch({ userId, businessId }: Owner) {
    const client = ConnectionManager.getInstance(OrderListsApi);
    const { filter } = this.state;
    const rows = (await (this.mode === 'delivery'
      ? client.retrieveDeliveries(userId, businessId, filter)
      : client.retrieveFulfillments(userId, businessId, filter))) as FulfillmentRow[];
    this.actions.current?.follow(rows);
    // `map` makes a new array, so sorting in place leaves the one given to the action sheet as it
    // came.
    return rows.map(row => ({ ...row, id: row.orderId })).sort(this.compare);
  }

  /** What is over stands in the order in which it was taken. */
  private compare = (one: TrayRow, other: TrayRow) => {
    const [first, second] = [this.part(one), this.part(other)];
    if (isOver(first) !== isOver(second)) return isOver(first) ? 1 : -1;
    // The sort is stable, so 0 keeps closed rows as the response had them.
    if (isOver(first)) return 0;
    // A row without a due time counts as infinitely late and goes behind the dated ones.
    const timeOf = ({ due }: typeof first) => (due ? +new Date(due) : Number.POSITIVE_INFINITY);
    // Equal times are caught first because two missing ones would give infinity minus infinity,
    // which is NaN and no order at all.
    return timeOf(first) === timeOf(second) ? 0 : timeOf(first) - timeOf(second);
  };

  /**
   * Groups by open and closed instead of by date. `compare` parts the rows by the same test, so
   * each group stays in one piece.
   */
  protected override day(row: TrayRow) {
    return isOver(this.part(row)) ? texts.fulfillment_closed : texts.fulfillment_open;
  }

  open(row: TrayRow | null) {
    if (row) this.actions.current?.present({ row, mode: this.mode, onChanged: () => this.pages.renew() });
  }

  // Filters --------------------------------------------------------------------------------------------------------------

  protected override isFiltered() {
    return this.state.filter !== ALL;
  }
  protected override clear() {
    this.handleFilter(ALL);
  }
  /**
   * The load waits for the state to be set, since `fetch` reads the filter from there.
   */
  handleFilter = (filter: string) =>
    this.setState({ filter } as TrayExtra & Extra & { search: string; sorting: null }, () => this.pages.load('search'));

  protected override filters() {
    return (
      <ChoiceChips
        choices={[{ value: ALL, text: texts.word_all }, ...this.choices()]}
        value={this.state.filter}
        onChange={this.handleFilter}
        testID={`${this.about().testID}-filter`}
      />
    );
  }

  override renderBoard() {
    return (
      <>
        {super.renderBoard()}
        <FulfillmentActionSelectorComponent ref={this.actions} navigation={this.props.navigation} />
      </>
    );
  }
}
