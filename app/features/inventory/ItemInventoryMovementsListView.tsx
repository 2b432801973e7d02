/*
 * Shows the history of one item: the documents that moved it, newest first, below its total stock
 * and the quantity in each warehouse. `page` loads the documents, and with the first page also the
 * stocks, which go into state for `header` to draw. The item itself is taken from the loaded
 * movement lines, since the route carries no more than an id and perhaps a name. Adding a document
 * needs that item for the form, so `open` falls back on the catalog when no line has it.
 */
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { InventoryApi } from '@/api/inventory';
import { getPrettyDateForTitle } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import { type Owner, session } from '@/foundation/session';
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { sumOf } from '@/models/amounts';
import type { Inventory } from '@/models/inventory/Inventory';
import type { Stock } from '@/models/inventory/Stock';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { PagedList } from '@/ui/archetypes/PagedList';
import { withAppearance } from '@/ui/base/BaseComponent';
import { pageForEach } from '@/ui/base/pageForEach';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import FactRow from '@/ui/lists/FactRow';
import Section from '@/ui/parts/Section';
import { inventoryRow } from './inventoryRow';
import { readCatalog } from './stockItems';
import { writeStock } from './stockQuantity';
import { buildWarehouseSegments } from './warehouseSegments';

const texts = textsOf(inventoryRecords);

interface Params {
  itemId: number | null;
  name?: string | null;
}

/** What has come and gone of one item, and where the rest lies. */
class ItemInventoryMovementsListView extends PagedList<Inventory, {}, ScreenProps<Params>, { stocks: Stock[] }> {
  about() {
    return {
      name: 'ItemInventoryMovementsListView',
      title: texts.inventory_history,
      testID: 'item-inventory-movements',
      empty: texts.inventory_documents_empty,
      emptyText: texts.inventory_documents_empty_text,
      icon: 'swap-vertical',
      add: texts.inventory_movement_add,
      event: 'INVENTORY_CHANGED',
      lineFrom: 80,
    } as const;
  }

  protected override extra() {
    // Starts as an empty list, so the header can be drawn before the first page has arrived.
    return { stocks: [] as Stock[] };
  }
  protected override hasSearch() {
    return false;
  }

  private get itemId() {
    // A missing, null or non-numeric id becomes 0, which `page` takes as no item at all.
    return Number(this.props.route.params?.itemId) || 0;
  }

  async page({ userId, businessId }: Owner, from: number, limit: number) {
    const { itemId } = this;
    // Without a usable id there is no request, since one would ask for an item that cannot exist.
    if (itemId <= 0) return [];
    const client = ConnectionManager.getInstance(InventoryApi);
    const order = { orderField: 'created_at', orderDirection: 'desc' } as const;
    // Later pages fetch documents alone. The stocks describe the item as a whole and do not depend
    // on how far the list has been scrolled.
    if (from) return client.retrieveInventories(userId, businessId, { itemId, ...order, from, limit });
    // Both requests run side by side, and if either fails the page fails as a whole. The figures
    // and the documents therefore arrive together or not at all.
    const [documents, stocks] = await Promise.all([
      client.retrieveInventories(userId, businessId, { itemId, ...order, limit }),
      client.retrieveStocks(userId, businessId, { itemId }),
    ]);
    this.setState({ stocks });
    return documents;
  }

  /** The figures above the documents change with each of them. */
  protected override changed() {
    // The changed document is not patched into the list, because the stocks are set nowhere but in
    // the loading of the first page and would otherwise keep their old quantities.
    this.pages.renew();
  }

  protected override day({ createdAt }: Inventory) {
    return getPrettyDateForTitle(inShop(createdAt));
  }

  row(inventory: Inventory) {
    // Passing `itemId` makes the row show what each document did to this item.
    return inventoryRow(inventory, {
      itemId: this.itemId,
      onPress: this.press,
      testID: 'item-inventory-movements-document',
    });
  }

  private get item() {
    // A document may hold lines of other items as well, so all lines are flattened and then
    // searched by id. Before anything is loaded the result is null.
    const lines = this.pages.items?.flatMap(({ inventoryMovements }) => inventoryMovements ?? []);
    return lines?.find(({ itemId }) => itemId === this.itemId)?.item ?? null;
  }

  /** Before anything has moved, the catalog alone knows in which unit the item is counted. */
  private async findItem() {
    const owner = session().getOwner();
    // Returns at once if a loaded line already has the item, which spares reading the catalog.
    // Without an owner the catalog cannot be read, and the answer is null.
    if (this.item || !owner) return this.item;
    return (await readCatalog(owner)).items.find(({ id }) => id === this.itemId) ?? null;
  }

  open(inventory: Inventory | null) {
    const { navigation } = this.props;
    // An existing document opens directly. A new one waits for `findItem` and starts with the item
    // filled in, or with an empty form if none was found.
    if (inventory)
      navigate(navigation, Screens.INVENTORY_MOVEMENT_SUMMARY, { inventorySerialized: inventory.getSerialized() });
    else
      this.act(
        'ItemInventoryMovementsListView/open',
        () => this.findItem(),
        item =>
          navigate(navigation, Screens.INVENTORY_MOVEMENT_DETAIL, item ? { itemSerialized: item.getSerialized() } : {}),
      );
  }

  protected override header() {
    const { stocks } = this.state;
    const { item } = this;
    // The name from a loaded line comes first, then the one passed by the route, which bridges the
    // time until the documents are there, and last a general word.
    const title = item?.name ?? this.props.route.params?.name ?? texts.inventory_item;
    return (
      <View style={this.theme.tablet_center}>
        <Section title={title}>
          <FactRow
            label={texts.inventory_stock}
            value={writeStock(
              sumOf(stocks, ({ quantity }) => quantity),
              item,
            )}
            strong
            testID="item-inventory-movements-total"
          />
          {buildWarehouseSegments(stocks).map(({ label, quantity }) => (
            <FactRow key={label} label={label} value={writeStock(quantity, item)} />
          ))}
        </Section>
      </View>
    );
  }
}

export default pageForEach(withAppearance(ItemInventoryMovementsListView), ({ itemId }) => itemId);
