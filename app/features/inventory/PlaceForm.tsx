/*
 * Gives the forms for warehouses and for shelves their common fields and keeps the cached
 * warehouses in step with what is edited. Every input writes into the form's draft through change,
 * and an announced place first invalidates the cache.
 */
import { ItemManager } from '@/features/draft/caches/ItemManager';
import type { EventAction } from '@/foundation/EventManager';
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { textsOf } from '@/foundation/texts/Localization';
import type { InventoryBin } from '@/models/inventory/InventoryBin';
import type { Warehouse } from '@/models/inventory/Warehouse';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(inventoryRecords);

/** A warehouse or one of its shelves: a name, and whether it is used before the others. */
export abstract class PlaceForm<Place extends Warehouse | InventoryBin, P extends ScreenProps> extends RecordForm<
  Place,
  P
> {
  /** Tills and documents offer them from a copy. */
  protected override announce(place: Place, action: EventAction) {
    // Goes before the announcement, so that whoever asks for the warehouses in response to it does
    // not meet the old copy.
    ItemManager.getInstance().invalidateWarehousesCache();
    super.announce(place, action);
  }

  fields() {
    const { name, reference, priority } = this.state.draft;
    // The keys after the spread win over those of bindValue: text arrives as a plain string
    // through onChangeText, so onChange is switched off. A null is shown as empty text, while a
    // field that somebody empties puts an empty string into the draft.
    const text = (field: 'name' | 'reference', value: string | null) => ({
      ...this.bindValue(field),
      onChange: undefined,
      value: value ?? '',
      onChangeText: (typed: string) => this.change({ [field]: typed } as Partial<Place>),
    });
    return (
      <Section fields>
        <TextInputComponent {...text('name', name)} placeholder={texts.inventory_place_name} required />
        <TextInputComponent {...text('reference', reference)} placeholder={texts.inventory_place_reference} />
        <AmountField
          {...this.bindValue('priority')}
          value={priority}
          onChange={value => this.change({ priority: value } as Partial<Place>)}
          kind="count"
          placeholder={texts.inventory_priority_first}
        />
      </Section>
    );
  }
}
