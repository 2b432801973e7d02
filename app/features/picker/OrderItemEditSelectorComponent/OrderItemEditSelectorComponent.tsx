/*
 * Lets a cashier edit one order line on a draft, which reaches the order only when the line is
 * continued. The fields, the note sheet and the modifier buttons change the draft in the state,
 * and the layouts are drawn from it. Continuing checks the draft, updates OrderManager, tells the
 * caller and closes the sheet; closing it otherwise drops the edits. The dismissal of the sheet
 * ends the turn of the line and opens the next waiting one. Warehouses and a delayed continue
 * arrive late, so they are checked against the line that is open by then.
 */
import React from 'react';
import { CatalogMenuSessionCache } from '@/features/draft/caches/CatalogMenuSessionCache';
import { ItemManager } from '@/features/draft/caches/ItemManager';
import { OrderManager } from '@/features/draft/OrderManager';
import { discountsOfLine } from '@/features/draft/orderDiscounts';
import ItemSimpleComponent from '@/features/picker/cells/ItemSimpleComponent';
import NoteSelectorComponent from '@/features/picker/NoteSelectorComponent';
import { within } from '@/foundation/attempts';
import { isExtraExtended } from '@/foundation/layout';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { order } from '@/foundation/texts/orders/order';
import { toAmount } from '@/models/amounts';
import { type Item, isCounted } from '@/models/catalog/Item';
import type { ItemModifier } from '@/models/catalog/ItemModifier';
import type { ItemModifierGroup } from '@/models/catalog/ItemModifierGroup';
import type { Warehouse } from '@/models/inventory/Warehouse';
import type { OrderDiscount } from '@/models/orders/OrderDiscount';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import type { Service } from '@/models/orders/Service';
import type { Discount } from '@/models/prices/Discount';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { LayoutColumns } from '@/ui/base/AppearanceManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import DialogComponent from '@/ui/dialogs/DialogComponent';
import type { HeaderNavigation } from '@/ui/headers/HeaderHost';
import DeleteSelectorComponent from '@/ui/sheets/DeleteSelectorComponent';
import { Sheet } from '@/ui/sheets/Sheet';
import EditorFields from './EditorFields';
import ExtendedLayout from './ExtendedLayout';
import LargeLayout from './LargeLayout';
import {
  applyDraft,
  hasValidPrice,
  hasValidQuantity,
  type LineDraft,
  openDraft,
  readQuantity,
  referenceOf,
  totalOfDraft,
} from './LineDraft';
import { hasOwnDiscount } from './lineDiscounts';
import { ModifierCatalog } from './ModifierCatalog';
import { addModifier, quantityOfGroup, removeModifier, unfilledGroups } from './modifiers';
import NormalLayout from './NormalLayout';

/** For an editor that opens later, perhaps without a network. It never fails. */
export const fetchModifiers = () => new ModifierCatalog().ensureLoaded();

const texts = textsOf(order);

interface LineEditorProps {
  /** The changed line, as a product or as a service; two nulls after it was deleted. */
  onComplete: (product: OrderProduct | null, service: Service | null) => void;
  /**
   * Null or absent counts as no discounts.
   */
  relatedDiscounts?: OrderDiscount[] | null;
  /** Offered for lines without a discount of their own. */
  onPressDiscount?: (product: OrderProduct) => void;
  onRemoveDiscount?: (discount: Discount) => void;
  /**
   * Not enough by itself: the part of the line must have custom pricing too.
   */
  allowPriceChange?: boolean;
  /**
   * Takes precedence over the default of two columns on an extra extended layout and one
   * elsewhere.
   */
  modifierColumnLayout?: LayoutColumns;
  /** For customers who stand before the screen. */
  large?: boolean;
  testIDPrefix?: string;
  navigation?: HeaderNavigation;
}

/**
 * A type query loads nothing at run time; the module itself comes with the import() in
 * handleOnPressAbout.
 */
type AboutSheet = typeof import('@/features/catalog/ItemSheet').default;

interface State {
  /**
   * Null while no line is edited; renderContent then draws nothing, and a change that comes late
   * finds no draft to touch.
   */
  draft: LineDraft | null;
  warehouses: readonly Warehouse[];
  /** Fetched when somebody first asks about an item. */
  AboutSheet: AboutSheet | null;
}

/** A full group says so once, however often it is pressed. */
const THROTTLE_MS = 650;
/** How long a cashier waits for what an item offers. */
const PATIENCE_MS = 3_000;

/** The sheet in which one line of the order gets its quantity, price, note and modifiers. */
class OrderItemEditSelectorComponent extends ManagedComponent<LineEditorProps, State> {
  override state: State = { draft: null, warehouses: [], AboutSheet: null };
  private sheet = React.createRef<Sheet>();
  private dialog = React.createRef<InstanceType<typeof DialogComponent>>();
  private deleteSheet = React.createRef<DeleteSelectorComponent>();
  private noteSheet = React.createRef<InstanceType<typeof NoteSelectorComponent>>();
  /**
   * One layout is mounted at a time, so at most one of these two refs is set, and finish() uses
   * whichever is there.
   */
  private normal = React.createRef<InstanceType<typeof NormalLayout>>();
  private big = React.createRef<InstanceType<typeof LargeLayout>>();
  private aboutSheet = React.createRef<InstanceType<AboutSheet>>();
  private modifiers = new ModifierCatalog();
  /** The sheet closes because of what was pressed in it, and not because it was pulled away. */
  private closedByAction = false;
  /** Somebody wants to go on with this line as soon as it is known what its item offers. */
  private goesOn = () => false;
  /**
   * A time in milliseconds, compared with Date.now(); zero lets the next message through.
   */
  private silentUntil = 0;
  /** The line that has its turn, and those that were added meanwhile, by their references. */
  private current: string | null = null;
  /**
   * References and not drafts: end() reads the line from the order again when its turn comes, so
   * changes made meanwhile are in it.
   */
  private waiting: string[] = [];

  // For the caller -----------------------------------------------------------------------------------------------------

  /** One of the two is null. While another line is edited, this one waits for its turn. */
  present(product: OrderProduct | null, service: Service | null) {
    // Without a draft there is nothing to edit, and no turn is taken.
    const draft = openDraft(product, service);
    if (!draft) return;
    const reference = referenceOf(draft);
    // With A open, B and C wait and open in that order. Presenting A again does nothing while it
    // is being edited, but once A closes by an action it is queued, because the draft on the
    // screen is already done with.
    if (!this.current) this.open(draft);
    else if (reference !== this.current || this.closedByAction) this.waiting.push(reference);
  }

  /** Whether this item asks for its modifiers as soon as it is added. */
  hasAutoPopupModifiers(item: Item): boolean {
    return this.modifiers.hasAutoPopupModifiers(item);
  }

  async hasAutoPopupModifiersAsync(item: Item): Promise<boolean> {
    await this.ensureModifierGroupsLoaded();
    return this.hasAutoPopupModifiers(item);
  }

  ensureModifierGroupsLoaded(): Promise<void> {
    return this.modifiers.ensureLoaded();
  }

  // Opening and closing ------------------------------------------------------------------------------------------------

  private open(draft: LineDraft) {
    // This token belongs to one presentation. If the sheet is presented anew before an earlier
    // dismissal is reported, that report is no longer current and cannot end the new line.
    const isCurrent = this.turn('opening');
    this.current = referenceOf(draft);
    this.closedByAction = false;
    // Outdates a continue that still waits for the modifiers of the line before; otherwise it
    // would finish this one unasked.
    this.turn('continue');
    this.silentUntil = 0;
    // Draft and warehouses change together, so the new line is not drawn with the warehouses of
    // the last.
    this.setState({ draft, warehouses: [] });
    // It may be presented again while it closes.
    this.sheet.current?.present(() => isCurrent() && this.handleOnDismiss());
    // Neither load is awaited: the line can be edited before modifiers or warehouses have come.
    this.refresh();
    this.loadWarehousesForEditor(draft);
  }

  /** The modifiers may still be under way, or the menu that has their prices. */
  private async refresh() {
    // Without a menu the falsy id goes into Promise.all as a plain value, which counts as settled
    // at once.
    const menuId = OrderManager.getInstance().getCatalogMenuId();
    await Promise.all([this.ensureModifierGroupsLoaded(), menuId && CatalogMenuSessionCache.ensureLoaded(menuId)]);
    // What was loaded is not part of the state, so React would not draw it by itself.
    if (this.state.draft) this.forceUpdate();
  }

  /**
   * Applies the list at hand first and the fetched one after it, so there is a choice early and it
   * still ends up current. If the fetch fails, the error is logged and the list at hand stays.
   */
  private async loadWarehousesForEditor({ item }: LineDraft) {
    // The warehouses of the line before may still be on their way: they are nobody's business here.
    const isCurrent = this.turn('warehouses');
    const application = ApplicationManager.getInstance();
    const owner = application.getOwner();
    const isAsked = application.isApplicationModeProfessional() && application.isOrderItemPreferredWarehouse();
    // The turn is taken before this check, so even a line that needs no warehouse makes the
    // request of the line before stale.
    if (!owner || !isCounted(item) || !isAsked) return;
    const apply = (warehouses: Warehouse[]) => {
      if (!isCurrent()) return;
      const first = ItemManager.getInstance().pickHighestPriorityWarehouse(warehouses);
      // A warehouse that is still in the list is kept, which also protects a choice made between
      // the two lists. With 7 in the draft, a list of 3 and 7 keeps 7, while a list of 3 and 4
      // takes the one picked by priority, or null if none is picked.
      this.setState({ warehouses });
      this.change(({ warehouseId }) => ({
        warehouseId: warehouses.some(({ id }) => id === warehouseId) ? warehouseId : (first?.id ?? null),
      }));
    };
    const held = ItemManager.getInstance().peekWarehouses(owner.userId, owner.businessId);
    if (held?.length) apply(held);
    try {
      apply(await ItemManager.getInstance().getWarehouses(owner.userId, owner.businessId));
    } catch (failure) {
      error('OrderItemEditSelectorComponent/loadWarehousesForEditor', failure);
    }
  }

  /**
   * The flag has to be set before the dismissal: handleOnDismiss reads it, and would otherwise ask
   * about missing modifiers even after a delete.
   */
  private close() {
    this.closedByAction = true;
    this.sheet.current?.dismiss();
  }

  /**
   * Worked out at each access from the item in the state, so groups that arrive late count from
   * then on.
   */
  private get groups() {
    return this.modifiers.getItemModifierGroups(this.state.draft?.item ?? null);
  }

  private hasUnfilledRequiredModifiers() {
    const { draft } = this.state;
    return !!draft && unfilledGroups(this.groups, draft.details).length > 0;
  }

  /**
   * Nothing is saved here. The sheet is still open behind the question, so going on needs no
   * action.
   */
  handleOnPressClose = () => {
    if (this.hasUnfilledRequiredModifiers()) this.askForRequired(() => {});
    else this.close();
  };

  private handleOnDismiss = () => {
    // The sheet is already gone when this runs. Going on therefore opens the same draft again,
    // with the edits made so far. Until the question is answered this.current stays set, so that
    // other lines keep waiting.
    const { draft } = this.state;
    if (draft && !this.closedByAction && this.hasUnfilledRequiredModifiers())
      this.askForRequired(() => this.open(draft));
    else this.end();
  };

  /** Whoever scans two items in a row is asked about both, one after the other. */
  private end() {
    // Without this the next present() would queue its line, with nobody left to open it.
    this.current = null;
    this.setState({ draft: null, warehouses: [] });
    const order = OrderManager.getInstance();
    // A reference for which the order yields no draft is passed over. The first one that opens
    // ends the loop, and the rest wait until that line ends in its turn.
    while (this.waiting.length) {
      const reference = this.waiting.shift()!;
      const next = openDraft(order.getProductByReference(reference), order.getServiceByReference(reference));
      if (next) return this.open(next);
    }
  }

  /** A line without what it requires cannot be prepared: it is finished or it goes. */
  private askForRequired(goOn: () => void) {
    // Panning down is switched off because a dialog closed that way would run neither goOn nor the
    // removal. After a dismissal the line would then keep its turn with no sheet open.
    this.dialog.current?.present({
      title: texts.order_item_edit_modifier_required_dismiss,
      buttonPositiveTitle: texts.order_item_edit_keep_choosing,
      buttonNegativeTitle: texts.word_remove,
      buttonNegativeStyle: this.theme.background_destructive,
      buttonPositiveOnPress: goOn,
      buttonNegativeOnPress: this.handleOnPressDeleteEntity,
      enablePanDownToClose: false,
    });
  }

  // Editing ------------------------------------------------------------------------------------------------------------

  /** Worked out from the latest state, so that quick presses all count. */
  private change(changes: (draft: LineDraft) => Partial<LineDraft>, done?: () => void) {
    // Returning null tells React to leave the state as it is, which covers changes that arrive
    // after the line has ended.
    this.setState(({ draft }) => (draft ? { draft: { ...draft, ...changes(draft) } } : null), done);
  }

  handleOnChange = (changes: Partial<LineDraft>) => this.change(() => changes);

  handleModifierAdd = (modifier: ItemModifier, group: ItemModifierGroup) => {
    // Set inside the updater, which React may run later than this call, so it is read in the
    // callback that follows the update. In a group of at most 3 with 3 chosen, addModifier answers
    // null, the details stay and the message is shown. A modifier at its own limit gives a copy
    // instead, and no message.
    let isFull = false;
    this.change(
      ({ details }) => {
        const added = addModifier(details, group, modifier);
        isFull = !added;
        return { details: added ?? details };
      },
      () => isFull && this.sayFull(group),
    );
  };

  /**
   * Takes away one unit, and the detail goes with its last one. A required group may become
   * unfilled that way; that stops the line in finish(), not here.
   */
  handleModifierRemove = (modifier: ItemModifier) =>
    this.change(({ details }) => ({ details: removeModifier(details, modifier) }));

  private sayFull({ name }: ItemModifierGroup) {
    // After a message at 1000, presses up to 1649 are silent and one at 1650 speaks again. Silent
    // presses do not extend the pause.
    if (Date.now() < this.silentUntil) return;
    this.silentUntil = Date.now() + THROTTLE_MS;
    this.dialog.current?.present({
      title: texts.formatString(texts.order_item_edit_modifier_max_reached, name ?? ''),
    });
  }

  handleOnPressNote = () =>
    this.noteSheet.current?.present(this.state.draft?.note ?? null, note => this.handleOnChange({ note }));

  handleOnPressAbout = async () => {
    try {
      const { default: AboutSheet } = await import('@/features/catalog/ItemSheet');
      // The ref is filled only once the component is rendered, so presenting waits for the
      // callback. The draft is read there because the line may have ended during the load.
      this.setState({ AboutSheet }, () => {
        const { draft } = this.state;
        if (draft) this.aboutSheet.current?.present(draft.item);
      });
    } catch (failure) {
      error('OrderItemEditSelectorComponent/handleOnPressAbout', failure);
      this.dialog.current?.present({ title: connectionErrorTitle(failure) });
    }
  };

  // Ending -------------------------------------------------------------------------------------------------------------

  /** What is still wrong, in words; null when the line can be taken over. */
  private findFault(draft: LineDraft): string | null {
    // The first kind of fault wins, but unfilled groups are named together, parted by an empty
    // line.
    if (!hasValidQuantity(draft)) return texts.order_item_edit_quantity_invalid;
    if (!hasValidPrice(draft)) return texts.order_item_edit_price_invalid;
    const missing = unfilledGroups(this.groups, draft.details).map(({ name, requiredQuantity }) =>
      texts.formatString(texts.order_item_edit_modifier_required, name ?? '', requiredQuantity ?? 1),
    );
    return missing.length ? missing.join('\n\n') : null;
  }

  handleOnPressContinue = () => {
    const { draft } = this.state;
    // A second press while the sheet closes would otherwise write the line and call onComplete
    // again.
    if (!draft || this.closedByAction) return;
    if (this.modifiers.isAwaitedFor(draft.item)) return void this.continueWithModifiers();
    this.finish(draft);
  };

  /** Nobody sells a latte without its size because the sizes came late. A network that is silent holds up no sale. */
  private async continueWithModifiers() {
    // True while an earlier press for the same line is still waiting, so pressing again starts no
    // second wait. Once open() has taken a new 'continue' turn it is false, and the next line can
    // wait for itself.
    if (this.goesOn()) return;
    const isCurrent = this.turn('continue');
    this.goesOn = isCurrent;
    const tag = 'OrderItemEditSelectorComponent/continueWithModifiers';
    // A failure is logged and then passed over: the line goes on with the groups that are known by
    // then.
    await within(tag, PATIENCE_MS, () => this.ensureModifierGroupsLoaded()).catch(failure => error(tag, failure));
    // Another line may have opened meanwhile, and its own goesOn must not be reset from here.
    if (!isCurrent()) return;
    this.goesOn = () => false;
    // Read again, since the line may have been edited during the wait.
    const { draft } = this.state;
    if (draft && !this.closedByAction) this.finish(draft);
  }

  private finish(draft: LineDraft) {
    // While there is a fault nothing is written and the sheet stays open. Confirming the dialog
    // asks a normal or large layout to show what is unfilled.
    const fault = this.findFault(draft);
    if (fault) {
      this.dialog.current?.present({
        title: fault,
        buttonPositiveOnPress: () => (this.big.current ?? this.normal.current)?.showUnfilled(true),
      });
      return;
    }
    // The order is updated first, then the caller is told, and the sheet closes last, so the
    // caller knows of this line before end() can open the next.
    const { product, service } = applyDraft(draft, this.modifiers.cardRate);
    if (product) OrderManager.getInstance().updateProduct(product);
    if (service) OrderManager.getInstance().updateService(service, readQuantity(draft));
    this.props.onComplete(product, service);
    this.close();
  }

  handleOnPressDelete = () => this.deleteSheet.current?.present(null);

  handleOnPressDeleteEntity = () => {
    const { draft } = this.state;
    if (!draft) return;
    const { product, service } = draft;
    if (product) OrderManager.getInstance().deleteProduct(product.orderReference);
    if (service) OrderManager.getInstance().deleteService(service.reference);
    this.props.onComplete(null, null);
    // After a dismissal with missing modifiers the sheet is already closed when the line is
    // removed. No further dismissal follows then, so end() is called directly, or the waiting
    // lines would be stuck.
    if (this.sheet.current?.isOpen) this.close();
    else this.end();
  };

  // What is drawn ------------------------------------------------------------------------------------------------------

  private discountsOf = (draft: LineDraft) => discountsOfLine(this.props.relatedDiscounts, referenceOf(draft));

  /**
   * Uses the same cardRate as finish(), so the total shown and the line written rest on one rate.
   */
  private totalOf = (draft: LineDraft) => totalOfDraft(draft, this.modifiers.cardRate, this.discountsOf(draft));

  private hasPrice({ part }: LineDraft) {
    return this.props.allowPriceChange === true && part.hasCustomPricing();
  }

  getModifierColumnCount(): number {
    return this.props.modifierColumnLayout ?? (isExtraExtended() ? 2 : 1);
  }

  /**
   * A part without an item counts as id 0, and without a positive id onPressAbout is left
   * undefined.
   */
  renderItem = () => {
    const { draft } = this.state;
    if (!draft) return null;
    return (
      <ItemSimpleComponent
        item={draft.item}
        price={this.totalOf(draft)}
        onPressAbout={(draft.part.item?.id ?? 0) > 0 ? this.handleOnPressAbout : undefined}
        onPressDelete={this.handleOnPressDelete}
        testID="line-item"
      />
    );
  };

  renderInputs = () => {
    const { draft, warehouses } = this.state;
    const { relatedDiscounts, onPressDiscount, onRemoveDiscount, testIDPrefix } = this.props;
    if (!draft) return null;
    const { product } = draft;
    // Services get no discount button, nor do products that have a discount of their own. As this
    // is a const, TypeScript knows below that product and onPressDiscount are there.
    const canDiscount = product && onPressDiscount && !hasOwnDiscount(product, relatedDiscounts ?? []);
    return (
      <EditorFields
        draft={draft}
        warehouses={warehouses}
        hasPrice={this.hasPrice(draft)}
        onChange={this.handleOnChange}
        onPressNote={this.handleOnPressNote}
        discounts={this.discountsOf(draft)}
        onRemoveDiscount={onRemoveDiscount}
        onPressDiscount={canDiscount ? () => onPressDiscount(product) : undefined}
        testIDPrefix={testIDPrefix}
      />
    );
  };

  private getContinueTitle(groups: readonly ItemModifierGroup[], { details }: LineDraft) {
    // If a group requires 2 and has 1, the title asks for 1 more; with several unfilled groups it
    // speaks of the first.
    const [next] = unfilledGroups(groups, details);
    if (!next) return texts.word_done;
    const count = toAmount(next.requiredQuantity) - quantityOfGroup(details, next);
    return fillText(texts.order_item_edit_choose, { count, name: next.name ?? '' });
  }

  renderContent = () => {
    const { draft } = this.state;
    if (!draft) return null;
    const { groups } = this;
    // An item without groups gets the normal layout even on a horizontal tablet, and large goes
    // before both.
    const isWide = groups.length > 0 && ApplicationManager.getInstance().isTabletHorizontal();
    const layout = {
      draft,
      total: this.totalOf(draft),
      groups,
      details: draft.details,
      currency: draft.currency,
      columns: this.getModifierColumnCount(),
      onAdd: this.handleModifierAdd,
      onRemove: this.handleModifierRemove,
      renderItem: this.renderItem,
      renderInputs: this.renderInputs,
      continueTitle: this.getContinueTitle(groups, draft),
      onContinue: this.handleOnPressContinue,
      onClose: this.handleOnPressClose,
      navigation: this.props.navigation,
    };
    if (this.props.large)
      return (
        <LargeLayout
          {...layout}
          ref={this.big}
          onChange={this.handleOnChange}
          onPressNote={this.handleOnPressNote}
          onPressDelete={this.handleOnPressDelete}
        />
      );
    return isWide ? <ExtendedLayout {...layout} /> : <NormalLayout ref={this.normal} {...layout} />;
  };

  override render() {
    // The sheet about the item is mounted only after its module has loaded; the others are there
    // from the start, so their refs can be used at once.
    const { AboutSheet } = this.state;
    return (
      <>
        <Sheet
          ref={this.sheet}
          snapPoints={['100%']}
          label={this.state.draft?.item.getName() ?? undefined}
          onBackPress={this.handleOnPressClose}
          testID="line-editor"
        >
          {this.renderContent}
        </Sheet>
        <DialogComponent ref={this.dialog} />
        <DeleteSelectorComponent ref={this.deleteSheet} onPress={this.handleOnPressDeleteEntity} />
        <NoteSelectorComponent ref={this.noteSheet} />
        {AboutSheet && <AboutSheet ref={this.aboutSheet} />}
      </>
    );
  }
}

export default withAppearance(OrderItemEditSelectorComponent);
