/*
 * Builds the actions offered for an order and carries out those that move, split, merge or
 * reassign it. Decisions and papers are delegated to two helpers that share the same page, and
 * changes to the order go through page.run. The party decides which rules apply: with one, the
 * table variants are asked, without one, the general ones. Sheets are reached through refs, so
 * renderSheets has to be mounted before an action that presents one can work.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { untilAnswered } from '@/api/core/untilAnswered';
import { TablesApi } from '@/api/tables';
import { tellKitchen } from '@/features/orders/cancelOrder';
import OrderMergeSelectorComponent from '@/features/orders/OrderMergeSelectorComponent';
import OrderSendProductsComponent from '@/features/orders/OrderSendProductsComponent';
import * as actions from '@/features/orders/orderActions';
import * as rules from '@/features/orders/orderRules';
import { lastTickets } from '@/features/printing/kitchen/printOrderItemsFromTags';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { refundItemsAction } from '@/features/refunds/RefundsSection';
import TableSelectorComponent, { TableSelectorMode } from '@/features/tables/TableSelectorComponent';
import { getTableLabel } from '@/features/tables/tableStates';
import { session } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { order as orderTexts } from '@/foundation/texts/orders/order';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { table } from '@/foundation/texts/table';
import type { Order } from '@/models/orders/Order';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import type { RecordAction } from '@/ui/archetypes/RecordSummary';
import { OrderDecisions } from './OrderDecisions';
import type { OrderPage } from './OrderPage';
import { OrderPapers } from './OrderPapers';
import type { OrderExtras } from './orderExtras';
import { orderRights } from './orderRights';

const texts = textsOf(orderTexts, orderRecords, table);

/** The table at which an order is looked at, with the others of its guests. */
export interface Party {
  orders: readonly Order[];
  tableId: number | null;
}

/**
 * Gives a list of one or none, so that the menus below can spread conditional entries without
 * leaving gaps. The action object is built even when it is not offered, so its fields must not
 * fail for an order to which it does not apply.
 */
const offer = (isOffered: boolean, action: RecordAction<Order>) => (isOffered ? [action] : []);

/** What can be done with an order besides its next step, on its own page and among the others of its table. */
export class OrderMenu {
  readonly decisions: OrderDecisions;
  readonly papers: OrderPapers;
  private merged = React.createRef<InstanceType<typeof OrderMergeSelectorComponent>>();
  private lines = React.createRef<InstanceType<typeof OrderSendProductsComponent>>();
  private tables = React.createRef<InstanceType<typeof TableSelectorComponent>>();

  constructor(
    private readonly page: OrderPage,
    private readonly partyOf: () => Party | null = () => null,
  ) {
    // Hands over a function and not its answer, so the party is looked up at the moment of
    // declining and not when the menu is created.
    this.decisions = new OrderDecisions(page, () => !!partyOf());
    this.papers = new OrderPapers(page);
  }

  private split = (order: Order) =>
    navigate(this.page.props.navigation, Screens.ORDER_SPLIT, {
      orderSerialized: order.getSerialized(),
      orderId: order.id!,
      strategy: 'order',
    });

  /**
   * The order comes first and the chosen others second, the same way round as when a whole table
   * is merged.
   */
  private merge = (order: Order) =>
    this.merged.current?.present(undefined, others => this.page.run(() => actions.mergeOrders(order, others)));

  /** Whoever pays for the guests of another table, too, gets one bill. */
  private mergeTable = (order: Order) => {
    const owner = session().getOwner();
    if (!owner) return;
    // Undefined without a party; with one, its own table is kept out of the choice.
    const excludeTableId = this.partyOf()?.tableId;
    this.tables.current?.present({ mode: TableSelectorMode.MERGE, excludeTableId }, table =>
      this.page.ask(
        'mergeTable',
        () =>
          ConnectionManager.getInstance(TablesApi).getTableSession(
            owner.userId,
            owner.businessId,
            table.currentSession!.id!,
          ),
        ({ orders }) => {
          // Leaves out orders of the other table that the rules do not let merge; a session
          // without orders counts as an empty list. If 3 of 5 pass, the question names 3 and those
          // 3 are merged, and if none pass, a short message ends it before anything is asked.
          const others = orders?.filter(rules.canMergeAtTable) ?? [];
          const count = others.length;
          if (!count) return this.page.say(texts.order_merge_empty);
          const question = fillText(texts.order_merge_table_question, { count, label: getTableLabel(table) });
          this.page.confirm(question, texts.order_merge_table_confirm, () =>
            this.page.run(() => actions.mergeOrders(order, others)),
          );
        },
      ),
    );
  };

  private chooseRevenueCenter = (order: Order, centers: OrderExtras['centers']) =>
    this.page.offer(
      texts.order_revenue_center,
      centers.map(({ id, name }) => ({
        title: name ?? '',
        selected: id === order.revenueCenterId,
        // Assigns on a tap without a further question; the present center is marked by comparing
        // ids.
        onPress: () => this.page.run(() => actions.assignRevenueCenter(order, id)),
      })),
    );

  /** To another table, perhaps with a guest who has changed her company. */
  private transfer = (order: Order) => {
    const owner = session().getOwner();
    const sessionId = order.restaurantTableSessionId;
    // The request needs the owner and the session at which the order stands now, so without either
    // of them nothing opens.
    if (!owner || !sessionId) return;
    const { userId, businessId } = owner;
    const client = ConnectionManager.getInstance(TablesApi);
    const party = this.partyOf();
    // Both ways of learning the present table end here. It is excluded from the selector, and the
    // id of the table picked is the target of the transfer.
    const choose = (excludeTableId: number | null) =>
      this.tables.current?.present({ excludeTableId }, ({ id }) =>
        this.page.run(async () => {
          // The answer to the transfer is not used. The order is read anew afterwards, so that the
          // kitchen and the page get it as it stands at its new table; reading it earlier would
          // pass on the old place.
          await untilAnswered('OrderMenu/transfer', client, one =>
            one.transferOrder(userId, businessId, sessionId, order.id, id),
          );
          const moved = await actions.readOrder(order.id);
          tellKitchen(moved);
          return moved;
        }),
      );
    // A party already knows its table. Otherwise the session is asked for it first, and the
    // selector opens once that answer is there.
    if (party) choose(party.tableId);
    else
      this.page.ask(
        'transfer',
        () => client.getTableSession(userId, businessId, sessionId),
        ({ restaurantTableId }) => choose(restaurantTableId),
      );
  };

  /**
   * The order of this list is the order of the entries. Those with onPress start a sheet, a
   * question, a screen or page.run themselves, while those with run hand over bare work that has
   * not been through page.run here.
   */
  actions(
    order: Order,
    { canPrint, cards, centers, records }: Pick<OrderExtras, 'canPrint' | 'cards' | 'centers' | 'records'>,
  ) {
    const rights = orderRights();
    // Takes the first ticket that has at least one reason for a correction. It is undefined if
    // there is none, and then the entry for the fiscal name is left out.
    const ticket = records.find(record => record.isTicket() && record.subsanacionReasons.length > 0);
    const atTable = !!this.partyOf();
    // Sending lines and splitting share this condition, and splitting also asks whether the order
    // has several. Merging uses it only away from a table; at one it asks canMergeAtTable.
    const canSend = atTable ? rules.canRearrangeAtTable(order) : rules.canRearrange(order);
    return [
      ...offer(canPrint, {
        title: texts.order_print,
        icon: 'printer-outline',
        run: () => PrinterManager.getInstance().printOrder(order, 'standby'),
      }),
      ...offer(canPrint && lastTickets(order).length > 0, {
        title: texts.order_kitchen_again,
        icon: 'chef-hat',
        ask: texts.order_kitchen_again_question,
        run: () => PrinterManager.getInstance().printKitchenCopies(order),
      }),
      ...offer(canPrint && cards.length > 1, {
        title: texts.order_print_cards,
        icon: 'gift-outline',
        // Offered from two cards on; with a single one the entry is missing.
        run: () => PrinterManager.getInstance().printPlatformCards(order, cards),
      }),
      ...offer(rules.canTransfer(order), {
        title: texts.table_session_transfer,
        icon: 'swap-horizontal',
        onPress: () => this.transfer(order),
      }),
      ...offer(canSend, {
        title: texts.order_send_lines,
        icon: 'arrow-right-bold-box-outline',
        onPress: () => this.lines.current?.present(),
      }),
      ...offer(canSend && rules.hasSeveral(order), {
        title: texts.order_split,
        icon: 'call-split',
        onPress: () => this.split(order),
      }),
      ...offer(atTable ? rules.canMergeAtTable(order) : canSend, {
        title: texts.order_merge,
        icon: 'call-merge',
        onPress: () => this.merge(order),
      }),
      ...offer(atTable && rules.canMergeAtTable(order), {
        title: texts.order_merge_table,
        icon: 'table-furniture',
        onPress: () => this.mergeTable(order),
      }),
      ...this.papers.actions(order, rights),
      ...offer(rules.canIssueTaxReceipt(order, rights), {
        title: texts.order_tax_receipt_issue,
        icon: 'file-certificate-outline',
        onPress: () => this.papers.issueTaxReceipt(order),
      }),
      ...offer(rights.correct && !!ticket, {
        title: texts.order_fiscal_name,
        icon: 'account-edit-outline',
        // The ticket is certain here, because the entry is offered only when one was found.
        onPress: () => this.papers.correct(order, ticket!),
      }),
      ...offer(centers.length > 0, {
        title: texts.order_revenue_center,
        icon: 'store-outline',
        onPress: () => this.chooseRevenueCenter(order, centers),
      }),
      ...offer(rules.canReopen(order, rights), {
        title: texts.order_reopen,
        icon: 'lock-open-outline',
        run: () => actions.reopenOrder(order),
      }),
      ...offer(rules.canCloseProtected(order, rights), {
        title: texts.order_close_protected,
        icon: 'shield-check',
        ask: texts.order_close_keep_protection_confirmation,
        run: () => actions.closeProtectedOrder(order),
      }),
    ];
  }

  /** What gives money back or calls the order off stands last. */
  ends(order: Order, refunds: OrderExtras['refunds']) {
    const rights = orderRights();
    // An order that has refunds while the list is empty means that they have not been read yet, or
    // could not be. Refunding by item then stays hidden, since what is left to refund cannot be
    // told. With no refunds on the order, an empty list is the full answer and the entry may show
    // at once.
    const isKnown = !order.hasRefunds() || refunds.length > 0;
    // The choice of rule follows the party, not the order: the same order can be judged
    // differently on its own page and at its table.
    const canCancel = this.partyOf() ? rules.canCancelAtTable(order, rights) : rules.canCancel(order, rights);
    const { navigation } = this.page.props;
    return [
      ...offer(
        isKnown && rights.cancel && rules.canRefundByItem(order, refunds),
        refundItemsAction({ order, refunds, navigation }),
      ),
      ...offer(canCancel, {
        title: texts.order_cancel,
        icon: 'close-circle-outline',
        destructive: true,
        onPress: () => this.decisions.cancel(order),
      }),
    ];
  }

  /**
   * A property and not a method, so it keeps its this when the sheet calls it as onConfirm.
   */
  private send = (request: actions.SendRequest) =>
    this.page.run(() => actions.sendProducts(request), texts.order_send_success);

  /** Have to stand on the page once. */
  renderSheets(order: Order) {
    // Undefined without a party, and then the sheets get no candidates at all, which differs from
    // an empty list for a table with no other order.
    const others = this.partyOf()?.orders.filter(({ id }) => id !== order.id);
    // Serves as part of the keys below. Others with the ids 7 and 9 might give "7 1000,9 2000";
    // when 9 is updated this becomes "7 1000,9 3000", and React mounts both sheets afresh with the
    // new candidates. Whatever was chosen in them is dropped, so no outdated order is merged or
    // sent to. Changes to the order itself do not alter the key.
    const names = (others ?? []).map(({ id, updatedAt }) => `${id} ${Number(updatedAt)}`).join();
    return (
      <>
        {this.decisions.renderSheets()}
        {this.papers.renderSheets()}
        <OrderMergeSelectorComponent
          key={`merge ${names}`}
          ref={this.merged}
          target={order}
          candidates={others?.filter(rules.canMergeAtTable)}
        />
        <OrderSendProductsComponent
          key={`send ${names}`}
          ref={this.lines}
          order={order}
          candidates={others?.filter(rules.canRearrangeAtTable)}
          onConfirm={this.send}
        />
        <TableSelectorComponent ref={this.tables} />
      </>
    );
  }
}
