import React from 'react';
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { once } from '@/api/core/once';
import { InventoryApi } from '@/api/inventory';
import { ItemManager } from '@/features/draft/caches/ItemManager';
import { EventManager, EventType } from '@/foundation/EventManager';
import { type Owner, session } from '@/foundation/session';
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { page } from '@/foundation/texts/page';
import { toAmount } from '@/models/amounts';
import { getDefaultPlace, type Warehouse } from '@/models/inventory/Warehouse';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { StockMode } from '@/shell/session/viewChoices';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import { askBeforeLeaving } from '@/ui/archetypes/askBeforeLeaving';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import IconButton from '@/ui/controls/IconButton';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import DeliveryNotePicker from './DeliveryNotePicker';
import { countOf, type Spot, StockLedger } from './StockLedger';
import StockQuantitySheet from './StockQuantitySheet';
import { StockRow } from './StockRow';
import StockSaveBar from './StockSaveBar';
import { readCatalog, readStocks, type StockItem, sortItems } from './stockItems';
import { writeStock } from './stockQuantity';

const texts = textsOf(inventoryRecords, page);

interface Extra extends Spot {
  mode: StockMode;
  warehouses: Warehouse[];
}

const MODES = () =>
  [
    [StockMode.DETAILED, texts.inventory_stock_detailed, 'warehouse'],
    [StockMode.CATEGORIZED, texts.inventory_stock_categorized, 'shape-outline'],
    [StockMode.SUMMARIZED, texts.inventory_stock_summarized, 'format-list-bulleted'],
  ] as const;

const app = () => ApplicationManager.getInstance();

/** What there is of everything that is counted. It is corrected in place, and saved together. */
class StockTrayListView extends RecordList<StockItem, ScreenProps, Extra> {
  private ledger = new StockLedger();
  private quantitySheet = React.createRef<InstanceType<typeof StockQuantitySheet>>();
  private choice = React.createRef<InstanceType<typeof ActionSheet>>();
  private note = React.createRef<DeliveryNotePicker>();

  about() {
    return {
      name: 'StockTrayListView',
      title: texts.inventory_stock,
      testID: 'inventory-stock-manager',
      empty: texts.inventory_stock_empty,
      emptyText: texts.inventory_stock_empty_text,
      icon: 'package-variant-closed',
      event: 'INVENTORY_CHANGED',
      table: true,
    } as const;
  }

  protected override extra(): Extra {
    return { warehouseId: null, binId: null, mode: app().getStockMode(), warehouses: [] };
  }
  protected override canAdd() {
    return false;
  }
  protected override changed() {
    this.pages.load('refresh');
  }

  override componentDidMount() {
    super.componentDidMount();
    askBeforeLeaving(this, () => this.ledger.adjustments.length > 0);
  }

  async fetch(owner: Owner) {
    const [{ items, categories }, stocks, warehouses] = await Promise.all([
      readCatalog(owner),
      readStocks(owner),
      ItemManager.getInstance().getWarehouses(owner.userId, owner.businessId),
    ]);
    const sorted = await sortItems(items, categories);
    this.ledger.load(stocks);
    this.setState({ warehouses });
    return sorted;
  }

  protected override words({ item }: StockItem) {
    return [item.name, item.sku, item.barcode, item.reference, item.id].filter(Boolean).join(' ');
  }

  // What people do -------------------------------------------------------------------------------------------------------

  private get warehouse() {
    const { warehouses, warehouseId } = this.state;
    return warehouses.find(({ id }) => id === warehouseId) ?? null;
  }

  private handleOnPressWarehouse = (warehouseId: number | null) => this.setState({ warehouseId, binId: null });
  private handleOnPressBin = (binId: number | null) => this.setState({ binId });

  private handleStockModePress(mode: StockMode) {
    app().setStockMode(mode);
    this.setState({ mode });
  }

  open() {}

  handleEditPress = (stock: StockItem, line: Warehouse | null) => {
    const { warehouseId, binId } = this.state;
    const place = line ?? this.warehouse;
    const spot = line ? { warehouseId: line.id, binId: null } : { warehouseId, binId };
    const before = this.ledger.quantityOf(stock.id, spot);
    const title = [stock.item.name, place?.name].filter(Boolean).join(' / ');
    this.quantitySheet.current?.present({ title, item: stock.item, quantity: before }, quantity =>
      this.applyAdjustmentDelta(stock, place, quantity - before),
    );
  };

  handleStep = (stock: StockItem, line: Warehouse | null, step: 1 | -1) =>
    this.applyAdjustmentDelta(stock, line ?? this.warehouse, step);

  /** Where nobody has said in which warehouse, it is the first one, unless that has not enough to lose. */
  private applyAdjustmentDelta({ id, item }: StockItem, chosen: Warehouse | null, delta: number) {
    const { warehouses, binId } = this.state;
    const warehouse = chosen ?? getDefaultPlace(warehouses);
    if (!warehouse || !delta) return;
    const amountIn = (one: Warehouse) => this.ledger.quantityOf(id, { warehouseId: one.id, binId: null });
    if (chosen || delta > 0 || amountIn(warehouse) + delta >= 0)
      return this.ledger.change(id, warehouse, chosen ? binId : null, delta);
    const able = warehouses.filter(one => amountIn(one) + delta >= 0);
    if (!able.length) return this.dialogComponent.current?.present({ title: texts.inventory_stock_spread });
    this.choice.current?.present({
      title: texts.inventory_stock_which,
      actions: able.map(one => ({
        title: `${one.name}: ${writeStock(amountIn(one), item)}`,
        icon: 'warehouse',
        onPress: () => this.ledger.change(id, one, null, delta),
      })),
    });
  }

  /** Others go on selling meanwhile, so the corrections are added to what there is by now. */
  handleSaveChanges = () => {
    const owner = session().getOwner();
    if (!owner) return;
    const { userId, businessId } = owner;
    const client = ConnectionManager.getInstance(InventoryApi);
    const save = async () => {
      const adjustments = this.ledger.adjustments;
      const fresh = new StockLedger();
      fresh.load(await readStocks(owner));
      const prices = new Map(this.pages.items?.map(({ id, item }) => [id, toAmount(item.price)]));
      const count = countOf(adjustments, fresh, id => prices.get(id) ?? 0);
      return once(client, `stock corrections ${businessId ?? userId}`, adjustments, keyed =>
        keyed.createInventory(userId, businessId, count),
      );
    };
    this.act('StockTrayListView/handleSaveChanges', save, ({ answer, about, isEarlier }) => {
      // Where an earlier try has counted, what was changed since is still to be saved.
      this.ledger.settle(about);
      EventManager.getInstance().dispatchEvent(EventType.INVENTORY_CHANGED, answer);
      if (isEarlier && this.ledger.adjustments.length) this.later(0, this.handleSaveChanges);
      else this.toastComponent.current?.present(texts.inventory_stock_saved, 'positive');
    });
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  protected override day({ category }: StockItem) {
    return this.state.mode === StockMode.SUMMARIZED ? '' : category;
  }

  row(stock: StockItem) {
    const { warehouseId, binId, mode, warehouses } = this.state;
    const isSplit = warehouseId === null && mode === StockMode.DETAILED && warehouses.length > 1;
    const own = isSplit ? this.ledger.warehousesOf(stock.id) : null;
    return new StockRow({
      stock,
      ledger: this.ledger,
      spot: { warehouseId, binId },
      warehouses: own?.size ? warehouses.filter(({ id }) => own.has(id!)) : [],
      onPress: warehouses.length ? this.handleEditPress : undefined,
      onStep: this.wide && warehouses.length ? this.handleStep : undefined,
    });
  }

  protected override menu() {
    const { mode } = this.state;
    const modes = MODES().map(([value, title, icon]) => ({
      ...{ title, icon, selected: value === mode },
      onPress: () => this.handleStockModePress(value),
    }));
    const read = () => this.note.current?.handleOnPressCamera();
    return [...modes, { title: texts.inventory_from_file, icon: 'camera-outline', onPress: read }];
  }

  protected override buttons() {
    return (
      <IconButton
        icon="plus"
        label={texts.inventory_movement_add}
        accent
        onPress={() => navigate(this.props.navigation, Screens.INVENTORY_MOVEMENT_DETAIL, {})}
        testID="inventory-stock-manager-add-inventory"
      />
    );
  }

  protected override filters() {
    const { warehouses, warehouseId, binId } = this.state;
    if (warehouses.length < 2 && !this.warehouse?.inventoryBins?.length) return null;
    const bins = this.warehouse?.inventoryBins ?? [];
    const choices = (all: string, places: readonly { id: number | null; name: string | null }[]) => [
      { value: null, text: all },
      ...places.map(({ id, name }) => ({ value: id, text: name ?? '' })),
    ];
    return (
      <View style={this.wide && this.theme.row}>
        <ChoiceChips
          choices={choices(texts.word_all, warehouses)}
          value={warehouseId}
          onChange={this.handleOnPressWarehouse}
          testID="inventory-stock-manager-warehouse"
        />
        {bins.length > 0 && (
          <ChoiceChips
            choices={choices(texts.inventory_bin_all, bins)}
            value={binId}
            onChange={this.handleOnPressBin}
            testID="inventory-stock-manager-bin"
          />
        )}
      </View>
    );
  }

  override renderBoard() {
    return (
      <>
        {super.renderBoard()}
        <StockSaveBar ledger={this.ledger} onSave={this.handleSaveChanges} />
        <StockQuantitySheet ref={this.quantitySheet} />
        <ActionSheet ref={this.choice} testID="inventory-stock-manager-which" />
        <DeliveryNotePicker
          ref={this.note}
          navigation={this.props.navigation}
          act={(tag, run, done) => this.act(tag, run, done)}
          say={title => this.dialogComponent.current?.present({ title })}
        />
      </>
    );
  }
}

export default withAppearance(StockTrayListView);
