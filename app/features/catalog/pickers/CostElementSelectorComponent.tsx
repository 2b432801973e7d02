/*
 * A picker for shared cost elements that can also lead to the form for a new one. The list comes
 * from the catalog templates API. Creations are heard through COST_ELEMENT_CHANGED and kept aside
 * until the sheet is next presented, when they join what was already chosen.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogTemplatesApi } from '@/api/catalogTemplates';
import { EventAction } from '@/foundation/EventManager';
import { formatAmount } from '@/foundation/format/money';
import { type Owner, session } from '@/foundation/session';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import type { CostElement } from '@/models/catalog/CostElement';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ChoiceRowComponent from '@/ui/lists/ChoiceRowComponent';

const texts = textsOf(itemRecords);

/** The costs that many items share, such as packaging. A new one can be named at once. */
class CostElementSelectorComponent extends PickerSheet<CostElement, Pick<ScreenProps, 'navigation'>> {
  /**
   * Holds what was created since the sheet was last presented; present empties it.
   */
  private created: CostElement[] = [];

  about() {
    return {
      name: 'CostElementSelectorComponent',
      title: texts.item_cost_elements,
      empty: texts.item_cost_elements_none,
      icon: 'cash-plus',
      event: 'COST_ELEMENT_CHANGED',
      testID: 'cost-element-selector',
      several: true,
    } as const;
  }

  override componentDidMount() {
    super.componentDidMount();
    // Updates and deletions pass by here, for only something new should be chosen unasked.
    this.listen('COST_ELEMENT_CHANGED', ({ action, costElement }) => {
      if (action === EventAction.CREATE) this.created.push(costElement);
    });
  }

  /** What was named meanwhile is chosen: that is why somebody went there. */
  override present(chosen: CostElement[] = [], onAnswer?: (records: CostElement[]) => void) {
    // Taking the elements out with splice means each is added on one occasion only, so one that is
    // unticked later does not return. With 3 chosen and 3 and 4 created, the result is 3 and 4,
    // without a double.
    const added = this.created.splice(0).filter(({ id }) => !chosen.some(other => other.id === id));
    super.present([...chosen, ...added], onAnswer);
  }

  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(CatalogTemplatesApi).retrieveCostElements(userId, businessId);
  }

  words({ name }: CostElement) {
    return name ?? '';
  }

  row({ name, cost }: CostElement, choice: { selected: boolean; onPress: () => void }) {
    const title = `${name} · ${formatAmount(session().getCurrency(), cost)}`;
    return new ChoiceRowComponent({ title, ...choice, testID: `cost-element-selector-${name}` });
  }

  /**
   * Opens an empty form and waits for nothing; the new element comes back through the event.
   */
  override add() {
    navigate(this.props.navigation, Screens.COST_ELEMENT_DETAIL, {});
  }
}

export default withAppearance(CostElementSelectorComponent);
