import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogTemplatesApi } from '@/api/catalogTemplates';
import { formatAmount } from '@/foundation/format/money';
import { type Owner, session } from '@/foundation/session';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import type { CostElement } from '@/models/catalog/CostElement';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import { mayEditCatalog } from './catalogAccess';

const texts = textsOf(itemRecords);

/** Costs that many items share, such as packaging: a change of one reaches them all. */
class CostElementManagerView extends RecordList<CostElement> {
  about() {
    return {
      name: 'CostElementManagerView',
      title: texts.item_cost_elements,
      testID: 'cost-element-manager',
      empty: texts.item_cost_elements_none,
      emptyText: texts.item_cost_elements_text,
      icon: 'cash-plus',
      add: texts.item_cost_element_add,
      event: 'COST_ELEMENT_CHANGED',
      key: 'costElement',
    } as const;
  }

  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(CatalogTemplatesApi).retrieveCostElements(userId, businessId);
  }

  protected override words({ name }: CostElement) {
    return name ?? '';
  }

  protected override canAdd() {
    return mayEditCatalog();
  }

  row(costElement: CostElement) {
    return new OptionRowComponent({
      title: costElement.name ?? '',
      subtitle: formatAmount(session().getCurrency(), costElement.cost),
      fixedHeight: true,
      onPress: () => this.open(costElement),
      testID: `cost-element-manager-${costElement.name}`,
    });
  }

  open(costElement: CostElement | null) {
    navigate(this.props.navigation, Screens.COST_ELEMENT_DETAIL, {
      costElementSerialized: costElement?.getSerialized(),
    });
  }
}

export default withAppearance(CostElementManagerView);
