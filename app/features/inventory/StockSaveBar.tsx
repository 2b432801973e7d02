/*
 * Offers to save or discard while the ledger holds adjustments, and renders nothing otherwise. It
 * keeps no state of its own: the ledger tells it of a change, and the render then reads the
 * adjustments afresh. Saving is left to the parent, while discarding goes straight to the ledger.
 */
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import ActionBar from '@/ui/controls/ActionBar';
import type { StockLedger } from './StockLedger';

const texts = textsOf(inventoryRecords);

interface StockSaveBarProps {
  ledger: StockLedger;
  onSave: () => void;
}

/** Stands below the list while there is something to save. */
export default class StockSaveBar extends ManagedComponent<StockSaveBarProps> {
  override componentDidMount() {
    // The ledger object stays the same while its contents change, so no new prop would announce an
    // adjustment.
    this.releases.add(this.props.ledger.watch(() => this.forceUpdate()));
  }

  override render() {
    const { ledger, onSave } = this.props;
    // Counts items and not adjustments: one item corrected in two warehouses counts once.
    const items = new Set(ledger.adjustments.map(({ itemId }) => itemId));
    if (!items.size) return null;
    const title = fillText(texts.inventory_stock_save, { count: items.size });
    return (
      <ActionBar
        main={{ title, onPress: onSave, testID: 'inventory-stock-manager-save' }}
        other={{
          title: texts.inventory_stock_discard,
          onPress: () => ledger.discard(),
          testID: 'inventory-stock-manager-discard',
        }}
      />
    );
  }
}
