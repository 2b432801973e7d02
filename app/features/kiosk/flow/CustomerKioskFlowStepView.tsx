/*
 * Leads a customer through configured questions and writes her answers into the shared order. A
 * single answer is stored at once and opens the next step, whereas several answers are gathered in
 * the state and stored together by the bottom button, which leads to the cart. The order is the
 * lasting truth: the state is read from it at the start and again whenever the screen gets focus.
 * Before an answer becomes an order line, its item is fetched into the catalog if it is missing.
 */
import { ScrollView, View } from 'react-native';
import { cancelCustomerOrder } from '@/features/checkout/kiosk/cancelCustomerOrder';
import { ItemManager } from '@/features/draft/caches/ItemManager';
import { OrderManager } from '@/features/draft/OrderManager';
import { EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { kioskOrder } from '@/foundation/texts/kioskOrder';
import { kioskVisit } from '@/foundation/texts/kioskVisit';
import { textsOf } from '@/foundation/texts/Localization';
import { OrderProduct } from '@/models/orders/OrderProduct';
import { navigate, push } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { withAppearance } from '@/ui/base/BaseComponent';
import { KioskStep } from '../KioskStep';
import { endKioskVisit } from '../visit';
import {
  BUTTON,
  CONTENT_CARD,
  FlowAction,
  type FlowConfig,
  type FlowOption,
  findChosen,
  findContentCardOption,
  getCardItemIds,
  getFlowCurrency,
  getNextStepIndex,
  toItemId,
} from './flowConfig';
import KioskFlowContentCardComponent from './KioskFlowContentCardComponent';
import KioskFlowOptionButtonComponent from './KioskFlowOptionButtonComponent';

const texts = textsOf(kioskOrder, kioskVisit);

interface Params {
  flowConfig: FlowConfig;
  stepIndex: number;
  /** Chosen in the step before. */
  selectedItemId?: number;
}

/**
 * The two lists hold no id in common: choosing an item removes it from the second, taking it back
 * removes it from the first. They describe a change to the order that is not stored yet.
 */
interface State {
  /** In the order in which they were chosen. */
  stepSelectedItemIds: number[];
  /** Taken back here, and still in the order. */
  stepRemoveItemIds: number[];
}

const manager = () => OrderManager.getInstance();
const items = () => ItemManager.getInstance();
/**
 * Read afresh at each call, and empty when there is no order.
 */
const linesOf = () => manager().getOrder()?.products ?? [];

const styles = () => ({
  grid: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 16 },
  grid_cell: { flexBasis: 236, flexGrow: 1, maxWidth: 360 },
  list: { gap: 20 },
  list_cell: { width: '100%', maxWidth: 560, alignSelf: 'center' },
  carousel: { gap: 20, paddingRight: 12 },
  carousel_cell: { width: 300 },
});

/** One question on the way through an order. Its answers are items of the catalog, or lead on. */
class CustomerKioskFlowStepView extends KioskStep<Params, State> {
  override state: State = { stepSelectedItemIds: findChosen(this.step, linesOf()), stepRemoveItemIds: [] };

  /**
   * Undefined when the configuration has no steps or the index lies outside them. Readers have to
   * allow for it, and render then draws an empty step.
   */
  private get step() {
    const { flowConfig, stepIndex } = this.params;
    return flowConfig.steps?.[stepIndex];
  }

  override componentDidMount() {
    const { navigation } = this.props;
    // The next question is pushed on top, so this view can stay mounted below and come back with
    // an outdated choice. Focus then reads the order again.
    this.releases.add(navigation.addListener('focus', this.syncSelectedIdsFromOrder));
    this.listen(EventType.KIOSK_SESSION_EXPIRED, this.handleOnSessionExpired);
    void this.ensureItems(getCardItemIds(this.step));
  }

  /** What was saved before she came back to change it is called off with her visit. */
  handleOnSessionExpired = () => {
    const order = manager().getOrder();
    // Steps below the visible one listen too. The focus check leaves the cancelling to the one in
    // front.
    if (order && this.props.navigation.isFocused()) void cancelCustomerOrder(order);
  };

  handleOnPressCancelEdit = () =>
    this.dialogComponent.current?.present({
      title: texts.kiosk_leave_question,
      buttonPositiveTitle: texts.kiosk_leave,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.kiosk_stay,
      buttonPositiveOnPress: () => {
        // Looked up when she confirms, not when the dialog opens. The cancelling is not awaited,
        // and the visit ends whether there was an order or not.
        const order = manager().getOrder();
        if (order) void cancelCustomerOrder(order);
        endKioskVisit('CustomerKioskFlowStepView.handleOnCloseAnyway (cancel existing order)');
      },
    });

  /** Somebody may have changed the cart since. */
  syncSelectedIdsFromOrder = () =>
    this.setState({ stepSelectedItemIds: findChosen(this.step, linesOf()), stepRemoveItemIds: [] });

  /** The catalog of the kiosk may lack what its steps name. */
  private async ensureItems(ids: readonly number[]) {
    // Asks for nothing when all items are known, which also holds for an empty list.
    if (ids.every(id => items().retrieveItem(id))) return;
    try {
      await items().ensureItems(ids);
    } catch (failure) {
      // A failed request is logged and not passed on, so callers continue with the items there
      // are. They have to cope with those still missing, which lineOf reports one by one.
      error('CustomerKioskFlowStepView/ensureItems', failure);
    }
    // The catalog lies outside the state, so the cards would not show the new items without this.
    this.forceUpdate();
  }

  private lineOf(id: number) {
    const item = items().retrieveItem(id);
    if (!item) opsLog(LogAction.ORDER, 'kiosk_flow_item_not_found', { itemId: id });
    // A missing item is handed back as it is, without a line. Callers turn it into an empty list
    // or stop.
    return item && new OrderProduct().loadFromItem(item);
  }

  // Answers --------------------------------------------------------------------------------------------------------------

  handleItemPress = (stored: unknown) => {
    // The id comes from the configuration in whatever form it was stored. One that cannot be read
    // is ignored.
    const id = toItemId(stored);
    if (id === null) return;
    if (!this.step?.multipleSelection) return void this.addItemAndContinue(id);
    // Built on the latest state, so two quick presses both count. Starting from [3], a press on 4
    // gives [3, 4], one on 3 gives [4] with 3 marked as removed, and another on 3 gives [4, 3]
    // with the mark gone.
    this.setState(({ stepSelectedItemIds: chosen, stepRemoveItemIds: removed }) =>
      chosen.includes(id)
        ? { stepSelectedItemIds: chosen.filter(one => one !== id), stepRemoveItemIds: [...removed, id] }
        : { stepSelectedItemIds: [...chosen, id], stepRemoveItemIds: removed.filter(one => one !== id) },
    );
  };

  /** The answer takes the place of an earlier one to the same question. */
  addItemAndContinue = (id: number) =>
    this.act('CustomerKioskFlowStepView/addItemAndContinue', async () => {
      await this.ensureItems([id]);
      // Read after the wait, so changes made to the order in the meantime are not overwritten.
      const lines = linesOf();
      // An item already in the order keeps its line untouched, and the flow just moves on. A new
      // line would lose what was set on the old one.
      const isChosen = lines.some(line => toItemId(line.itemId) === id);
      const line = isChosen ? null : this.lineOf(id);
      // Without the item there is nothing to order, so she stays at the question.
      if (!isChosen && !line) return;
      const own = getCardItemIds(this.step);
      // Drops the lines of items offered by this step and keeps the rest in their order. With 5
      // and 8 in the cart, an answer of 6 to a question about 5 and 6 leaves 8 and then 6.
      const others = lines.filter(({ itemId }) => !own.includes(toItemId(itemId) ?? 0));
      if (line) manager().setProductsUnassigned([...others, line]);
      this.continueAfterItem(id);
    });

  private continueAfterItem(id: number) {
    // An answer may name the step it leads to. Without a name getNextStepIndex decides from the
    // present index.
    const option = this.step && findContentCardOption(this.step, id);
    this.goOn(option?.nextStepId, id);
  }

  private goOn(nextStepId: string | null | undefined, selectedItemId?: number) {
    const { workstation, flowConfig, stepIndex } = this.params;
    const next = getNextStepIndex(flowConfig, stepIndex, nextStepId);
    // No further step means the questions are over. Index 0 is a valid step, hence the comparison
    // with null.
    if (next === null) return this.goToCart();
    void push(this.props.navigation, Screens.CUSTOMER_KIOSK_FLOW_STEP, {
      workstation,
      flowConfig,
      stepIndex: next,
      selectedItemId,
    });
  }

  private goToCart = () =>
    void navigate(this.props.navigation, Screens.CUSTOMER_KIOSK_CART, { workstation: this.params.workstation });

  handleFlowButtonPress = () =>
    this.act('CustomerKioskFlowStepView/handleFlowButtonPress', async () => {
      // Taken before the wait, so what is stored is the choice at the time of the press.
      const { stepSelectedItemIds, stepRemoveItemIds } = this.state;
      await this.ensureItems(stepSelectedItemIds);
      // Kept lines are passed on as they are, and only items not yet in the order get new ones.
      // With 3 and 9 in the order, 3 taken back and 4 chosen, 9 is kept and 4 added, giving 9 and
      // 4. Items of other questions survive, since only ids taken back here are removed.
      const kept = linesOf().filter(({ itemId }) => !stepRemoveItemIds.includes(toItemId(itemId) ?? 0));
      const known = kept.map(({ itemId }) => toItemId(itemId));
      // An item that still cannot be found is left out, and the others are stored all the same.
      const added = stepSelectedItemIds.filter(id => !known.includes(id)).flatMap(id => this.lineOf(id) ?? []);
      manager().setProductsUnassigned([...kept, ...added]);
      this.goToCart();
    });

  /**
   * Any action other than the two named here moves on to a step, the named one or the next.
   */
  handleCategoryPress = ({ actionType, itemIds = [], nextStepId }: FlowOption) => {
    if (actionType === FlowAction.CART) return this.goToCart();
    if (actionType === FlowAction.ITEMS)
      return void this.navigateToOrderSale(itemIds.flatMap(id => toItemId(id) ?? []));
    this.goOn(nextStepId);
  };

  /** A whole order with one press. */
  private navigateToOrderSale = (ids: number[]) =>
    this.act('CustomerKioskFlowStepView/navigateToOrderSale', async () => {
      await this.ensureItems(ids);
      const lines = ids.flatMap(id => this.lineOf(id) ?? []);
      // Replaces the whole order, unlike the answers above, which keep other lines. If none of the
      // items is found the order stays as it was, and the cart opens in either case.
      if (lines.length) manager().setProductsUnassigned(lines);
      this.goToCart();
    });

  // What is seen ---------------------------------------------------------------------------------------------------------

  private get canSkipSelection() {
    // A single question has no bottom button, so the way past it is in the header. It is offered
    // only when something is in the order already, because it leads to the cart. Questions with
    // several answers use the bottom button instead.
    return !this.step?.multipleSelection && linesOf().length > 0;
  }

  renderOption = (option: FlowOption, cell: object) => {
    const { type, itemId, actionType, nextStepId, title } = option;
    if (type === BUTTON)
      return (
        <View key={`btn-${actionType}-${nextStepId ?? title}`} style={cell}>
          <KioskFlowOptionButtonComponent
            option={option}
            currency={getFlowCurrency(this.params.flowConfig)}
            onPress={this.handleCategoryPress}
            testID="customer-kiosk-flow-step-option"
          />
        </View>
      );
    // Options of an unknown type are not drawn, and the rest of the step still works.
    if (type !== CONTENT_CARD) return null;
    // The id may be null, in which case the stored value serves as key and the card is never
    // marked as selected.
    const id = toItemId(itemId);
    return (
      <View key={`card-${id ?? itemId}`} style={cell}>
        <KioskFlowContentCardComponent
          option={option}
          item={items().retrieveItem(id)}
          selected={id !== null && this.state.stepSelectedItemIds.includes(id)}
          several={this.step?.multipleSelection === true}
          onPress={this.handleItemPress}
          testID="customer-kiosk-flow-step-card"
        />
      </View>
    );
  };

  private renderOptions() {
    const { layout, options = [] } = this.step ?? {};
    if (layout === 'carousel')
      return (
        <ScrollView horizontal contentContainerStyle={this.styles.carousel} showsHorizontalScrollIndicator={false}>
          {options.map(option => this.renderOption(option, this.styles.carousel_cell))}
        </ScrollView>
      );
    // A list becomes a grid when the screen is wide, and so does a layout that is missing or
    // unknown.
    const [box, cell] =
      layout === 'list' && !this.wide
        ? [this.styles.list, this.styles.list_cell]
        : [this.styles.grid, this.styles.grid_cell];
    return <View style={box}>{options.map(option => this.renderOption(option, cell))}</View>;
  }

  override render() {
    const { title = '', subtitle, multipleSelection } = this.step ?? {};
    // Decides the words on the bottom button: with nothing chosen it says that she declines,
    // though the press runs the same handler and also stores what she took back.
    const isChosen = this.state.stepSelectedItemIds.length > 0;
    return this.frameStep(
      {
        title,
        text: subtitle,
        testID: 'customer-kiosk-flow-step',
        wide: true,
        skipID: 'customer-kiosk-flow-step-flow-button-press',
        onCancel: manager().getOrder()?.id ? this.handleOnPressCancelEdit : undefined,
        onSkip: this.canSkipSelection ? this.handleFlowButtonPress : undefined,
        onContinue: multipleSelection ? this.handleFlowButtonPress : undefined,
        continueTitle: isChosen ? texts.word_continue : texts.kiosk_flow_skip_selection,
        continueID: 'customer-kiosk-flow-step-flow-button-press-2',
      },
      this.renderOptions(),
    );
  }
}

export default withAppearance(CustomerKioskFlowStepView, styles);
