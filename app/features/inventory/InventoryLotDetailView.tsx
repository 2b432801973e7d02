/*
 * Edits one lot of an item, or sets up a new one, as a form on top of `RecordForm`. `begin` turns
 * the route params into the draft, the fields bind to that draft by property name, and `save`
 * sends it to `InventoryApi` as a create or an update, depending on `isNew`. The owner handed to
 * `save` and `remove` supplies the user and business ids, while the item id travels on the lot
 * itself.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { InventoryApi } from '@/api/inventory';
import type { Owner } from '@/foundation/session';
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { InventoryLot, type InventoryLotSerialized } from '@/models/inventory/InventoryLot';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import DateField from '@/ui/controls/DateField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Section from '@/ui/parts/Section';
import { onceEmpty } from './onceEmpty';

const texts = textsOf(inventoryRecords);

interface Params {
  itemId: number;
  inventoryLotSerialized?: InventoryLotSerialized;
}

const yearsFromNow = (years: number) => {
  const date = new Date();
  date.setFullYear(date.getFullYear() + years);
  return date;
};
/**
 * Worked out once, when the module loads, and shared by both date fields: loaded in 2030, it runs
 * from 2010 to 2050.
 */
const span = { minDate: yearsFromNow(-20), maxDate: yearsFromNow(20) };

/** A batch of an item, new or saved. */
class InventoryLotDetailView extends RecordForm<InventoryLot, ScreenProps<Params>> {
  about() {
    return {
      name: 'InventoryLotDetailView',
      title: this.isNew ? texts.inventory_lot_add : texts.inventory_lot_edit,
      testID: 'inventory-lot-detail',
      event: 'LOT_CHANGED',
      key: 'inventoryLot',
    } as const;
  }

  begin() {
    const { inventoryLotSerialized, itemId } = this.props.route.params ?? {};
    // A lot that was passed along wins, and the `itemId` param is then ignored. Without one, an
    // empty lot gets the item's id, which `save` needs for its request.
    return inventoryLotSerialized?.deserialize() ?? new InventoryLot().copyWith({ itemId: itemId ?? null });
  }

  save({ userId, businessId }: Owner, draft: InventoryLot) {
    const client = ConnectionManager.getInstance(InventoryApi);
    const lot = draft.copyWith({ priority: draft.priority ?? 0 });
    return this.isNew
      ? client.createLot(userId, businessId, lot.itemId, lot)
      : client.updateLot(userId, businessId, lot.itemId, lot);
  }

  protected override remove({ userId, businessId }: Owner, { id, itemId }: InventoryLot) {
    return onceEmpty(ConnectionManager.getInstance(InventoryApi).deleteLot(userId, businessId, itemId, id));
  }

  fields() {
    // `save` writes 0 for an empty priority, so 0 is shown as empty here, and a lot saved without
    // one opens with an empty field again.
    const priority = this.bindValue('priority');
    return (
      <Section fields>
        <TextInputComponent {...this.bind('lotNumber')} placeholder={texts.inventory_lot_number} required />
        <DateField {...this.bindValue('expirationDate')} {...span} placeholder={texts.inventory_lot_expiration_date} />
        <DateField {...this.bindValue('productionDate')} {...span} placeholder={texts.inventory_lot_production_date} />
        <AmountField
          {...priority}
          value={priority.value || null}
          kind="count"
          placeholder={texts.inventory_priority_first}
        />
      </Section>
    );
  }
}

export default withAppearance(InventoryLotDetailView);
