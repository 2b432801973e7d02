/*
 * Asks in a sheet when an order's goods are ready, who sees to them and, where there is a
 * delivery, how that goes. Opening it puts a fresh draft into the state; the employees and the
 * distance are then loaded side by side and fill in once they arrive. What people enter only
 * changes that state, until `confirm` turns draft, address and employees into one
 * `FulfillmentSetup` by way of `planFulfillment`. The caller hears either that answer or, if the
 * sheet closes without one, `onDismiss`.
 */
import React from 'react';
import { ScrollView, Text, View } from 'react-native';
import AddressListSelectorComponent from '@/features/customers/AddressListSelectorComponent';
import { DeviceMonitorManager } from '@/features/orders/DeviceMonitorManager';
import type { FulfillmentQuestion } from '@/features/sale/fulfillmentPort';
import type { Palette } from '@/foundation/palette';
import { fulfillment } from '@/foundation/texts/fulfillment';
import { textsOf } from '@/foundation/texts/Localization';
import { launcher } from '@/foundation/texts/launcher';
import type { User } from '@/models/accounts/User';
import { sumOf } from '@/models/amounts';
import { OrderType } from '@/models/orders/values';
import { earthDistanceKm, formatDistance } from '@/models/places/distance';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ActionBar from '@/ui/controls/ActionBar';
import PressField from '@/ui/controls/PressField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import HeaderComponent from '@/ui/headers/HeaderComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Section from '@/ui/parts/Section';
import { loadFulfillmentUsers } from './fulfillmentUsers';
import MomentField, { momentOf } from './MomentField';
import PersonField from './PersonField';
import {
  type FulfillmentSetup,
  fulfilledNumber,
  hasDelivery,
  type PlanDraft,
  type PlannedLine,
  planFulfillment,
  type Task,
} from './planFulfillment';

const texts = textsOf(fulfillment, launcher);

/** Quotations ask without an order: they know no address and nobody who gets it. */
type FulfillmentSetupParams = Pick<FulfillmentQuestion, 'lines' | 'deliveryEnabled'> &
  Partial<FulfillmentQuestion> & {
    onConfirm: (setup: FulfillmentSetup) => void;
    /** Closed without an answer. */
    onDismiss: () => void;
  };

/**
 * What has been entered so far, next to what is loaded while the sheet is open.
 */
interface State {
  draft: PlanDraft;
  /**
   * Starts as the address of the question, or null where it brings none, and is replaced by what
   * `openAddress` picks.
   */
  address: FulfillmentQuestion['address'];
  /**
   * Empty until `prepareEmployees` has its answer; the sheet can be used and confirmed before
   * that.
   */
  employees: User[];
  /**
   * Null hides the distance: before it is worked out, for orders that are not delivered, and right
   * after another address is picked.
   */
  distanceKm: number | null;
}

/** What is sold at the counter is mostly taken along. */
const isTakenAlong = ({ orderType }: FulfillmentSetupParams) =>
  !!orderType && orderType !== OrderType.TAKE_OUT && orderType !== OrderType.DELIVERY;

/**
 * Everything starts at the present moment with nobody assigned. `all`, each line and `delivery`
 * take the same values but are objects of their own, so one can change without the others.
 * `allImmediate` starts off for take-out, delivery or a missing order type, and on for any other
 * type. Without `params` there are no lines, which suits the state before a question is known.
 */
function beginDraft(params?: FulfillmentSetupParams): PlanDraft {
  const task: Task = { ...momentOf(new Date()), user: null };
  return {
    applyAll: true,
    allImmediate: !!params && isTakenAlong(params),
    all: task,
    lines: (params?.lines ?? []).map(line => ({ ...line, ...task, fulfilledText: '' })),
    delivery: { ...task, notes: '' },
  };
}

const styles = (colors: Palette) => ({
  fields: { gap: 16, paddingHorizontal: 24, paddingVertical: 16 },
  name: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
  notes: { minHeight: 88 },
});

/** Asks how the goods of an order reach their customer, when it is saved. */
class FulfillmentSetupSelectorComponent extends AnswerSheet<object, FulfillmentSetupParams, FulfillmentSetup, State> {
  /**
   * Merely a valid state to draw from before the first question; `opened` replaces all four
   * fields.
   */
  override state: State = { draft: beginDraft(), address: null, employees: [], distanceKm: null };
  /**
   * Reaches the address list that `render` mounts beside the sheet.
   */
  private addresses = React.createRef<InstanceType<typeof AddressListSelectorComponent>>();
  /**
   * Tells `dismissed` whether an answer was given before the sheet closed. It is no part of the
   * state, since nothing drawn depends on it.
   */
  private isConfirmed = false;

  // From start to end --------------------------------------------------------------------------------------------------

  override present(params: FulfillmentSetupParams) {
    // The answer passes through here on its way to the caller. The flag goes up before `onConfirm`
    // runs, so a close that follows from the answer, even one set off within `onConfirm`, is not
    // reported as a dismissal too.
    super.present(params, setup => {
      this.isConfirmed = true;
      params.onConfirm(setup);
    });
  }

  /**
   * Clears what an earlier question left behind, the flag included, as the same sheet can be
   * presented again. Both loads wait until the state is set, because `loadDistance` takes the
   * address from there and would otherwise see the former one.
   */
  protected override opened(params: FulfillmentSetupParams) {
    this.isConfirmed = false;
    const { address = null } = params;
    this.setState({ draft: beginDraft(params), address, employees: [], distanceKm: null }, () => {
      void this.prepareEmployees();
      void this.loadDistance(params);
    });
  }

  protected override dismissed({ onDismiss }: FulfillmentSetupParams) {
    if (!this.isConfirmed) onDismiss();
  }

  private async prepareEmployees() {
    // Taken before the wait and asked after it: a result that is no longer current by then is
    // dropped instead of overwriting the state.
    const isCurrent = this.turn('employees');
    const employees = await loadFulfillmentUsers();
    if (isCurrent()) this.setState({ employees });
  }

  private async loadDistance({ orderType }: FulfillmentSetupParams) {
    const { address } = this.state;
    // Only a delivery with an address has a distance to show, so other orders end here without the
    // location being asked for.
    if (orderType !== OrderType.DELIVERY || !address) return;
    const here = await DeviceMonitorManager.getInstance().getCurrentLocation();
    // Compares the object itself, not its contents. If another address was picked during the wait,
    // that one has started its own load, and this distance would belong to the wrong place.
    if (this.state.address === address)
      this.setState({
        distanceKm: earthDistanceKm(here?.latitude, here?.longitude, address.latitude, address.longitude),
      });
  }

  // What people do -----------------------------------------------------------------------------------------------------

  private change = (change: Partial<PlanDraft>) => this.setState(({ draft }) => ({ draft: { ...draft, ...change } }));
  /**
   * A line is addressed by its place, which works because lines are neither added, removed nor
   * reordered until `opened` starts anew. The update builds on the latest state, and the other
   * lines keep their objects.
   */
  private changeLine = (place: number, change: Partial<PlannedLine>) =>
    this.setState(({ draft }) => ({
      draft: { ...draft, lines: draft.lines.map((line, at) => (at === place ? { ...line, ...change } : line)) },
    }));

  /** Lines that go their own ways begin with what was said of all. */
  toggleAll = () => {
    const { applyAll, allImmediate, all, lines } = this.state.draft;
    // Switching back on leaves the lines as they are; they are just no longer shown, and return
    // with their entries when it is switched off again.
    if (!applyAll) return this.change({ applyAll: true });
    // A person already chosen for a line wins over the one chosen for all. If all was immediate,
    // the full quantity is filled in as done: a line of 3 gets "3", whatever its field held
    // before. Otherwise its own text stays.
    this.change({
      applyAll: false,
      lines: lines.map(line => ({
        ...line,
        user: line.user ?? all.user,
        fulfilledText: allImmediate ? String(line.quantity) : line.fulfilledText,
      })),
    });
  };

  /**
   * Reached only from the field that `renderAddress` shows when there is a customer id, which is
   * why the id can be asserted here.
   */
  openAddress = (params: FulfillmentSetupParams) =>
    this.addresses.current?.presentCustomer(params.customerId!, address => {
      // The old distance goes in the same update as the old address, so the two never appear
      // mixed. The new one is worked out after the state holds the new address, since
      // `loadDistance` reads it there.
      const { id, latitude, longitude } = address;
      this.setState({ address: { id, text: address.getSanitizedText(), latitude, longitude }, distanceKm: null }, () =>
        this.loadDistance(params),
      );
    });

  /**
   * The button and `onEnter` both end here. The plan is made from the state as it stands, so
   * employees that have not arrived yet go in as an empty list.
   */
  confirm = (params: FulfillmentSetupParams) => {
    const { draft, address, employees } = this.state;
    this.answer(planFulfillment(draft, this.about(params, address), employees));
  };

  /**
   * The facts by which `hasDelivery` shows the delivery card and `planFulfillment` makes the plan.
   * Giving both the same ones keeps what is asked in step with what is answered. The address is
   * passed in from the state, as it may differ from the one in the question.
   */
  private about = ({ deliveryEnabled, orderType = null }: FulfillmentSetupParams, address: State['address']) => ({
    deliveryEnabled,
    orderType,
    address,
  });

  // What is seen -------------------------------------------------------------------------------------------------------

  protected override look(params: FulfillmentSetupParams) {
    return {
      snapPoints: ['100%' as const],
      label: texts.fulfillment_setup_title,
      onEnter: () => this.confirm(params),
      testID: 'fulfillment-setup',
    };
  }

  /**
   * Serves the task for all, for a line and for the delivery alike. The fields hand back only
   * their part, date and hour or `user`, and the caller merges it into the task it stands for;
   * hence the partial in `onChange`.
   */
  private renderTask<T extends Task>(
    label: string,
    who: string,
    task: T,
    onChange: (change: Partial<Task>) => void,
    testID: string,
  ) {
    return (
      <>
        <MomentField label={label} value={task} onChange={onChange} testID={testID} />
        <PersonField
          label={who}
          people={this.state.employees}
          id={task.user?.id}
          onChange={user => onChange({ user })}
          testID={`${testID}-person`}
        />
      </>
    );
  }

  /**
   * The subtitle adds up the ordered quantities, so lines of 2 and 3 show 5. The fields below the
   * switch stand for every line at once and go away when it is off, when `content` lists the lines
   * instead.
   */
  renderAllCard() {
    const { applyAll, allImmediate, all, lines } = this.state.draft;
    return (
      <Section>
        <SwitchRowComponent
          title={texts.fulfillment_setup_all}
          subtitle={`${texts.fulfillment_setup_ordered}: ${sumOf(lines, line => line.quantity)}`}
          active={applyAll}
          useChecks
          onChange={this.toggleAll}
          testID="fulfillment-setup-all"
        />
        {applyAll && (
          <SwitchRowComponent
            title={texts.fulfillment_setup_immediate_title}
            subtitle={texts.fulfillment_setup_immediate_text}
            active={allImmediate}
            onChange={active => this.change({ allImmediate: active })}
            testID="fulfillment-setup-immediate"
          />
        )}
        {applyAll && (
          <View style={this.styles.fields}>
            {this.renderTask(
              allImmediate ? texts.fulfillment_setup_completion_date : texts.fulfillment_setup_expected,
              texts.fulfillment_person,
              all,
              change => this.change({ all: { ...this.state.draft.all, ...change } }),
              'fulfillment-setup-all-when',
            )}
          </View>
        )}
      </Section>
    );
  }

  renderItem = (line: PlannedLine, place: number) => {
    const { name, quantity, fulfilledText } = line;
    // Decides whether the moment below is labelled as completion or as expectation. Of 3 ordered,
    // a typed 3 counts as done and a typed 2 does not. Text that gives no number counts as 0, and
    // the check on `quantity` keeps a line of 0 from being done at once.
    const isDone = quantity > 0 && (fulfilledNumber(fulfilledText) ?? 0) >= quantity;
    return (
      <Section key={place} fields>
        <View>
          <Text style={this.styles.name} numberOfLines={1}>
            {name}
          </Text>
          <Text style={this.styles.text}>
            {texts.fulfillment_setup_ordered}: {quantity}
          </Text>
        </View>
        <TextInputComponent
          value={fulfilledText}
          placeholder={texts.fulfillment_setup_fulfilled}
          onChangeText={text => this.changeLine(place, { fulfilledText: text })}
          keyboardType="decimal-pad"
          maxLength={8}
          selectTextOnFocus
          testID={`fulfillment-setup-${place}-done`}
        />
        {this.renderTask(
          isDone ? texts.fulfillment_setup_completion_date : texts.fulfillment_setup_expected,
          texts.fulfillment_person,
          line,
          change => this.changeLine(place, change),
          `fulfillment-setup-${place}-when`,
        )}
      </Section>
    );
  };

  /**
   * Without a customer there is no list to choose from, so the address is plain text, or a notice
   * if it is missing or empty.
   */
  renderAddress(params: FulfillmentSetupParams) {
    const { address, distanceKm } = this.state;
    return (
      <View>
        {params.customerId ? (
          <PressField
            text={address?.text ?? ''}
            placeholder={texts.fulfillment_address}
            onPress={() => this.openAddress(params)}
            testID="fulfillment-setup-address"
          />
        ) : (
          <Text style={this.styles.name}>{address?.text || texts.fulfillment_address_missing}</Text>
        )}
        {distanceKm !== null && <Text style={this.styles.text}>{formatDistance(distanceKm)}</Text>}
      </View>
    );
  }

  renderDeliveryCard(params: FulfillmentSetupParams) {
    const { delivery } = this.state.draft;
    // A pickup shares this card but leaves out the address, and its person hands the goods over
    // instead of driving them.
    const isPickup = params.orderType === OrderType.TAKE_OUT;
    // Merges into the delivery as the state holds it when the change comes, not into the
    // `delivery` that was drawn, so an edit of the notes does not undo one of the moment.
    const change = (news: Partial<PlanDraft['delivery']>) =>
      this.change({ delivery: { ...this.state.draft.delivery, ...news } });
    return (
      <Section title={isPickup ? texts.fulfillment_pickup : texts.launcher_delivery} fields>
        {!isPickup && this.renderAddress(params)}
        {this.renderTask(
          texts.fulfillment_list_expected,
          isPickup ? texts.fulfillment_hands_over : texts.fulfillment_driver,
          delivery,
          change,
          'fulfillment-setup-delivery-when',
        )}
        <TextInputComponent
          value={delivery.notes}
          placeholder={texts.word_notes}
          onChangeText={notes => change({ notes })}
          multiline
          numberOfLines={3}
          maxLength={500}
          autoCapitalize="sentences"
          textStyle={this.styles.notes}
          testID="fulfillment-setup-notes"
        />
      </Section>
    );
  }

  /**
   * The delivery card is judged by the address in the state, so picking one can change what is
   * shown here. The single lines follow only while the switch for all is off.
   */
  protected override content(params: FulfillmentSetupParams) {
    const { draft, address } = this.state;
    return (
      <View style={this.theme.flex_1}>
        <HeaderComponent
          title={texts.fulfillment_setup_title}
          close
          onPressClose={this.dismiss}
          backTestID="fulfillment-setup-close"
        />
        <ScrollView
          style={this.theme.flex_1}
          contentContainerStyle={[this.theme.tablet_center, this.theme.pb24]}
          keyboardShouldPersistTaps="handled"
        >
          {hasDelivery(this.about(params, address)) && this.renderDeliveryCard(params)}
          {this.renderAllCard()}
          {!draft.applyAll && draft.lines.map(this.renderItem)}
        </ScrollView>
        <ActionBar
          main={{
            title: texts.word_continue,
            onPress: () => this.confirm(params),
            testID: 'fulfillment-setup-confirm',
          }}
        />
      </View>
    );
  }

  /**
   * The address list is mounted beside whatever the sheet draws, so its ref does not hang on the
   * sheet's content.
   */
  override render() {
    return (
      <>
        {super.render()}
        <AddressListSelectorComponent ref={this.addresses} />
      </>
    );
  }
}

export default withAppearance(FulfillmentSetupSelectorComponent, styles);
