/*
 * Lists the counted items with their quantities, gathers corrections in a ledger and books them
 * together as one inventory document. Catalog and warehouses are read once per refresh into
 * `sorted` and the state, pages are cut from that array, and the quantities come from the ledger.
 * Scans, typed counts and steps all end in applyAdjustmentDelta, which changes the ledger only.
 * Saving first looks for counts by others that are newer than those in `lastCounts`, then adds the
 * corrections to freshly read stocks, sends the result and settles what was booked. An item's
 * entry in `lastCounts` therefore has to be set when its correction begins.
 */
import React from 'react';
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { isOpen, once } from '@/api/core/once';
import { InventoryApi } from '@/api/inventory';
import { ItemManager } from '@/features/draft/caches/ItemManager';
import { findByCode } from '@/features/picker/codes';
import { EventManager, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { type Owner, session } from '@/foundation/session';
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { page } from '@/foundation/texts/page';
import { toAmount } from '@/models/amounts';
import { getDefaultPlace, type Warehouse } from '@/models/inventory/Warehouse';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { StockMode } from '@/shell/session/viewChoices';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import { askBeforeLeaving } from '@/ui/archetypes/askBeforeLeaving';
import { PagedList } from '@/ui/archetypes/PagedList';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import IconButton from '@/ui/controls/IconButton';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import { SearchWords } from '@/ui/lists/SearchWords';
import DeliveryNotePicker from './DeliveryNotePicker';
import { type Adjustment, countOf, EVERYWHERE, type Spot, StockLedger } from './StockLedger';
import StockQuantitySheet from './StockQuantitySheet';
import { StockRow } from './StockRow';
import StockSaveBar from './StockSaveBar';
import { readCatalog, readCounts, readStocks, type StockItem, sortItems } from './stockItems';
import { writeStock } from './stockQuantity';

const texts = textsOf(inventoryRecords, page);

interface Extra {
  mode: StockMode;
  warehouses: Warehouse[];
}

/**
 * A function, so the captions are looked up when the menu is built and not when the module loads.
 */
const MODES = () =>
  [
    [StockMode.DETAILED, texts.inventory_stock_detailed, 'warehouse'],
    [StockMode.CATEGORIZED, texts.inventory_stock_categorized, 'shape-outline'],
    [StockMode.SUMMARIZED, texts.inventory_stock_summarized, 'format-list-bulleted'],
  ] as const;

/** For as long as the device holds the catalog. */
const words = new SearchWords<StockItem>(({ item }) =>
  [item.name, item.sku, item.barcode, item.reference, item.id].filter(Boolean).join(' '),
);

const app = () => ApplicationManager.getInstance();

/** What there is of everything that is counted. It is corrected in place, and saved together. */
class StockTrayListView extends PagedList<StockItem, Spot, ScreenProps, Extra> {
  private ledger = new StockLedger({
    read: async itemIds => {
      // Without an owner the read gives no stocks instead of failing, so no retry is offered.
      const owner = session().getOwner();
      return owner ? readStocks(owner, itemIds) : [];
    },
    failed: failure => {
      error('StockTrayListView/loadData', failure);
      this.offerRetry('StockTrayListView/loadData', failure, () => this.ledger.renew());
    },
  });
  /** The newest count there was when somebody began to correct an item. */
  private readonly lastCounts = new Map<number, number>();
  /** All that is counted, in its order. The list takes page after page from it. */
  private sorted: StockItem[] = [];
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
      add: texts.inventory_stock_choose,
      icon: 'package-variant-closed',
      event: 'INVENTORY_CHANGED',
      table: true,
    } as const;
  }

  protected override extra(): Extra {
    // The warehouses stay empty until readItems has run. Until then a press on a row leads to the
    // warehouse manager, and rows get no step handler.
    return { mode: app().getStockMode(), warehouses: [] };
  }
  protected override noFilter() {
    // The filter is a Spot, so one value decides both which quantity a row shows and where a
    // correction goes.
    return EVERYWHERE;
  }
  protected override pageSize() {
    // Pages are cut from an array in memory, so a further page needs no new read of the catalog.
    return 200;
  }
  /** Only the first ones are chosen here; later ones in the catalog. */
  protected override canAdd() {
    // Asks the whole catalog and not the visible rows, so a search without hits does not make this
    // true.
    return !this.sorted.length;
  }
  protected override changed() {
    // Only the quantities are read again. The items and their order stay, as those depend on the
    // catalog and the categories.
    this.ledger.renew();
  }

  override componentDidMount() {
    super.componentDidMount();
    // Order and warehouses come from readItems, which page() calls again only on a refresh or
    // while nothing is loaded.
    for (const type of ['CATEGORY_CHANGED', 'WAREHOUSE_CHANGED'] as const)
      this.listen(type, () => this.pages.load('refresh'));
    this.listenInFront('SCANNER_RECEIVE_CHANGED', ({ code }) => this.applyScannerCode(code));
    askBeforeLeaving(this, () => this.ledger.adjustments.length > 0);
  }

  /** Whoever counts shelf by shelf scans one item after the other, and types how much there is of each. */
  private applyScannerCode(code: string) {
    // The codes are matched against the whole catalog, whatever the search or the loaded pages
    // show.
    const meant = findByCode(
      this.sorted.map(({ item }) => item),
      code.trim(),
    );
    const found = this.sorted.filter(({ item }) => meant.includes(item));
    // One sheet serves every item, so the entry before has to be finished before the next item is
    // presented on it.
    this.quantitySheet.current?.finish();
    // Only a single match opens the sheet. With none or several the code becomes the search, and
    // the person picks from the list.
    if (found.length !== 1) this.search(code);
    else if (this.state.warehouses.length) this.handleEditPress(found[0], null);
    else this.openWarehouses();
  }

  private async readItems(owner: Owner) {
    // The two reads do not depend on each other, so they run side by side. If either fails, the
    // old order and warehouses remain.
    const [{ items, categories }, warehouses] = await Promise.all([
      readCatalog(owner),
      ItemManager.getInstance().getWarehouses(owner.userId, owner.businessId),
    ]);
    // The sorted array has to be in place first: the search words are prepared from this very
    // array, and page() searches it later.
    this.sorted = await sortItems(items, categories);
    words.prepare(this.sorted);
    this.ledger.renew();
    this.setState({ warehouses });
  }

  async page(owner: Owner, from: number, limit: number) {
    const { search } = this.state;
    // An empty catalog is read again with each call, so items that have come to be counted since
    // are found.
    if (!this.sorted.length || this.pages.waiting === 'refresh') await this.readItems(owner);
    // The search is asked for no more hits than the page needs: from 200 with a limit of 200 it
    // gets 400, and the slice below returns the second half.
    const found = search.trim() ? words.find(this.sorted, search, from + limit) : this.sorted;
    return found.slice(from, from + limit);
  }

  // What people do -------------------------------------------------------------------------------------------------------

  private get warehouse() {
    const { warehouses, filter } = this.state;
    // Null stands for no choice as well as for a chosen id that is no longer among the warehouses.
    return warehouses.find(({ id }) => id === filter.warehouseId) ?? null;
  }

  /**
   * A bin belongs to one warehouse, so a bin chosen before must not outlive the change of
   * warehouse.
   */
  private handleOnPressWarehouse = (warehouseId: number | null) => this.choose({ warehouseId, binId: null });
  private handleOnPressBin = (binId: number | null) => this.choose({ binId });

  private handleStockModePress(mode: StockMode) {
    // The choice is kept in the application manager, where extra() finds it when the screen is
    // opened again. The state below only redraws this one.
    app().setStockMode(mode);
    this.setState({ mode });
  }

  open(stock: StockItem | null) {
    // Only the call without a stock leads anywhere, to the catalog in its stock mode. Rows bring
    // their own press handlers.
    if (!stock) navigate(this.props.navigation, Screens.CATALOG_BULK_MANAGER, { mode: 'stock' });
  }

  /** Others have sold and counted since the list was read: whoever corrects an item begins with what there is now. */
  private async renew(itemId: number) {
    const owner = session().getOwner();
    if (!owner) return;
    try {
      // The newest count is read before the stocks. A count that arrives between the two reads
      // then has a higher id than the one remembered, and findCounted will notice it. The other
      // way round it would be remembered as known, though the stocks were older.
      const [last] = await readCounts(owner, 1);
      this.ledger.load([itemId], await readStocks(owner, [itemId]));
      // Set only when both reads have succeeded. Where there is no count yet, 0 makes any later
      // one newer.
      this.lastCounts.set(itemId, last?.id ?? 0);
    } catch (failure) {
      error('StockTrayListView/renew', failure);
    }
  }

  /**
   * The sheet opens at once with the quantity known so far, while the renewal runs beside it. What
   * is typed is a total and not a difference, so it is compared only after the renewal has ended.
   * If the sheet opened with 10, the renewed stock is 8 and somebody types 12, the correction is
   * +4 and not +2.
   */
  handleEditPress = (stock: StockItem, line: Warehouse | null) => {
    const place = line ?? this.warehouse;
    // A line stands for one warehouse with all its bins. Without a line the filter decides, and it
    // may name a bin.
    const spot = line ? { warehouseId: line.id, binId: null } : this.state.filter;
    const title = [stock.item.name, place?.name].filter(Boolean).join(' / ');
    const renewed = this.renew(stock.id);
    const quantity = this.ledger.quantityOf(stock.id, spot);
    this.quantitySheet.current?.present({ title, item: stock.item, quantity }, async counted => {
      // A failed renewal is logged in renew() and not passed on, so the typed count is then
      // compared with the stock known before.
      await renewed;
      this.applyAdjustmentDelta(stock, place, counted - this.ledger.quantityOf(stock.id, spot));
    });
  };

  /** Without one nothing can be counted: that page says so. */
  private openWarehouses = () => navigate(this.props.navigation, Screens.WAREHOUSE_MANAGER, {});

  handleStep = (stock: StockItem, line: Warehouse | null, step: 1 | -1) => {
    // Tested before the step is applied, because afterwards the item would already have an
    // adjustment. Later steps keep the first starting point. Nothing waits for the renewal, since
    // a step is a difference and holds for whatever stock arrives.
    if (!this.ledger.adjustments.some(({ itemId }) => itemId === stock.id)) this.renew(stock.id);
    this.applyAdjustmentDelta(stock, line ?? this.warehouse, step);
  };

  /** Where nobody has said in which warehouse, it is the first one, unless that has not enough to lose. */
  private applyAdjustmentDelta({ id, item }: StockItem, chosen: Warehouse | null, delta: number) {
    const { warehouses, filter } = this.state;
    // With no warehouses at all there is no default either, and the line below ends the call.
    const warehouse = chosen ?? getDefaultPlace(warehouses);
    if (!warehouse || !delta) return;
    // Takes the whole warehouse, whichever bin is chosen.
    const amountIn = (one: Warehouse) => this.ledger.quantityOf(id, { warehouseId: one.id, binId: null });
    // A chosen warehouse takes any change, even below zero. The default takes additions, and
    // losses it can bear. The bin of the filter counts only with a chosen warehouse, as it would
    // mean nothing in another.
    if (chosen || delta > 0 || amountIn(warehouse) + delta >= 0)
      return this.ledger.change(id, warehouse, chosen ? filter.binId : null, delta);
    // Suppose the default holds 2, another warehouse 5, and the change is -3. The default would
    // fall to -1, so only the other one is offered. With -6 neither can bear it alone, and the
    // dialog says so.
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

  /** Corrections of what a colleague has counted meanwhile: the same difference would be booked twice. */
  private async findCounted(owner: Owner, adjustments: readonly Adjustment[]) {
    // Compares with the latest 25 counts. If 40 was the newest id when the correction began, count
    // 41 with a line for the same item and warehouse removes it. Bins are not compared. An item
    // without a remembered count falls back to Infinity, so no count is newer than that.
    const counts = await readCounts(owner, 25);
    return adjustments.filter(({ itemId, warehouseId }) =>
      counts.some(
        ({ id, inventoryMovements }) =>
          id! > (this.lastCounts.get(itemId) ?? Infinity) &&
          inventoryMovements?.some(line => line.itemId === itemId && line.warehouseId === warehouseId),
      ),
    );
  }

  private dropCounted(counted: readonly Adjustment[]) {
    // One item may have several corrections, so the set keeps its name from being listed twice.
    const ids = new Set(counted.map(({ itemId }) => itemId));
    const names = this.sorted.filter(({ id }) => ids.has(id)).map(({ item }) => item.name);
    // Nothing has been sent at this point. The corrections in question are taken out and the
    // stocks renewed, while the others wait for the next save.
    this.ledger.settle(counted);
    this.ledger.renew();
    this.dialogComponent.current?.present({
      title: fillText(texts.inventory_stock_counted, { names: names.join(', ') }),
    });
  }

  /** Others go on selling meanwhile, so the corrections are added to what there is by now. */
  handleSaveChanges = () => {
    const owner = session().getOwner();
    if (!owner) return;
    const { userId, businessId } = owner;
    const client = ConnectionManager.getInstance(InventoryApi);
    // The name ties tries of the same business together, or of the same user where there is no
    // business, so that a repeated save finds the one still open.
    const name = `stock corrections ${businessId ?? userId}`;
    const save = async () => {
      const adjustments = this.ledger.adjustments;
      // An earlier try may be a count itself, whose answer was lost.
      const counted = (await isOpen(name)) ? [] : await this.findCounted(owner, adjustments);
      // Returns nothing, which the callback below takes as a sign that no document was made.
      if (counted.length) return this.dropCounted(counted);
      const ids = [...new Set(adjustments.map(({ itemId }) => itemId))];
      // A ledger of its own takes the stocks of this moment, so the one on screen is not disturbed
      // if the save fails. With a correction of +3 on a displayed 10 and two sold meanwhile, the
      // count is 8 + 3 = 11 and not 13.
      const fresh = new StockLedger();
      fresh.load(ids, await readStocks(owner, ids));
      // The prices come from the loaded catalog, and an item that is not in it counts with 0.
      const prices = new Map(this.sorted.map(({ id, item }) => [id, toAmount(item.price)]));
      const count = countOf(adjustments, fresh, id => prices.get(id) ?? 0);
      const done = await once(client, name, adjustments, keyed => keyed.createInventory(userId, businessId, count));
      // Read after the booking, so these stocks already contain the new count.
      return { ...done, ids, stocks: await readStocks(owner, ids) };
    };
    this.act('StockTrayListView/handleSaveChanges', save, saved => {
      if (!saved) return;
      const { answer, about, isEarlier, ids, stocks } = saved;
      // The booked stocks go in before the corrections are taken out. In the other order the
      // ledger would briefly hold the old stocks without the corrections.
      this.ledger.load(ids, stocks);
      // Our own document is a count too. Unless its id is remembered, the next correction of these
      // items could be taken for one that a colleague has overtaken.
      for (const { itemId } of about) this.lastCounts.set(itemId, answer.id!);
      // Where an earlier try has counted, what was changed since is still to be saved.
      this.ledger.settle(about);
      EventManager.getInstance().dispatchEvent(EventType.INVENTORY_CHANGED, answer);
      // If an earlier try had booked +2 and the correction has since become +3, the answer is
      // about the +2 only. The rest is saved in another round, and the message waits until that
      // one is done.
      if (isEarlier && this.ledger.adjustments.length) this.later(0, this.handleSaveChanges);
      else this.toastComponent.current?.present(texts.inventory_stock_saved, 'positive');
    });
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  protected override day({ category }: StockItem) {
    // The list is grouped by category here. The summarized mode gives every row the same value, so
    // no category parts them.
    return this.state.mode === StockMode.SUMMARIZED ? '' : category;
  }

  row(stock: StockItem) {
    const { filter, mode, warehouses } = this.state;
    // Lines per warehouse make sense only while all warehouses are shown and there are at least
    // two. Otherwise they would repeat the total.
    const isSplit = filter.warehouseId === null && mode === StockMode.DETAILED && warehouses.length > 1;
    return new StockRow({
      stock,
      ledger: this.ledger,
      spot: filter,
      warehouses: isSplit ? warehouses : [],
      onPress: warehouses.length ? this.handleEditPress : this.openWarehouses,
      onStep: this.wide && warehouses.length ? this.handleStep : undefined,
    });
  }

  protected override menu() {
    const { mode } = this.state;
    const modes = MODES().map(([value, title, icon]) => ({
      ...{ title, icon, selected: value === mode },
      onPress: () => this.handleStockModePress(value),
    }));
    // The picker is looked up at the press, since it is mounted only with the board.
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
    const { warehouses, filter } = this.state;
    if (warehouses.length < 2 && !this.warehouse?.inventoryBins?.length) return null;
    const bins = this.warehouse?.inventoryBins ?? [];
    // The first choice carries null, the same value the filter uses for "everywhere", so it can be
    // handed on unchanged.
    const choices = (all: string, places: readonly { id: number | null; name: string | null }[]) => [
      { value: null, text: all },
      ...places.map(({ id, name }) => ({ value: id, text: name ?? '' })),
    ];
    return (
      <View style={this.wide && this.theme.row}>
        <ChoiceChips
          choices={choices(texts.word_all, warehouses)}
          value={filter.warehouseId}
          onChange={this.handleOnPressWarehouse}
          testID="inventory-stock-manager-warehouse"
        />
        {bins.length > 0 && (
          <ChoiceChips
            choices={choices(texts.inventory_bin_all, bins)}
            value={filter.binId}
            onChange={this.handleOnPressBin}
            testID="inventory-stock-manager-bin"
          />
        )}
      </View>
    );
  }

  override renderBoard() {
    // The sheets stand beside the board because the handlers reach them through refs. The save bar
    // gets the ledger itself and redraws on its own when that changes.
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
