/*
 * Lists the business categories that the API returns and leads from each to its template.
 * `RecordList` gets its texts, records and rows from the methods here, and `open` hands the next
 * screen the id it fetches by and the name it shows as its title.
 */
import { BusinessApi } from '@/api/business';
import { ConnectionManager } from '@/api/ConnectionManager';
import { textsOf } from '@/foundation/texts/Localization';
import { template } from '@/foundation/texts/template';
import type { BusinessCategory } from '@/models/business/BusinessCategory';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';

const texts = textsOf(template);

/** The trades, each of which has a template of its own. */
class TemplateBusinessCategoryView extends RecordList<BusinessCategory> {
  about() {
    return {
      name: 'TemplateBusinessCategoryView',
      title: texts.template_list,
      testID: 'template-business-category',
      empty: texts.template_trades_empty,
    } as const;
  }

  fetch() {
    return ConnectionManager.getInstance(BusinessApi).retrieveCategories();
  }

  protected override canAdd() {
    return false;
  }
  protected override words(category: BusinessCategory) {
    return category.getName() ?? '';
  }

  /**
   * A category without a name gets an empty title, and one without an industry has no subtitle.
   */
  row(category: BusinessCategory) {
    return new OptionRowComponent({
      title: category.getName() ?? '',
      subtitle: category.businessIndustry?.getName() ?? undefined,
      fixedHeight: true,
      onPress: () => this.open(category),
      testID: `template-business-category-${category.nameEn}`,
    });
  }

  /**
   * Null stands for a new record in the sibling lists. Trades cannot be added here, so null leads
   * nowhere.
   */
  open(category: BusinessCategory | null) {
    if (category)
      navigate(this.props.navigation, Screens.TEMPLATE_ITEM_SERVICE_CATEGORIES, {
        businessCategoryId: category.id,
        title: category.getName(),
      });
  }
}

export default withAppearance(TemplateBusinessCategoryView);
