/*
 * Turns a photographed or chosen file into an inventory draft. The camera handler loads the
 * warehouses, keeps the id of the default one and opens the picker; the resolved file is then sent
 * with that id, and the draft travels to the summary screen as JSON. Both requests run through
 * act, which belongs to the surrounding screen. The handler has to come before the picker, since
 * it fills warehouseId.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import type { Upload } from '@/api/core/forms';
import { InventoryApi } from '@/api/inventory';
import { readable } from '@/features/documents/readable';
import { ItemManager } from '@/features/draft/caches/ItemManager';
import { session } from '@/foundation/session';
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { getDefaultPlace } from '@/models/inventory/Warehouse';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import PickerSelectorComponent from '@/ui/sheets/PickerSelectorComponent/PickerSelectorComponent';

const texts = textsOf(inventoryRecords);

interface DeliveryNotePickerProps {
  navigation: Navigation;
  /** Runs a command of the screen around it, once at a time and under its overlay. */
  act: <T>(tag: string, run: () => Promise<T>, done: (answer: T) => void) => void;
  say: (title: string) => void;
}

/** Lets somebody photograph a delivery note, or choose it as a PDF, and shows what the cloud has read there. */
export default class DeliveryNotePicker extends React.Component<DeliveryNotePickerProps> {
  private picker = React.createRef<InstanceType<typeof PickerSelectorComponent>>();
  /**
   * Carries the default warehouse from the press to the resolved file. It is written anew at each
   * press that gets an answer, and is null if there is no default.
   */
  private warehouseId: number | null = null;

  handleOnPressCamera = () => {
    const owner = session().getOwner();
    if (!owner) return;
    const ask = () => ItemManager.getInstance().getWarehouses(owner.userId, owner.businessId);
    this.props.act('DeliveryNotePicker/handleOnPressCamera', ask, warehouses => {
      this.warehouseId = getDefaultPlace(warehouses)?.id ?? null;
      if (this.warehouseId) this.picker.current?.present();
      else navigate(this.props.navigation, Screens.WAREHOUSE_MANAGER, {}); // which says why one is needed
    });
  };

  private handleOnPickerResolved = (file: Upload) => {
    const { act, say, navigation } = this.props;
    // Asked again rather than kept from the press, since choosing a file takes time and the
    // session may have changed meanwhile.
    const owner = session().getOwner();
    if (!owner) return;
    const read = () =>
      readable(
        ConnectionManager.getInstance(InventoryApi).generateInventoryFromFile(
          owner.userId,
          owner.businessId,
          file,
          this.warehouseId,
        ),
      );
    act('DeliveryNotePicker/handleOnPickerResolved', read, draft => {
      // Only a draft with both lists empty counts as empty: lines without an item can still be
      // given one on the summary screen.
      if (!draft.movements.length && !draft.unmatched.length) say(texts.inventory_from_file_empty);
      else navigate(navigation, Screens.INVENTORY_FROM_FILE_SUMMARY, { draftSerialized: JSON.stringify(draft) });
    });
  };

  override render() {
    return (
      <PickerSelectorComponent
        ref={this.picker}
        title={texts.inventory_from_file}
        allowDocuments
        keepOriginalMedia
        onPickerResolved={this.handleOnPickerResolved}
        testID="inventory-from-file-picker"
      />
    );
  }
}
