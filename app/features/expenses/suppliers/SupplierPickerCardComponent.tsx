/*
 * Shows the supplier of a bill and lets the user choose, add or correct one. The choice belongs to
 * the parent: it comes in as a prop, and every new one goes out through onSupplier. That happens
 * in two ways, by a pick in the selector sheet or by an event after a supplier was saved on the
 * form that the button opens.
 */
import React from 'react';
import { EventAction, EventType } from '@/foundation/EventManager';
import { expense } from '@/foundation/texts/expense';
import { textsOf } from '@/foundation/texts/Localization';
import { supplier as supplierTexts } from '@/foundation/texts/supplier';
import type { Supplier } from '@/models/documents/Supplier';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import type { PickerProps } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import IconButton from '@/ui/controls/IconButton';
import PersonRow from '@/ui/lists/PersonRow';
import Section from '@/ui/parts/Section';
import SupplierSelectorComponent, { type SuggestedSupplier } from './SupplierSelectorComponent';
import { describeSupplier, portraitOfSupplier } from './supplierRow';

const texts = textsOf(expense, supplierTexts);

interface SupplierPickerCardProps {
  navigation: Navigation & NonNullable<PickerProps['navigation']>;
  supplier: Supplier | null;
  /** Who it would be, were she written down. */
  suggested?: SuggestedSupplier | null;
  /**
   * Must lead to a new supplier prop, as the card keeps no choice of its own.
   */
  onSupplier: (supplier: Supplier) => void;
  testIDPrefix: string;
}

/** Whose bill it is. A press chooses somebody, and the button beside adds one or corrects what is known of it. */
class SupplierPickerCardComponent extends ManagedComponent<SupplierPickerCardProps> {
  private selector = React.createRef<InstanceType<typeof SupplierSelectorComponent>>();

  override componentDidMount() {
    // The form hands nothing back to this card. What was saved there is learned from this event,
    // and the props are read when it comes, so they are the current ones.
    this.listen(EventType.SUPPLIER_CHANGED, ({ action, supplier: changed }) => {
      const { supplier, onSupplier } = this.props;
      // A new supplier is taken just while none with an id is chosen. With 7 chosen, the creation
      // of 9 changes nothing.
      const isNew = action === EventAction.CREATE && !supplier?.id;
      // A change to the chosen one is passed on, so that the bill shows its new name. Its deletion
      // is not, and the parent keeps what it has.
      if (isNew || (changed.id === supplier?.id && action !== EventAction.DELETE)) onSupplier(changed);
    });
  }

  handleOnPress = () => this.selector.current?.present(undefined, ([chosen]) => this.props.onSupplier(chosen));

  handleOnPressEdit = () => {
    const { navigation, supplier, suggested } = this.props;
    // A saved supplier is named by id alone, and the form fetches the rest. Otherwise the form
    // begins with what was suggested, or empty.
    const params = supplier?.id ? { supplierId: supplier.id } : (suggested ?? {});
    navigate(navigation, Screens.SUPPLIER_DETAIL, params);
  };

  override render() {
    const { navigation, supplier, suggested, testIDPrefix } = this.props;
    return (
      <>
        <Section title={texts.expense_supplier}>
          <PersonRow
            name={supplier?.name ?? texts.expense_select_supplier}
            text={supplier ? describeSupplier(supplier) : undefined}
            {...portraitOfSupplier(supplier?.name ?? null)}
            onPress={this.handleOnPress}
            testID={`${testIDPrefix}-choose`}
          >
            <IconButton
              icon={supplier ? 'pencil-outline' : 'plus'}
              label={supplier ? texts.word_edit : texts.supplier_add}
              accent
              onPress={this.handleOnPressEdit}
              testID={`${testIDPrefix}-edit`}
            />
          </PersonRow>
        </Section>
        <SupplierSelectorComponent
          ref={this.selector}
          navigation={navigation}
          suggested={supplier?.id ? null : suggested}
        />
      </>
    );
  }
}

export default withAppearance(SupplierPickerCardComponent);
