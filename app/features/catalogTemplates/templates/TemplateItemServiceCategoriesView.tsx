/*
 * Lists the template categories of one trade and lets them be reordered, opened and added. The
 * trade's id comes in with the route and goes into each request and each onward navigation. A
 * pressed category leads to its items, whereas a new one goes to the form first. The list is also
 * fetched again when an item has changed, since its rows show item counts.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogTemplatesApi } from '@/api/catalogTemplates';
import type { Id } from '@/api/core/ApiCore';
import type { Owner } from '@/foundation/session';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { template } from '@/foundation/texts/template';
import { TemplateItemCategory } from '@/models/catalog/TemplateItemCategory';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { type Place, RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';

const texts = textsOf(template, itemRecords);

/** `title` is the name of the trade. */
type Params = { businessCategoryId: Id; title?: string | null };

/** What businesses of one trade can start their catalog from, category by category. */
class TemplateItemServiceCategoriesView extends RecordList<TemplateItemCategory, ScreenProps<Params>> {
  /**
   * Read once, when the instance is created. The screen must be opened with params, or this line
   * throws.
   */
  private businessCategoryId = this.props.route.params!.businessCategoryId;

  about() {
    return {
      name: 'TemplateItemServiceCategoriesView',
      title: this.props.route.params!.title ?? texts.template_list,
      testID: 'template-item-service-categories',
      empty: texts.template_categories_empty,
      emptyText: texts.template_categories_empty_text,
      add: texts.item_category_add,
      event: 'TEMPLATE_CATEGORY_CHANGED',
      key: 'itemCategory',
    } as const;
  }

  fetch() {
    return ConnectionManager.getInstance(CatalogTemplatesApi).retrieveTemplateItemsCategories(this.businessCategoryId);
  }

  /**
   * Items are edited on other screens, and adding, deleting or moving one changes the counts shown
   * here. The whole list is loaded again because the event concerns an item, not a category.
   */
  override componentDidMount() {
    super.componentDidMount();
    this.listen('TEMPLATE_ITEM_CHANGED', () => this.pages.load('refresh'));
  }

  protected override order(_: Owner, places: Place[]) {
    const client = ConnectionManager.getInstance(CatalogTemplatesApi);
    return client.reorderTemplateItemsCategories(this.businessCategoryId, places);
  }

  /**
   * Both names are given, whatever language the row's title is in.
   */
  protected override words({ nameEn, nameEs }: TemplateItemCategory) {
    return `${nameEn} ${nameEs}`;
  }

  /**
   * A count of 1 has a text of its own; others, 0 included, are put into the plural text.
   */
  row(category: TemplateItemCategory) {
    const count = category.getItemsCount();
    return new OptionRowComponent({
      title: category.getName(ApplicationManager.getInstance().getLanguage()),
      subtitle: count === 1 ? texts.item_count_one : texts.formatString(texts.item_count, count),
      fixedHeight: true,
      onPress: () => this.open(category),
      testID: `template-item-service-categories-${category.nameEn}`,
    });
  }

  /**
   * Null asks for a new category. Its priority is the number of categories loaded, so with four of
   * them it gets 4 and comes after priorities 0 to 3. A list that has not loaded yet counts as 0.
   */
  open(category: TemplateItemCategory | null) {
    const { navigation } = this.props;
    const { businessCategoryId } = this;
    if (category)
      navigate(navigation, Screens.TEMPLATE_ITEM_SERVICES, {
        businessCategoryId,
        templateItemCategorySerialized: category.getSerialized(),
      });
    else
      navigate(navigation, Screens.TEMPLATE_ITEM_SERVICE_CATEGORY_DETAIL, {
        businessCategoryId,
        templateItemCategorySerialized: new TemplateItemCategory()
          .copyWith({ priority: this.pages.items?.length ?? 0 })
          .getSerialized(),
      });
  }
}

export default withAppearance(TemplateItemServiceCategoriesView);
