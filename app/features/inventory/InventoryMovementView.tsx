/*
 * Runs the form for a stock document: a type, a reference, comments and lines of goods. The type
 * comes first, since the lines are built from it; items then arrive from the picker, a scanned
 * code or the route params, and are edited in the same line sheet. The draft in the state is the
 * shared record: handlers derive a new draft from it, and steps that need the result wait for the
 * `setState` callback. `problem` and `consequence` examine the draft, `save` creates or updates,
 * and `announce` and `leave` work with the saved document.
 */
import { addDays } from 'date-fns/addDays';
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { InventoryApi } from '@/api/inventory';
import { ItemManager } from '@/features/draft/caches/ItemManager';
import { findExactBarcodeMatch } from '@/features/picker/codes';
import SearchItemSelectorComponent from '@/features/picker/SearchItemSelectorComponent/SearchItemSelectorComponent';
import { getInventoryTypeAttributes } from '@/foundation/captions/inventoryAttributes';
import { EventManager, type EventPayload, EventType } from '@/foundation/EventManager';
import { formatDateHour, formatDateYear } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import { error } from '@/foundation/logs/errors';
import { type Owner, session } from '@/foundation/session';
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { sale } from '@/foundation/texts/sales/sale';
import type { Item, ItemSerialized } from '@/models/catalog/Item';
import {
  Inventory,
  type InventorySerialized,
  InventoryType,
  isTransferInventoryType,
} from '@/models/inventory/Inventory';
import type { InventoryMovement } from '@/models/inventory/InventoryMovement';
import type { Warehouse } from '@/models/inventory/Warehouse';
import { navigate, navigatePastStockSteps } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import PressField from '@/ui/controls/PressField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import Section from '@/ui/parts/Section';
import MovementRow from './MovementRow';
import MovementSheet from './MovementSheet';
import { cameBilled, changeType, linesFor, problemOf, usualPlaces, withoutLine } from './movements';

const texts = textsOf(inventoryRecords, sale);

interface Params {
  /** A saved document, or one that was read from a paper and still has to be saved. */
  inventorySerialized?: InventorySerialized;
  /** A new document is about this item. */
  itemSerialized?: ItemSerialized;
}

interface Extra {
  warehouses: Warehouse[];
  /** Nobody has told yet where goods lie. */
  lacksWarehouse: boolean;
}

/** Goods and their bill are seldom further apart. */
const BILL_DAYS = 45;

/** What people do most comes first. */
const TYPES = [
  InventoryType.PURCHASE,
  InventoryType.OPENING_BALANCE,
  InventoryType.TRANSFER,
  InventoryType.DAMAGE_LOSS,
  InventoryType.RETURN,
  InventoryType.ADJUSTMENT,
  InventoryType.SALE,
];

/** What has come, gone or been counted, as a document. */
class InventoryMovementView extends RecordForm<Inventory, ScreenProps<Params>, Extra> {
  private types = React.createRef<InstanceType<typeof ActionSheet>>();
  private picker = React.createRef<InstanceType<typeof SearchItemSelectorComponent>>();
  private lineSheet = React.createRef<InstanceType<typeof MovementSheet>>();

  about() {
    return {
      name: 'InventoryMovementView',
      title: this.isNew ? texts.inventory_movement_add : `${texts.inventory_movement_edit} #${this.record.id}`,
      testID: 'inventory-movement-detail',
    };
  }

  protected override extra(): Extra {
    // `lacksWarehouse` turns true only when a load has answered with an empty list. A slow or
    // failed first load therefore does not send anyone to the warehouse page.
    return { warehouses: [], lacksWarehouse: false };
  }
  begin() {
    return this.props.route.params?.inventorySerialized?.deserialize() ?? new Inventory();
  }
  protected override askBeforeLeaving() {
    return true;
  }

  override componentDidMount() {
    super.componentDidMount();
    this.listen(EventType.WAREHOUSE_CHANGED, () => this.loadWarehouses());
    this.listenInFront(EventType.SCANNER_RECEIVE_CHANGED, this.handleOnCode);
    this.loadWarehouses();
    // Without a type no line can be added, so the type sheet opens by itself. The zero delay lets
    // this method finish before the sheet is asked for.
    if (!this.record.type) this.later(0, this.handleOnPressType);
  }

  private async loadWarehouses() {
    const owner = session().getOwner();
    // Taken before the request starts and asked again after it. The load runs on mount and again
    // when warehouses change, so two can overlap; an answer that is no longer current is dropped.
    const isCurrent = this.turn('warehouses');
    if (!owner) return;
    try {
      const warehouses = await ItemManager.getInstance().getWarehouses(owner.userId, owner.businessId);
      if (isCurrent()) this.setState({ warehouses, lacksWarehouse: !warehouses.length });
    } catch (failure) {
      // The failure is logged and the state stays as it was, so the form goes on with the
      // warehouses it had.
      error('InventoryMovementView/loadWarehouses', failure);
    }
  }

  // What people do -------------------------------------------------------------------------------------------------------

  handleOnPressType = () =>
    this.types.current?.present({
      title: texts.inventory_kind,
      actions: TYPES.map(type => {
        const { text, icon } = getInventoryTypeAttributes(type);
        const selected = type === this.state.draft.type;
        return { title: text, icon, selected, onPress: () => this.handleOnSetInventoryType(type) };
      }),
    });

  private handleOnSetInventoryType = (type: InventoryType) => {
    const { draft, lacksWarehouse } = this.state;
    // That page says why one is needed.
    if (lacksWarehouse) return navigate(this.props.navigation, Screens.WAREHOUSE_MANAGER, {});
    // The item from the params is added in the callback, when the draft already carries the type
    // that decides its lines. This needs a new document without lines, so picking another type
    // later does not add the item a second time.
    this.setState({ draft: changeType(draft, type) }, () => {
      const item = this.props.route.params?.itemSerialized?.deserialize();
      if (item && this.isNew && !this.state.draft.inventoryMovements?.length) this.handleOnPressItem(item);
    });
  };

  handleOnPressAddProduct = () => {
    const { draft } = this.state;
    if (!draft.type) this.handleOnPressType();
    else this.picker.current?.present({ inventory: draft });
  };

  private handleOnPressItem = (item: Item) => {
    const { draft, warehouses } = this.state;
    const { from, into } = usualPlaces(draft, warehouses);
    // `linesFor` gives a list, and the whole of it joins the draft. The sheet opens on the first
    // line, and only in the callback, because `handleOnPressMovement` looks up a transfer's
    // partner through the draft in the state.
    const lines = linesFor(item, draft.type, from, into);
    this.picker.current?.handleOnPressConfirm();
    this.setState(
      { draft: draft.copyWith({ inventoryMovements: [...(draft.inventoryMovements ?? []), ...lines] }) },
      () => this.handleOnPressMovement(lines[0]),
    );
  };

  /** Whoever unpacks a delivery scans one item after the other, and types how much there is of each. */
  private handleOnCode = ({ code }: EventPayload<'SCANNER_RECEIVE_CHANGED'>) => {
    // The page was opened for one item, so a scan must not bring in another.
    if (this.props.route.params?.itemSerialized) return;
    if (!this.state.draft.type) return this.handleOnPressType();
    this.lineSheet.current?.finish();
    // The empty update changes nothing itself; its callback runs after the updates already queued,
    // so the draft read there includes what `finish` may have set.
    this.setState({}, () => {
      const lines = this.state.draft.getMovementsForDisplay();
      const known = findExactBarcodeMatch(
        lines.flatMap(({ item }) => item ?? []),
        code.trim(),
      );
      // An item already on the document reopens its line, so that its count is changed rather than
      // a second line added. A code that matches none of the lines goes to the picker for a
      // lookup.
      const line = lines.find(({ itemId }) => itemId === known?.id);
      if (line) this.handleOnPressMovement(line);
      else this.picker.current?.loadItemFromBarcode(code);
    });
  };

  private handleOnUnknownCode = (code: string) =>
    this.toastComponent.current?.present(fillText(texts.sale_code_unknown, { code }));

  private handleOnPressMovement = (line: InventoryMovement) => {
    const { draft, warehouses } = this.state;
    // Expects a type to be set. Only a transfer has a partner line that is edited together with
    // this one; for other types `into` is null.
    const type = draft.type!;
    const into = isTransferInventoryType(type) ? draft.getTransferPartner(line) : null;
    this.lineSheet.current?.present({ type, line, into, warehouses }, ([changed, goal]) => {
      const changes = [changed, goal].filter(one => one !== null);
      // The lines are read afresh, since the draft may have moved on while the sheet was open.
      // Changed lines replace those with the same `reference` and keep their place: A, B, C with
      // changes to A and B becomes A', B', C. A null `goal` is filtered out, and a line removed in
      // the meantime is not brought back.
      const lines = this.state.draft.inventoryMovements ?? [];
      const inventoryMovements = lines.map(one => changes.find(({ reference }) => reference === one.reference) ?? one);
      this.change({ inventoryMovements });
    });
  };

  private handleOnRemove = (line: InventoryMovement) => this.setState({ draft: withoutLine(this.state.draft, line) });

  protected override problem(draft: Inventory) {
    const key = problemOf(draft);
    return key && texts[key];
  }

  /**
   * The shelves would be filled twice on paper by a delivery note that two people photograph, and by one whose bill came
   * first and has added the goods.
   */
  protected override async consequence({ userId, businessId }: Owner, draft: Inventory) {
    const { type, inventoryMovements } = draft;
    const reference = draft.reference?.trim() ?? '';
    // Only a new purchase is checked. An existing one could be found by its own reference and be
    // reported as its own double.
    if (!this.isNew || type !== InventoryType.PURCHASE) return null;
    const client = ConnectionManager.getInstance(InventoryApi);
    // `asked` is spread last, so its fields win over `types` and `from`.
    const find = (asked: object) => client.retrieveInventories(userId, businessId, { types: type, from: 0, ...asked });
    // A reference of spaces is trimmed to nothing and skips this request. Otherwise one match is
    // enough for a text, and the second check is not made.
    const [known] = reference ? await find({ reference, limit: 1 }) : [];
    if (known)
      return fillText(texts.inventory_reference_known, { reference, date: formatDateHour(inShop(known.createdAt)) });
    // Ids are joined by commas, so items 3 and 7 become `3,7`. The search reaches back 45 days
    // from now, not from a date on the document, and without a `bill` in the result there is
    // nothing to tell.
    const itemId = inventoryMovements?.map(line => line.itemId).join();
    const { goods, bill } = cameBilled(draft, await find({ itemId, startCreatedAt: addDays(new Date(), -BILL_DAYS) }));
    if (!bill) return null;
    const names = goods.map(({ item }) => item?.name).join(', ');
    return fillText(texts.inventory_came_billed, { date: formatDateYear(inShop(bill.createdAt)), goods: names });
  }

  save({ userId, businessId }: Owner, draft: Inventory) {
    const client = ConnectionManager.getInstance(InventoryApi);
    return this.isNew
      ? client.createInventory(userId, businessId, draft)
      : client.updateInventory(userId, businessId, draft);
  }

  protected override announce(saved: Inventory) {
    // The stock overview names this event in its own `about`, so the two must stay in step.
    EventManager.getInstance().dispatchEvent(EventType.INVENTORY_CHANGED, saved);
  }

  /** What was read from a paper is done with, so the way back leads past it. */
  protected override leave(saved: Inventory) {
    navigatePastStockSteps(this.props.navigation, Screens.INVENTORY_MOVEMENT_SUMMARY, {
      inventorySerialized: saved.getSerialized(),
    });
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  fields() {
    const { draft } = this.state;
    // Rows come from `getMovementsForDisplay`, not from the raw lines, and a transfer's partner
    // reaches its row through `into`. `reference` is the key here and also what edits are matched
    // by, so it must differ from line to line.
    const rows = draft.getMovementsForDisplay();
    return (
      <>
        <Section fields>
          <PressField
            text={draft.type ? getInventoryTypeAttributes(draft.type).text : ''}
            placeholder={texts.inventory_kind}
            onPress={this.handleOnPressType}
            testID="inventory-movement-detail-type"
          />
          <TextInputComponent {...this.bind('reference')} placeholder={texts.inventory_reference} />
          <TextInputComponent {...this.bind('comments')} placeholder={texts.inventory_comments} />
        </Section>
        <Section
          title={texts.inventory_movement_detail}
          // Whoever comes from the page of an item writes of that one.
          onPress={this.props.route.params?.itemSerialized ? undefined : this.handleOnPressAddProduct}
          testID="inventory-movement-detail-add-product"
        >
          {rows.map(line => (
            <MovementRow
              key={line.reference}
              movement={line}
              inventoryType={draft.type}
              into={draft.getTransferPartner(line)}
              onPress={this.handleOnPressMovement}
              onRemove={this.handleOnRemove}
              testID="inventory-movement-detail-edit-movement"
            />
          ))}
          {!rows.length && (
            <EmptySectionComponent icon="format-list-bulleted" title={texts.inventory_movement_empty_text} />
          )}
        </Section>
        <ActionSheet ref={this.types} testID="inventory-movement-detail-types" />
        <MovementSheet ref={this.lineSheet} testID="inventory-movement-detail-line" />
        <SearchItemSelectorComponent
          ref={this.picker}
          navigation={this.props.navigation}
          inventory
          singleSelect
          cashDiscounts={false}
          nothing={{ title: texts.inventory_stock_empty, subtitle: texts.inventory_stock_empty_text }}
          businessId={session().getOwner()?.businessId}
          userId={session().getOwner()?.userId}
          onPressItem={this.handleOnPressItem}
          onUnknownCode={this.handleOnUnknownCode}
          testIDPrefix="inventory-movement-detail-items"
        />
      </>
    );
  }
}

export default withAppearance(InventoryMovementView);
