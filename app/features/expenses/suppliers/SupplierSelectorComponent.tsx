/*
 * Lets the user pick one supplier from a searchable, paged list, or leave for the supplier form
 * and come back with the one just created. Opening puts a suggested name into the search and loads
 * pages through fetch. Choosing to add raises awaitsNew before navigating, and the listener set at
 * mount settles the picker with the supplier that the next creation event carries.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { ExpensesApi } from '@/api/expenses';
import { EventAction, EventType } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { expense } from '@/foundation/texts/expense';
import { textsOf } from '@/foundation/texts/Localization';
import { supplier as supplierTexts } from '@/foundation/texts/supplier';
import type { Supplier } from '@/models/documents/Supplier';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { type PickerProps, PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { supplierRow } from './supplierRow';

const texts = textsOf(expense, supplierTexts);

/** As a bank statement or a bill names somebody. */
export type SuggestedSupplier = Partial<Pick<Supplier, 'name' | 'taxId'>>;

interface SupplierSelectorProps extends PickerProps {
  /** With it a new one can be written down. */
  navigation?: Navigation & NonNullable<PickerProps['navigation']>;
  /** Whom to look for first. */
  suggested?: SuggestedSupplier | null;
}

/** Finds a supplier, or leads to a new one, which is chosen as soon as it is saved. */
class SupplierSelectorComponent extends PickerSheet<Supplier, SupplierSelectorProps> {
  /**
   * True from the moment add leaves for the form until a supplier is created or the picker is
   * opened again. Without it, a supplier created elsewhere would be chosen here.
   */
  private awaitsNew = false;

  about() {
    return {
      name: 'SupplierSelectorComponent',
      title: texts.expense_select_supplier,
      empty: texts.supplier_empty,
      icon: 'truck-outline',
      event: EventType.SUPPLIER_CHANGED,
      testID: 'supplier-selector',
      pageSize: 50,
    } as const;
  }

  override componentDidMount() {
    super.componentDidMount();
    this.listen(EventType.SUPPLIER_CHANGED, ({ action, supplier }) => {
      if (!this.awaitsNew || action !== EventAction.CREATE) return;
      this.awaitsNew = false;
      this.settle([supplier]);
    });
  }

  protected override opened(chosen?: Supplier[]) {
    super.opened(chosen);
    const search = this.props.suggested?.name;
    // The load waits for the setState callback, so that it runs with the new search text. The flag
    // is tested before it is cleared below.
    if (search && !this.awaitsNew) this.setState({ search }, () => this.pages.load('search'));
    this.awaitsNew = false;
  }

  fetch({ userId, businessId }: Owner, search: string, from: number, pageSize: number) {
    // The API counts pages, the list counts rows: from 100 with a pageSize of 50 is page 2. A
    // blank search becomes null.
    const filters = { query: search.trim() || null, page: from / pageSize, pageSize };
    return ConnectionManager.getInstance(ExpensesApi).searchSuppliers(userId, businessId, filters);
  }

  protected override canAdd() {
    return !!this.props.navigation;
  }
  override add(name: string) {
    this.awaitsNew = true;
    const { navigation, suggested } = this.props;
    // If the name is still the suggested one, the whole suggestion goes along, and with it the tax
    // id.
    navigate(navigation!, Screens.SUPPLIER_DETAIL, name === suggested?.name ? suggested : { name });
  }

  row(supplier: Supplier, { onPress }: { onPress: () => void }) {
    return supplierRow(supplier, { onPress, testID: 'supplier-selector-supplier' });
  }

  words({ name }: Supplier) {
    return name ?? '';
  }
}

export default withAppearance(SupplierSelectorComponent);
