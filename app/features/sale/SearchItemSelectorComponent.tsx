import { ManagedComponent } from '@/ui/ManagedComponent';
import type { LinesContext, PickerOpening, PickerProps } from './picker/PickerProps';

/** Where catalog items are chosen: beside the cart of a wide screen, or as a sheet over any other. */
class SearchItemSelectorComponent extends ManagedComponent<PickerProps> {
  /** Opens the sheet on these lines. */
  present(_opening: PickerOpening = {}) {}

  /** The caller's lines have changed. They are taken over and not sent back. */
  updateProducts(_context: LinesContext) {}

  /** Adds the item with the scanned code, or asks which one is meant. */
  loadItemFromBarcode(_code: string) {}

  /** Hands over what still waits for its pause. Call it before the order is saved or the layout changes. */
  flush() {}
}

export default SearchItemSelectorComponent;
