/*
 * Edits one catalog item in a form split into parts, of which one is on screen at a time. The
 * class keeps the draft and hands the parts a bundle of helpers, so their changes all come back
 * through change(). Each update of the draft may schedule a cost preview, whose answer is written
 * into the draft too. Scanned codes go to the field in focus. On saving, problem() checks the
 * draft and moves to the part at fault, save() tidies and stores the item, and leave() or
 * another() decides what comes next.
 */
import type { ReactNode } from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import { getItemTypeAttributes } from '@/foundation/captions/catalogAttributes';
import { EventAction } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { type Owner, session } from '@/foundation/session';
import { input } from '@/foundation/texts/input';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { raffleRecords } from '@/foundation/texts/raffles/raffleRecords';
import { Item, type ItemSerialized, ItemType } from '@/models/catalog/Item';
import { ItemCategory, type ItemCategorySerialized } from '@/models/catalog/ItemCategory';
import { leaveFor, navigate, replace } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import FormParts from '@/ui/controls/FormParts';
import { askToDelete } from '../askToDelete';
import { mayEditCatalog } from '../catalogAccess';
import { announceItem } from '../catalogChanges';
import { newItemBeside } from '../itemTypes';
import { storeItem } from '../storeItem';
import { Availability } from './Availability';
import { Cost } from './Cost';
import { costChanged, costPreviewOf, followElement, hasCost, refreshElements } from './costs';
import { General } from './General';
import { Inventory } from './Inventory';
import { Allergens, Groups, Professionals, Stations, Taxes } from './Links';
import { Payments } from './Payments';
import { type PartId, partsOf } from './parts';
import { Raffle, raffleProblem } from './Raffle';

const texts = textsOf(itemRecords, raffleRecords, input);

/**
 * The text fields that can receive a scanned code while they have the focus.
 */
type CodeField = 'name' | 'reference' | 'description' | 'sku' | 'barcode';
type Flag =
  | 'allowedCustomization'
  | 'allowedTaxes'
  | 'customPricing'
  | 'ignoreRecipeCost'
  | 'isWash'
  | 'requiresPreparation'
  | 'snapEligible'
  | 'supportUnreferencedRefund';
type Channel = 'allowedOnline' | 'allowedKiosk' | 'allowedPos';

/** What the parts of the form are filled in with. */
export type ItemForm = ItemServiceDetailView['form'];

/** A burst of changes asks for one computation. */
const COST_DELAY_MS = 400;
/** A scanner's Enter takes the focus away before its code arrives. */
const BLUR_DELAY_MS = 300;

interface Params {
  itemCategorySerialized?: ItemCategorySerialized;
  itemSerialized: ItemSerialized;
  /** What was done before goes on once the item is saved. */
  isAside?: boolean;
}

/** One item of the catalog, new or saved, part by part. */
class ItemServiceDetailView extends RecordForm<Item, ScreenProps<Params>, { part: PartId }> {
  /**
   * A plain field rather than state, since nothing drawn depends on it and a focus change needs no
   * render.
   */
  private focused: CodeField | null = null;

  about() {
    const { text } = getItemTypeAttributes(this.record.type);
    return { name: 'ItemServiceDetailView', title: text, testID: 'item-service-detail' };
  }

  begin() {
    return this.props.route.params?.itemSerialized.deserialize() ?? new Item();
  }
  protected override extra() {
    return { part: 'general' as PartId };
  }

  private get category() {
    const { itemCategoryId } = this.record;
    return (
      this.props.route.params?.itemCategorySerialized?.deserialize() ??
      new ItemCategory().copyWith({ id: itemCategoryId })
    );
  }

  protected override canSave() {
    return mayEditCatalog();
  }
  protected override askBeforeLeaving() {
    return this.isNew;
  }

  override componentDidMount() {
    super.componentDidMount();
    this.listenInFront('SCANNER_RECEIVE_CHANGED', ({ code }) => this.applyScannerCode(code));
    this.listen('COST_ELEMENT_CHANGED', ({ action, costElement }) => {
      // A falsy result means that the event does not affect this item's list, and the draft is
      // left alone.
      const elements = followElement(this.state.draft.itemCostElements ?? [], action, costElement);
      if (elements) this.change({ itemCostElements: elements });
    });
    // Not awaited: the form can be used at once, and the method catches its own failures.
    this.syncSelectedCostElements();
  }

  override componentDidUpdate(_: object, { draft: before }: { draft: Item }) {
    const { draft } = this.state;
    // Writing costCalculation into the draft leads back here. costChanged must therefore not count
    // that field, or each preview would ask for the next one.
    if (mayEditCatalog() && hasCost(draft) && costChanged(before, draft)) this.scheduleCostPreview();
  }

  // Codes ----------------------------------------------------------------------------------------------------------------

  /** Into the field in which somebody stands, else where codes of this kind of item belong. */
  applyScannerCode(code: string) {
    // With no field in focus, a service takes the code as its barcode and any other type as its
    // SKU. The code replaces what the field held.
    const usual = this.state.draft.type === ItemType.SERVICE ? 'barcode' : 'sku';
    this.change({ [this.focused ?? usual]: code });
  }

  private follow(name: CodeField) {
    return {
      onFocus: () => {
        // Taking a new turn makes a pending blur stale. Otherwise, moving from SKU to barcode
        // within 300 ms would let the SKU's timer clear the focus just set on the barcode.
        this.turn('blur');
        this.focused = name;
      },
      onBlur: () => {
        // The field stays the target for 300 ms more. If a scanner's Enter takes the focus away
        // and the code arrives 100 ms later, it still lands in that field.
        const isNewest = this.turn('blur');
        this.later(BLUR_DELAY_MS, () => {
          if (isNewest()) this.focused = null;
        });
      },
    };
  }

  // Cost -----------------------------------------------------------------------------------------------------------------

  scheduleCostPreview() {
    // Each call outdates the one before. With changes at 0 and 200 ms, the timer at 400 ms finds
    // itself stale and does nothing, and the one at 600 ms sends the single request.
    const isNewest = this.turn('cost');
    this.later(COST_DELAY_MS, () => isNewest() && this.refreshItemCost(isNewest));
  }

  /**
   * Takes the turn of its caller along, since a newer change may come while the request is under
   * way.
   */
  private async refreshItemCost(isNewest: () => boolean) {
    const owner = session().getOwner();
    // Without an owner there is nobody to ask for, and the last calculation stays in the draft.
    if (!owner) return;
    const { userId, businessId } = owner;
    try {
      // Built when the timer fires, not when it was set, so the request carries the latest draft.
      const request = costPreviewOf(this.state.draft);
      const costCalculation = await ConnectionManager.getInstance(CatalogApi).previewItemCost(
        userId,
        businessId,
        request,
      );
      // An answer to an outdated draft is dropped; the newer turn brings its own.
      if (isNewest()) this.change({ costCalculation });
    } catch (failure) {
      // The failure of an outdated request is neither logged nor shown, as its result would have
      // been dropped anyway.
      if (!isNewest()) return;
      error('ItemServiceDetailView/refreshItemCost', failure);
      this.presentFailure(failure);
    }
  }

  /** What the item shares with others may have been renamed or deleted since it was saved. */
  private async syncSelectedCostElements() {
    const owner = session().getOwner();
    const { itemCostElements } = this.state.draft;
    // Skips the request where it could change nothing: no owner, a record without costs, or no
    // linked elements.
    if (!owner || !hasCost(this.record) || !itemCostElements?.length) return;
    try {
      const elements = await refreshElements(owner, itemCostElements);
      // Somebody may have chosen others meanwhile.
      const isSame = this.state.draft.itemCostElements === itemCostElements;
      // Elements replaced during the request leave a different array in the draft, and the
      // refreshed list is then discarded in favour of the user's choice.
      if (elements && isSame) this.change({ itemCostElements: elements });
    } catch (failure) {
      // Logged but not shown: the item can still be edited with the elements it was saved with.
      error('ItemServiceDetailView/syncSelectedCostElements', failure);
    }
  }

  // Saving ---------------------------------------------------------------------------------------------------------------

  showEditorSection = (part: PartId) => {
    // Only the selected part is rendered, so switching would take a mistyped field off the screen
    // before it is corrected. The form stays where it is until then.
    if (!this.hasMistyped()) this.setState({ part });
  };

  /** Fields that are not on the screen cannot mark themselves: the form goes to them. */
  protected override problem(draft: Item) {
    const isService = draft.type === ItemType.SERVICE;
    // A name of nothing but spaces counts as missing. Duration and amount are compared with null,
    // so a 0 counts as filled in.
    const isGeneralMissing =
      !draft.name?.trim() ||
      (isService && draft.duration === null) ||
      (draft.type === ItemType.GIFT_CARD && draft.amount === null);
    // The first row that applies wins, so the order is the order of reporting. A coupon item with
    // neither name nor coupon gets the general message first, and the one about the coupon after
    // the name is filled in.
    const wrong: [isWrong: boolean, part: PartId, text: string][] = [
      [isGeneralMissing, 'general', texts.input_generic_error],
      [draft.type === ItemType.COUPON && !draft.couponId, 'general', texts.item_service_coupon_required],
      [draft.type === ItemType.RAFFLE && raffleProblem(draft), 'raffle', texts.raffle_sale_wrong],
    ];
    // If nothing is wrong, the empty array leaves both values undefined and the method returns
    // null, which lets the save go on.
    const [, part, text] = wrong.find(([isWrong]) => isWrong) ?? [];
    if (!part || !text) return null;
    // If a mistyped field holds the current part in place, the text is still returned.
    this.showEditorSection(part);
    return text;
  }

  save(owner: Owner, draft: Item) {
    const { name, itemBundles, allowedStock, stockRecipe, type, amount, customPricing } = draft;
    // Recipe lines count only with both switches on. The recipe switch leaves them in the draft,
    // so with allowedStock true, stockRecipe false and two lines, the item is stored with an empty
    // list.
    const isUnused = !!itemBundles?.length && !(allowedStock && stockRecipe);
    // Nobody sells a card for nothing.
    const price = draft.price ?? (type === ItemType.GIFT_CARD && !customPricing ? amount : null);
    // A gift card with amount 50, no price and no custom pricing is stored with price 50. A price
    // of 0 is kept, because ?? replaces only null or undefined.
    const item = draft.copyWith({ name: name?.trim(), price, itemBundles: isUnused ? [] : itemBundles });
    return storeItem(owner, item, this.record);
  }

  protected override remove({ userId, businessId }: Owner, { id }: Item) {
    return ConnectionManager.getInstance(CatalogApi).deleteItems(userId, businessId, id);
  }
  protected override removeQuestion() {
    return askToDelete(({ id }) => id === this.record.id);
  }

  protected override announce(item: Item, action: EventAction) {
    announceItem(item, action);
  }

  protected override leave(item: Item, action: EventAction) {
    const { navigation } = this.props;
    const itemCategorySerialized = this.category.getSerialized();
    // isAside is tested first, so the interrupted task gets its screen back whatever was done. A
    // deleted item leads to the list, as a summary would have nothing to show. Otherwise the
    // summary opens, and it is told the action for services only; other types pass null.
    if (this.props.route.params?.isAside) navigation.goBack();
    else if (action === EventAction.DELETE) navigate(navigation, Screens.ITEM_SERVICES, { itemCategorySerialized });
    else
      leaveFor(navigation, Screens.ITEM_SERVICE_SUMMARY, {
        itemCategorySerialized,
        itemSerialized: item.getSerialized(),
        action: item.type === ItemType.SERVICE ? action : null,
      });
  }

  protected override another(saved: Item) {
    const { type, itemCategoryId, duration } = saved;
    // The next item keeps type, category and duration and is placed after the saved one: priority
    // 4 gives 5, and a missing priority gives 1.
    const next = newItemBeside([saved], { type, itemCategoryId, duration, priority: (saved.priority ?? 0) + 1 });
    replace(this.props.navigation, Screens.ITEM_SERVICE_DETAIL, {
      itemCategorySerialized: this.category.getSerialized(),
      itemSerialized: next.getSerialized(),
    });
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  get form() {
    // Built anew at each read, so the parts get the current draft. ItemForm is derived from this
    // getter, so a helper added or changed here changes the type that all the parts are checked
    // against.
    const { draft } = this.state;
    return {
      draft,
      isNew: this.isNew,
      navigation: this.props.navigation,
      change: (changes: Partial<Item>) => this.change(changes),
      code: (name: CodeField) => ({ ...this.bind(name), ...this.follow(name) }),
      value: <Name extends keyof Item & string>(name: Name) => this.bindValue(name),
      flag: (name: Flag) => this.bindSwitch(name),
      /** Open unless somebody closed it. */
      channel: (name: Channel) => ({ ...this.bindSwitch(name), active: draft[name] !== false }),
      say: (text: string) => this.toastComponent.current?.present(text, 'positive'),
      refuse: (title: string) => this.dialogComponent.current?.present({ title }),
    };
  }

  /**
   * The parts on offer follow the type of the record, not that of the draft.
   */
  protected override around(fields: ReactNode, buttons: ReactNode) {
    return (
      <FormParts
        parts={partsOf(this.record.type)}
        selected={this.state.part}
        onSelect={this.showEditorSection}
        testID="item-editor-section"
      >
        {fields}
        {buttons}
      </FormParts>
    );
  }

  fields() {
    const { form } = this;
    // Functions rather than elements, so that only the chosen part is built. The Record type makes
    // the compiler ask for an entry for each PartId, so a new part cannot be forgotten here.
    const parts: Record<PartId, () => ReactNode> = {
      general: () => <General form={form} />,
      availability: () => <Availability form={form} />,
      taxes: () => <Taxes form={form} />,
      catalog: () => (
        <>
          <Groups form={form} />
          <Stations form={form} />
          <Allergens form={form} />
        </>
      ),
      payments: () => <Payments form={form} />,
      inventory: () => <Inventory form={form} />,
      cost: () => <Cost form={form} />,
      team: () => <Professionals form={form} />,
      raffle: () => <Raffle form={form} />,
    };
    return parts[this.state.part]();
  }
}

export default withAppearance(ItemServiceDetailView);
