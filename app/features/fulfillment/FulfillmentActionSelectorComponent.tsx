/*
 * Runs the sheet in which an order's lines and its delivery are changed. opened puts the row into
 * the state and starts three loaders, for colleagues, distance and amount due. An edit made by
 * hand goes through change to send, which asks the server first and lets take merge the answer
 * into the row, so a refused change does not show. The row in the state is the one drawn, while
 * the question tells the mode and whom to notify. Answers can arrive after the sheet has closed or
 * moved on, so the loaders and take check before storing.
 */
import React from 'react';
import { ScrollView, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderListsApi } from '@/api/orderLists';
import AddressListSelectorComponent from '@/features/customers/AddressListSelectorComponent';
import { OrderManager } from '@/features/draft/OrderManager';
import { tellKitchen } from '@/features/orders/cancelOrder';
import { DeviceMonitorManager } from '@/features/orders/DeviceMonitorManager';
import { fulfillmentStatusLabel } from '@/foundation/captions/fulfillmentAttributes';
import { toDate } from '@/foundation/format/readDate';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import { type Owner, session } from '@/foundation/session';
import { fulfillment } from '@/foundation/texts/fulfillment';
import { textsOf } from '@/foundation/texts/Localization';
import { tender } from '@/foundation/texts/tender';
import type { User } from '@/models/accounts/User';
import { toAmount } from '@/models/amounts';
import type { Json } from '@/models/Model';
import type { FulfillmentDelivery, FulfillmentItem, FulfillmentRow } from '@/models/orders/FulfillmentRow';
import { Order } from '@/models/orders/Order';
import type { Address } from '@/models/places/Address';
import { earthDistanceKm } from '@/models/places/distance';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import IconButton from '@/ui/controls/IconButton';
import DialogComponent from '@/ui/dialogs/DialogComponent';
import HeaderComponent from '@/ui/headers/HeaderComponent';
import FactRow from '@/ui/lists/FactRow';
import Section from '@/ui/parts/Section';
import { SheetComponent } from '@/ui/sheets/SheetComponent';
import DeliveryCard from './DeliveryCard';
import { isOver, orderLabel } from './describeRow';
import { readDoneQuantity } from './doneQuantity';
import { loadFulfillmentUsers } from './fulfillmentUsers';
import ItemCard from './ItemCard';
import MomentSheet from './MomentSheet';

const texts = textsOf(fulfillment, tender);

interface Question {
  row: FulfillmentRow;
  /** What the sheet was opened for: the goods, or how they reach the customer. */
  mode: 'fulfillment' | 'delivery';
  /** After each change that the server has taken. */
  onChanged: () => void;
}

interface State {
  /** As it is by now. */
  row: FulfillmentRow | null;
  /** What is typed as done, by line. */
  drafts: Record<number, string>;
  employees: User[];
  distanceKm: number | null;
  /** What whoever brings the order has to ask for. */
  due: string | null;
}

/** What the lines of an order and its delivery have in common. */
type Part = { item: FulfillmentItem } | { delivery: FulfillmentDelivery };

const ITEM_STATUSES = ['pending', 'in-progress', 'partially-fulfilled', 'on-hold', 'fulfilled', 'canceled'];
/**
 * Keyed by the method of the delivery. The order here is the order in the menu, and openStatus
 * falls back to the delivery list for a method that has no entry.
 */
const DELIVERY_STATUSES = {
  pickup: ['pending', 'ready', 'picked-up', 'failed', 'canceled'],
  delivery: ['pending', 'ready', 'out-for-delivery', 'delivered', 'failed', 'canceled'],
};

const NAME = 'FulfillmentActionSelectorComponent';

/** Where people say what is done of an order, by when the rest will be, who does it and how it reaches the customer. */
class FulfillmentActionSelectorComponent extends SheetComponent<{ navigation: Navigation }, Question, State> {
  override state: State = { row: null, drafts: {}, employees: [], distanceKm: null, due: null };
  private question: Question | null = null;
  private statuses = React.createRef<InstanceType<typeof ActionSheet>>();
  private moment = React.createRef<InstanceType<typeof MomentSheet>>();
  private addresses = React.createRef<InstanceType<typeof AddressListSelectorComponent>>();
  private dialog = React.createRef<InstanceType<typeof DialogComponent>>();

  // From start to end --------------------------------------------------------------------------------------------------

  protected override opened(question: Question) {
    const { row } = question;
    this.question = question;
    // Every line starts with its ordered quantity as the draft, not with what is done so far. A
    // line of 3 opens with '3' typed in, so applying at once hands over the ordered amount.
    const drafts = Object.fromEntries((row.items ?? []).map(({ id, quantity }) => [id, String(toAmount(quantity))]));
    // Emptying the other fields keeps the last order's distance and due from showing on this one.
    // The loaders wait for the callback because loadDistance and loadDue read the row from the
    // state.
    this.setState({ row, drafts, employees: [], distanceKm: null, due: null }, () => {
      void this.prepareEmployees(question);
      void this.loadDistance();
      void this.loadDue();
    });
  }

  /** Another order may have been opened while it closed. */
  protected override dismissed(question: Question) {
    if (this.question === question) this.setState({ row: null });
  }

  /** What colleagues have changed meanwhile shows here, too. */
  follow(rows: readonly FulfillmentRow[]) {
    // If the open order is not among the rows, it stays as it is. The drafts are left alone, so
    // half-typed quantities survive.
    const row = rows.find(({ orderId }) => orderId === this.state.row?.orderId);
    if (row) this.setState({ row }, () => void this.loadDue());
  }

  private async prepareEmployees(question: Question) {
    const isCurrent = this.turn('employees');
    const employees = await loadFulfillmentUsers();
    // A later call has taken over, or the sheet has been closed, while the users were loading.
    if (!isCurrent() || !this.state.row) return;
    this.setState({ employees });
    if (employees.length === 1) await this.preselectSolo(employees[0], question);
  }

  /** Where one person does everything, nobody has to say so. What is over stays with whoever has done it. */
  private async preselectSolo({ id }: User, { row, mode, onChanged }: Question) {
    // Parts this person already has are skipped, so opening the order again sends nothing for
    // them. With user 7 alone and lines held by 7, by nobody, and by nobody but over, only the
    // second is sent.
    const isOpen = (part: FulfillmentItem | FulfillmentDelivery) => part.assignedToId !== id && !isOver(part);
    const parts: Part[] =
      mode === 'delivery'
        ? row.delivery && isOpen(row.delivery)
          ? [{ delivery: row.delivery }]
          : []
        : (row.items ?? []).filter(isOpen).map(item => ({ item }));
    if (!parts.length) return;
    try {
      // One request goes after another, and onChanged follows once when all are through. A failure
      // is only logged here, while change also shows a dialog.
      for (const part of parts) await this.send(part, { assignedToId: id });
      onChanged();
    } catch (failure) {
      error(`${NAME}/preselectSolo`, failure);
    }
  }

  private async loadDistance() {
    const { id, latitude, longitude } = this.state.row?.delivery ?? {};
    // Without coordinates there is no distance, and an older one is cleared. Testing for null lets
    // a coordinate of 0 through.
    if (latitude == null || longitude == null) return this.setState({ distanceKm: null });
    const here = await DeviceMonitorManager.getInstance().getCurrentLocation();
    // While the device was being located another order may have opened or the sheet closed; the
    // delivery's id then differs and the answer is dropped.
    if (this.state.row?.delivery?.id === id)
      this.setState({ distanceKm: earthDistanceKm(here?.latitude, here?.longitude, latitude, longitude) });
  }

  private async loadDue() {
    const { row } = this.state;
    // The amount is shown by renderContents, which content uses in delivery mode only, so the
    // order is not fetched for the other.
    if (!row?.delivery || this.question?.mode !== 'delivery') return;
    const isCurrent = this.turn('due');
    try {
      const order = await OrderManager.getInstance().retrieveOrder(session().getUser()?.id ?? null, row.orderId);
      if (isCurrent()) this.setState({ due: order.getPrettyDue() });
    } catch (failure) {
      error(`${NAME}/loadDue`, failure);
    }
  }

  // Changes ------------------------------------------------------------------------------------------------------------

  /** One field at a time. What the server answers counts, wherever it says something. */
  private async send(part: Part, field: Json, shown: Json = {}) {
    const { userId, businessId } = session().getOwner() as Owner;
    const client = ConnectionManager.getInstance(OrderListsApi);
    if ('item' in part) {
      const { id } = part.item;
      // Later spreads win: first what was sent, then what is only for display, then the server's
      // answer. Assigning user 7 gives assignedToId 7, then the name, and a field in the answer
      // replaces either. The request is awaited before take runs, so a failure throws and the row
      // stays as it was.
      this.take(part, { ...field, ...shown, ...(await client.updateFulfillmentItem(userId, businessId, id, field)) });
    } else {
      const { id } = part.delivery;
      this.take(part, { ...field, ...shown, ...(await client.updateDelivery(userId, businessId, id, field)) });
    }
  }

  /** An answer may come when another order is open already. */
  private take(part: Part, news: Json) {
    // The updater works on the row as it is when the change is applied, so two answers that come
    // close together do not undo each other. Returning null leaves the state untouched, as after
    // closing.
    this.setState(({ row }) => {
      if (!row) return null;
      if ('delivery' in part)
        return row.delivery?.id === part.delivery.id
          ? { row: { ...row, delivery: { ...row.delivery, ...news } } }
          : null;
      const items = row.items?.map(item => (item.id === part.item.id ? { ...item, ...news } : item));
      return { row: { ...row, items } };
    });
  }

  /**
   * Tells by its result whether the server took the change, so callers can go on only after
   * success. A failed request does not throw from here: it is logged under the step's name and
   * shown in a dialog.
   */
  private async change(step: string, part: Part, field: Json, shown?: Json) {
    // Taken before the wait, so onChanged belongs to the question the change was made in, even if
    // another has been opened since.
    const { question } = this;
    try {
      await this.send(part, field, shown);
      question?.onChanged();
      return true;
    } catch (failure) {
      error(`${NAME}/${step}`, failure);
      this.dialog.current?.present({ title: connectionErrorTitle(failure) });
      return false;
    }
  }

  /** People with a Spanish keypad have no point on it. */
  updateDraft = ({ id }: FulfillmentItem, text: string) =>
    this.setState(({ drafts }) => ({ drafts: { ...drafts, [id]: text.replace(',', '.') } }));

  applyItem = async (item: FulfillmentItem) => {
    // updateDraft has already made '1,5' into '1.5', and a line without a draft is read as an
    // empty text. After success the field shows the number that was sent; after a failure the
    // typed text stays.
    const fulfilledQuantity = readDoneQuantity(this.state.drafts[item.id] ?? '', item);
    if (await this.change('applyItem', { item }, { fulfilledQuantity }))
      this.updateDraft(item, String(fulfilledQuantity));
  };

  openStatus = (part: Part) => {
    const [chosen, values] =
      'item' in part
        ? [part.item.status, ITEM_STATUSES]
        : [part.delivery.status, DELIVERY_STATUSES[part.delivery.method] ?? DELIVERY_STATUSES.delivery];
    // A part that has no status yet shows 'pending' as the selected one. Picking the selected
    // status again is still sent.
    this.statuses.current?.present({
      title: texts.fulfillment_status,
      actions: values.map(status => ({
        title: fulfillmentStatusLabel(status),
        selected: status === (chosen ?? 'pending'),
        onPress: () => this.change('applyStatus', part, { status }),
      })),
    });
  };

  openExpected = (part: Part) => {
    // The two kinds keep their moment under different names; the name picked here becomes the one
    // key of the field sent.
    const [name, current] =
      'item' in part
        ? ['expectedCompletionAt', part.item.expectedCompletionAt]
        : ['expectedDeliveryAt', part.delivery.expectedDeliveryAt];
    // Read before the moment sheet opens, because by the time a moment is chosen and the server
    // has answered, the state may hold another order or none.
    const { row } = this.state;
    this.moment.current?.present({ label: texts.fulfillment_setup_expected, date: toDate(current) }, async date => {
      const isChanged = await this.change('applyExpected', part, { [name]: date.toISOString() });
      // The order built here is given nothing but its id. The kitchen is told only after the
      // server took the new moment, and nothing waits for it.
      if (isChanged && row) void tellKitchen(new Order().deserialize({ id: row.orderId }));
    });
  };

  /**
   * Only the id goes to the server; the name is merged into the row so that it shows even if the
   * answer leaves it out.
   */
  assign = (part: Part, user: User) =>
    this.change('applyAssignation', part, { assignedToId: user.id }, { assignedName: user.getFullName() });

  openAddress = (delivery: FulfillmentDelivery, customerId: number) =>
    this.addresses.current?.presentCustomer(customerId, async (address: Address) => {
      const { id: addressId, latitude, longitude } = address;
      if (!addressId) return;
      // Only addressId is sent; these go into the row, where loadDistance reads the coordinates.
      // If the change fails, neither row nor distance is touched.
      const shown = { address: address.getSanitizedText(), latitude, longitude };
      if (await this.change('applyAddress', { delivery }, { addressId }, shown)) void this.loadDistance();
    });

  handleOnPressShowOrder = () => {
    // Read before dismiss, since dismissed sets the row to null.
    const { row } = this.state;
    this.dismiss();
    if (row) navigate(this.props.navigation, Screens.ORDER_DETAIL, { orderId: row.orderId });
  };

  // What is seen -------------------------------------------------------------------------------------------------------

  protected override look({ row }: Question) {
    return { snapPoints: ['100%' as const], label: orderLabel(row), testID: 'fulfillment-actions' };
  }

  /**
   * An order without a delivery shows no card. Without a customerId there is nobody whose
   * addresses could be listed, so the card gets no handler for them.
   */
  renderDelivery({ delivery, customerId }: FulfillmentRow) {
    const { employees, distanceKm } = this.state;
    return (
      delivery && (
        <DeliveryCard
          delivery={delivery}
          people={employees}
          distanceKm={distanceKm}
          onPressStatus={() => this.openStatus({ delivery })}
          onPressExpected={() => this.openExpected({ delivery })}
          onPressAddress={customerId ? () => this.openAddress(delivery, customerId) : undefined}
          onAssign={user => this.assign({ delivery }, user)}
        />
      )
    );
  }

  /**
   * A line that follow brought in after opening has no draft yet and gets an empty one.
   */
  renderItems({ items }: FulfillmentRow) {
    const { employees, drafts } = this.state;
    return items?.map(item => (
      <ItemCard
        key={item.id}
        item={item}
        people={employees}
        draft={drafts[item.id] ?? ''}
        onPressStatus={() => this.openStatus({ item })}
        onPressExpected={() => this.openExpected({ item })}
        onAssign={user => this.assign({ item }, user)}
        onChangeDraft={text => this.updateDraft(item, text)}
        onApply={() => this.applyItem(item)}
      />
    ));
  }

  /** Whoever brings it wants to see what must be in the bag, and what the customer owes. */
  renderContents({ items }: FulfillmentRow) {
    const { due } = this.state;
    return (
      <Section title={texts.fulfillment_items}>
        {items?.map(({ id, name, quantity }) => (
          <FactRow key={id} label={name ?? ''} value={String(toAmount(quantity))} />
        ))}
        {!!due && <FactRow label={texts.tender_due} value={due} strong testID="fulfillment-delivery-due" />}
      </Section>
    );
  }

  renderShowOrder = () => (
    <IconButton
      icon="receipt-text-outline"
      label={texts.fulfillment_show_order}
      accent
      onPress={this.handleOnPressShowOrder}
      testID="fulfillment-actions-order"
    />
  );

  protected override content({ mode }: Question) {
    const { row } = this.state;
    if (!row) return null;
    return (
      <View style={this.theme.flex_1}>
        <HeaderComponent
          title={[orderLabel(row), row.customerName].filter(Boolean).join(' · ')}
          close
          onPressClose={this.dismiss}
          rightButton={this.renderShowOrder}
          backTestID="fulfillment-actions-close"
        />
        <ScrollView
          style={this.theme.flex_1}
          contentContainerStyle={[this.theme.tablet_center, this.theme.pb24]}
          keyboardShouldPersistTaps="handled"
        >
          {mode === 'delivery' ? (
            <>
              {this.renderDelivery(row)}
              {this.renderContents(row)}
            </>
          ) : (
            <>
              {this.renderItems(row)}
              {this.renderDelivery(row)}
            </>
          )}
        </ScrollView>
      </View>
    );
  }

  /**
   * The status menu, the moment sheet, the address list and the dialog stand beside the sheet and
   * not in its content, so they stay mounted, with their refs set, while content gives null.
   */
  override render() {
    return (
      <>
        {super.render()}
        <ActionSheet ref={this.statuses} testID="fulfillment-status" />
        <MomentSheet ref={this.moment} />
        <AddressListSelectorComponent ref={this.addresses} />
        <DialogComponent ref={this.dialog} />
      </>
    );
  }
}

export default withAppearance(FulfillmentActionSelectorComponent);
