/*
 * Shows a single stock document with its facts and its movement lines, and offers to delete it or
 * open it in the form. The screen can be opened with a serialized document, an id or both: `begin`
 * supplies the copy at hand, and `wantedId` settles which id `fetch` asks for. Deleting goes
 * through the API first and then yields a copy with `deletedAt` set, the same field by which
 * `changed` decides to leave the screen. `sections` lays out whatever document it is given and
 * reads no state.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { InventoryApi } from '@/api/inventory';
import { getInventoryTypeAttributes } from '@/foundation/captions/inventoryAttributes';
import { formatDateHour, getPrettyDateForTitle } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import type { Owner } from '@/foundation/session';
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { textsOf } from '@/foundation/texts/Localization';
import type { Inventory, InventorySerialized } from '@/models/inventory/Inventory';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import FactRow from '@/ui/lists/FactRow';
import Section from '@/ui/parts/Section';
import MovementRow from './MovementRow';

const texts = textsOf(inventoryRecords);

interface Params {
  inventorySerialized?: InventorySerialized;
  inventoryId?: number;
}

/** One document of the stock, as the cloud has it. */
class InventorySummaryView extends RecordSummary<Inventory, ScreenProps<Params>> {
  about() {
    return {
      name: 'InventorySummaryView',
      title: texts.inventory_document,
      testID: 'inventory-movement-summary',
      event: 'INVENTORY_CHANGED',
    } as const;
  }

  protected override begin() {
    // Null when the screen was opened by id alone, so there is nothing to show until the fetch has
    // answered.
    return this.props.route.params?.inventorySerialized?.deserialize() ?? null;
  }

  protected override wantedId() {
    // An explicit id wins over that of the document passed along. With neither, the result is
    // null.
    return this.props.route.params?.inventoryId ?? this.begin()?.id ?? null;
  }

  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(InventoryApi).retrieveInventory(userId, businessId, this.wantedId());
  }

  /** What an order has taken changes with the order alone, what came with a bill with that. */
  protected override canAct() {
    // Before a document is there, the empty object leaves all three ids undefined, and the method
    // answers true.
    const { orderId, expenseId, invoiceId } = this.state.data ?? {};
    return !orderId && !expenseId && !invoiceId;
  }

  protected override changed(inventory: Inventory) {
    // Only the deletion of the document on display closes the screen. A change to another
    // document, or one without `deletedAt`, is left to the base class.
    if (inventory.deletedAt && inventory.id === this.state.data?.id) this.props.navigation.goBack();
    else super.changed(inventory);
  }

  protected override actions(inventory: Inventory) {
    return [
      {
        title: texts.word_delete,
        icon: 'trash-can-outline',
        destructive: true,
        ask: texts.inventory_when_cancel_order,
        run: async ({ userId, businessId }: Owner) => {
          // Awaited before the copy is made, so a failed request rejects here and no document is
          // marked as deleted.
          await ConnectionManager.getInstance(InventoryApi).deleteInventory(userId, businessId, inventory.id);
          // The copy carries the local time of deletion. `changed` tests just whether `deletedAt`
          // is set, not its value.
          return inventory.copyWith({ deletedAt: new Date() });
        },
      },
    ];
  }

  protected override openForm(inventory: Inventory) {
    navigate(this.props.navigation, Screens.INVENTORY_MOVEMENT_DETAIL, {
      inventorySerialized: inventory.getSerialized(),
    });
  }

  sections(inventory: Inventory) {
    const { type, createdAt, reference, comments } = inventory;
    // The heading counts these display lines, and without any the whole section is left out. Each
    // line is passed on with its transfer partner, which lets `MovementRow` write both places in
    // one row.
    const lines = inventory.getMovementsForDisplay();
    return [
      {
        side: true,
        body: (
          <Section>
            <FactRow label={getPrettyDateForTitle(inShop(createdAt))} value={formatDateHour(inShop(createdAt))} />
            <FactRow label={texts.inventory_document} value={getInventoryTypeAttributes(type).text} strong />
            {!!reference && <FactRow label={texts.word_reference} value={reference} />}
            {!!comments && <FactRow label={texts.inventory_comments} value={comments} />}
          </Section>
        ),
      },
      ...(lines.length
        ? [
            {
              body: (
                <Section title={`${texts.inventory_movement_detail} (${lines.length})`}>
                  {lines.map(line => (
                    <MovementRow
                      key={line.reference}
                      movement={line}
                      inventoryType={type}
                      into={inventory.getTransferPartner(line)}
                      testID="inventory-movement-summary-line"
                    />
                  ))}
                </Section>
              ),
            },
          ]
        : []),
    ];
  }
}

export default withAppearance(InventorySummaryView);
