/*
 * Edits the name and colour of one category and creates, updates or deletes it through the catalog
 * API. The draft starts from the category in the route params, or from an empty one, and fields()
 * binds its inputs to that draft. save() turns the draft into a request and returns the category
 * as it now stands; announce() tells the rest of the app, and leave() picks the next screen from
 * the action, the route params and whether the lite focus is on.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import { EventAction } from '@/foundation/EventManager';
import { calculatedColorHex, isHexColor } from '@/foundation/format/colors';
import type { Owner } from '@/foundation/session';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { ItemCategory, type ItemCategorySerialized } from '@/models/catalog/ItemCategory';
import { leaveFor, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import { isLiteFocus } from '@/ui/base/LitePalette';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ColorPickerComponent from '@/ui/controls/ColorPickerComponent';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Section from '@/ui/parts/Section';
import { askToDelete } from './askToDelete';
import { mayEditCatalog } from './catalogAccess';
import { announceCategory } from './catalogChanges';

const texts = textsOf(itemRecords);

interface Params {
  /**
   * Left out, the form starts from an empty ItemCategory.
   */
  itemCategorySerialized?: ItemCategorySerialized;
  /** An item waits for its category. */
  isAwaited?: boolean;
}

/** The name and colour of a category, new or saved. */
class ItemServiceCategoryDetailView extends RecordForm<ItemCategory, ScreenProps<Params>> {
  about() {
    return {
      name: 'ItemServiceCategoryDetailView',
      title: this.isNew ? texts.item_category_add : texts.item_category_edit,
      testID: 'item-service-category-detail',
    };
  }

  begin() {
    const category = this.props.route.params?.itemCategorySerialized?.deserialize() ?? new ItemCategory();
    // A colour that fails the hex check is dropped to null before editing starts, so the picker is
    // never bound to it. Saving such a category without picking a colour therefore sends null in
    // place of the old value.
    return isHexColor(category.color) ? category : category.copyWith({ color: null });
  }

  protected override canSave() {
    return mayEditCatalog();
  }

  async save({ userId, businessId }: Owner, draft: ItemCategory) {
    const client = ConnectionManager.getInstance(CatalogApi);
    // The name goes out trimmed, so "  Drinks " is sent as "Drinks"; a null name becomes an empty
    // string.
    const name = draft.name?.trim() ?? '';
    const place = draft.priority as number;
    const saved = this.isNew
      ? await client.createItemsCategories(userId, businessId, name, place, draft.color)
      : await client.updateItemsCategories(userId, businessId, draft.id, name, place, draft.color);
    // After an update just the name, priority and colour are taken from the answer, and the other
    // fields keep the draft's values. A created category is taken whole from the answer, since the
    // draft has nothing to add to it.
    return this.isNew ? saved : draft.copyWith({ name: saved.name, priority: saved.priority, color: saved.color });
  }

  protected override remove({ userId, businessId }: Owner, { id }: ItemCategory) {
    return ConnectionManager.getInstance(CatalogApi).deleteItemsCategories(userId, businessId, id);
  }
  protected override removeQuestion() {
    // The predicate matches whatever carries this category's id as its itemCategoryId, so the
    // question concerns the category's own items.
    return askToDelete(({ itemCategoryId }) => itemCategoryId === this.record.id, texts.item_category_delete_question);
  }

  protected override announce(category: ItemCategory, action: EventAction) {
    announceCategory(category, action);
  }

  /** A new category is waiting for its items. */
  protected override leave(category: ItemCategory, action: EventAction) {
    // The order of the tests matters. An awaited category goes back whatever the action was,
    // because the screen behind still holds the unfinished item. A deleted one must be caught
    // before the last branch, which would open the product list for a category that is gone. In
    // lite focus an update just goes back.
    const { navigation, route } = this.props;
    if (route.params?.isAwaited) navigation.goBack();
    else if (action === EventAction.DELETE) navigate(navigation, Screens.ITEM_SERVICE_CATEGORIES, {});
    else if (isLiteFocus() && action === EventAction.UPDATE) navigation.goBack();
    else
      leaveFor(navigation, isLiteFocus() ? Screens.LITE_PRODUCTS : Screens.ITEM_SERVICES, {
        itemCategorySerialized: category.getSerialized(),
      });
  }

  /**
   * Works from the name in the draft, saved or not. It runs on a press of the link, so renaming
   * the category afterwards leaves the colour as it was until the next press.
   */
  getAutomaticColor() {
    return calculatedColorHex(this.state.draft.name);
  }

  fields() {
    const testID = 'item-service-category-detail-color';
    return (
      <>
        <Section fields>
          <TextInputComponent
            {...this.bind('name')}
            placeholder={texts.item_category_name}
            required
            autoFocus={this.isNew}
            maxLength={100}
          />
        </Section>
        <Section title={texts.item_category_color} fields>
          <ColorPickerComponent
            {...this.bindValue('color')}
            placeholder={texts.item_category_color_code}
            problem={texts.item_category_color_wrong}
          />
          <LinkButtonComponent
            title={texts.item_category_color_automatic}
            onPress={() => this.change({ color: this.getAutomaticColor() })}
            testID={`${testID}-automatic`}
          />
        </Section>
      </>
    );
  }
}

export default withAppearance(ItemServiceCategoryDetailView);
