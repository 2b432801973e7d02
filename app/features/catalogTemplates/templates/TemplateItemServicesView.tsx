/*
 * Lists the items of one template category, with reordering, adding and a menu entry for editing
 * the category itself. The category comes from the route but is kept on the instance, because it
 * can be edited while this list stays mounted; titles, colours and onward params are taken from
 * that copy. Existing items open their summary and new ones go to the form. Items that now belong
 * to another category are removed from the list.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogTemplatesApi } from '@/api/catalogTemplates';
import type { Id } from '@/api/core/ApiCore';
import { EventAction } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { template } from '@/foundation/texts/template';
import { TemplateItem } from '@/models/catalog/TemplateItem';
import type { TemplateItemCategorySerialized } from '@/models/catalog/TemplateItemCategory';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { Action } from '@/ui/archetypes/ActionSheet';
import { type Place, RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import TemplateItemComponent from '../TemplateItemComponent';

const texts = textsOf(template, itemRecords);
const language = () => ApplicationManager.getInstance().getLanguage();

type Params = { businessCategoryId: Id; templateItemCategorySerialized: TemplateItemCategorySerialized };

/** What one category of a template offers. */
class TemplateItemServicesView extends RecordList<TemplateItem, ScreenProps<Params>> {
  /**
   * Replaced when the category changes, whereas the route keeps the old version. Read this field
   * and not the params.
   */
  private itemCategory = this.props.route.params!.templateItemCategorySerialized.deserialize();

  about() {
    return {
      name: 'TemplateItemServicesView',
      title: this.itemCategory.getName(language()),
      testID: 'template-item-services',
      empty: texts.item_service_empty_title,
      icon: 'briefcase-plus-outline',
      add: texts.item_service_add,
      event: 'TEMPLATE_ITEM_CHANGED',
      key: 'item',
      lineFrom: 88,
    } as const;
  }

  fetch() {
    const { businessCategoryId } = this.props.route.params!;
    const client = ConnectionManager.getInstance(CatalogTemplatesApi);
    return client.retrieveTemplateItems(businessCategoryId, this.itemCategory.id);
  }

  override componentDidMount() {
    super.componentDidMount();
    // The event is sent for categories in general, so others are passed over by id.
    this.listen('TEMPLATE_CATEGORY_CHANGED', ({ itemCategory }) => {
      if (itemCategory.id !== this.itemCategory.id) return;
      this.itemCategory = itemCategory;
      // The category is not part of the state, so the new title and colour show only after a
      // forced render.
      this.forceUpdate();
    });
  }

  /** What was moved to another category goes, too. */
  protected override changed(item: TemplateItem | null, action: EventAction) {
    // In the list of category 7, an item that comes back with category 8 is treated as deleted,
    // whatever was done to it. A null item keeps its action.
    const hasLeft = item && item.templateItemCategoryId !== this.itemCategory.id;
    super.changed(item, hasLeft ? EventAction.DELETE : action);
  }

  /**
   * The places alone are sent; unlike the reordering of categories, this call takes no parent id.
   */
  protected override order(_: Owner, places: Place[]) {
    return ConnectionManager.getInstance(CatalogTemplatesApi).reorderTemplateItems(places);
  }

  protected override words({ nameEn, nameEs }: TemplateItem) {
    return `${nameEn} ${nameEs}`;
  }

  /**
   * What the next screens need to know of the category. Its items are set to null on a copy, which
   * keeps the params small and leaves the category held here as it was.
   */
  private get category() {
    return {
      businessCategoryId: this.props.route.params!.businessCategoryId,
      templateItemCategorySerialized: this.itemCategory.copyWith({ items: null }).getSerialized(),
    };
  }

  /**
   * Editing the category comes first, followed by the entries of the base class.
   */
  protected override menu(): Action[] {
    return [
      {
        title: texts.item_category_edit,
        icon: 'pencil-outline',
        onPress: () => navigate(this.props.navigation, Screens.TEMPLATE_ITEM_SERVICE_CATEGORY_DETAIL, this.category),
      },
      ...super.menu(),
    ];
  }

  /**
   * An item without a duration shows its factor alone: the filter drops the empty part, so no
   * separator is left over.
   */
  row(item: TemplateItem) {
    return new TemplateItemComponent({
      item,
      language: language(),
      color: this.itemCategory.getColor(),
      text: [item.duration && item.getDuration(), item.getFactor()].filter(Boolean).join(' · '),
      onPress: this.press,
      testID: `template-item-services-${item.nameEn}`,
    });
  }

  /**
   * A new item goes after those loaded: with twelve of them its priority is 12. Its factor starts
   * at 1, so the required field is already filled. `fresh` is a function so that the record is
   * built only when there is no item to open.
   */
  open(item: TemplateItem | null) {
    const fresh = () => new TemplateItem().copyWith({ priority: this.pages.items?.length ?? 0, factor: 1 });
    navigate(
      this.props.navigation,
      item ? Screens.TEMPLATE_ITEM_SERVICE_SUMMARY : Screens.TEMPLATE_ITEM_SERVICE_DETAIL,
      { ...this.category, templateItemSerialized: (item ?? fresh()).getSerialized() },
    );
  }
}

export default withAppearance(TemplateItemServicesView);
