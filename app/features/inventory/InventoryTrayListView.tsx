/*
 * Lists the stock documents page by page, newest first, under day headings, with chips to narrow
 * them to one type. The chosen type lives in the filter state: `filters` sets it through `choose`,
 * and `page` reads it for each request. Pressing a document opens its summary, while adding opens
 * an empty form. A camera button reaches the delivery note picker through a ref, and the picker in
 * turn borrows this screen's `act` and dialog.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { InventoryApi } from '@/api/inventory';
import { getInventoryTypeAttributes } from '@/foundation/captions/inventoryAttributes';
import { EventAction } from '@/foundation/EventManager';
import { getPrettyDateForTitle } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import type { Owner } from '@/foundation/session';
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { type Inventory, InventoryType } from '@/models/inventory/Inventory';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { PagedList } from '@/ui/archetypes/PagedList';
import { withAppearance } from '@/ui/base/BaseComponent';
import IconButton from '@/ui/controls/IconButton';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import DeliveryNotePicker from './DeliveryNotePicker';
import { inventoryRow } from './inventoryRow';

const texts = textsOf(inventoryRecords);
/**
 * Serves both the request and the chips, so a type added to the enum turns up in both, in the
 * order of the enum.
 */
const TYPES = Object.values(InventoryType);

/** Whatever has changed the stock, day by day. */
class InventoryTrayListView extends PagedList<Inventory, { type: InventoryType | null }> {
  /**
   * Empty until `renderBoard` has mounted the picker, which is why the camera button calls it with
   * `?.`.
   */
  private note = React.createRef<DeliveryNotePicker>();

  about() {
    return {
      name: 'InventoryTrayListView',
      title: texts.inventory_documents,
      testID: 'inventory-movements',
      empty: texts.inventory_documents_empty,
      emptyText: texts.inventory_documents_empty_text,
      icon: 'swap-vertical',
      add: texts.inventory_movement_add,
      event: 'INVENTORY_CHANGED',
      table: true,
      lineFrom: 80,
    } as const;
  }

  protected override noFilter() {
    // Null stands for every type. It matches the value of the "all" chip, so that chip is the one
    // selected at the start.
    return { type: null };
  }
  protected override pageSize() {
    return 20;
  }
  protected override hasSearch() {
    return false;
  }

  page({ userId, businessId }: Owner, from: number, limit: number) {
    // Without a chosen type the request names all types, joined by commas, instead of leaving the
    // parameter out. `from` and `limit` mark the window, so with pages of 20 a second page would
    // start at 20.
    return ConnectionManager.getInstance(InventoryApi).retrieveInventories(userId, businessId, {
      types: this.state.filter.type ?? TYPES.join(','),
      orderField: 'created_at',
      orderDirection: 'desc',
      from,
      limit,
    });
  }

  protected override changed(inventory: Inventory | null, action: EventAction) {
    // A document that arrives with `deletedAt` set is treated as a deletion whatever action was
    // announced, so it does not stay in the list as an updated one. Null keeps the announced
    // action.
    super.changed(inventory, inventory?.deletedAt ? EventAction.DELETE : action);
  }

  protected override day({ createdAt }: Inventory) {
    // The date is moved to shop time before it is turned into a heading, so the day is the shop's
    // and not the device's.
    return getPrettyDateForTitle(inShop(createdAt));
  }

  row(inventory: Inventory) {
    return inventoryRow(inventory, { onPress: this.press, testID: 'inventory-movements-document' });
  }

  open(inventory: Inventory | null) {
    const { navigation } = this.props;
    // Null means a new document, and the form then opens without any parameters.
    if (!inventory) navigate(navigation, Screens.INVENTORY_MOVEMENT_DETAIL, {});
    else navigate(navigation, Screens.INVENTORY_MOVEMENT_SUMMARY, { inventorySerialized: inventory.getSerialized() });
  }

  protected override buttons() {
    return (
      <IconButton
        icon="camera-outline"
        label={texts.inventory_from_file}
        accent
        onPress={() => this.note.current?.handleOnPressCamera()}
        testID="inventory-movements-camera"
      />
    );
  }

  override renderBoard() {
    // The picker is added beside the inherited board, not in place of it. It must stay mounted
    // here for the camera button to have something to call.
    return (
      <>
        {super.renderBoard()}
        <DeliveryNotePicker
          ref={this.note}
          navigation={this.props.navigation}
          act={(tag, run, done) => this.act(tag, run, done)}
          say={title => this.dialogComponent.current?.present({ title })}
        />
      </>
    );
  }

  protected override filters() {
    const choices = TYPES.map(value => ({ value, text: getInventoryTypeAttributes(value).text }));
    return (
      <ChoiceChips
        choices={[{ value: null, text: texts.word_all }, ...choices]}
        value={this.state.filter.type}
        onChange={type => this.choose({ type })}
        testID="inventory-movements-type"
      />
    );
  }
}

export default withAppearance(InventoryTrayListView);
