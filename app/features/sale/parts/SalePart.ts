import type { Palette } from '@/foundation/palette';
import type { Order } from '@/models/orders/Order';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import type { SaleScreen } from '../SaleScreen';
import type { TotalsState } from '../TotalsCycle';

/** One of the things that are done now and then with a sale, behind the till's one button for them. */
export interface SaleAction {
  title: string;
  /** What is chosen already. */
  subtitle?: string | null;
  icon: string;
  color: keyof Palette;
  onPress: () => void;
}

export interface SalePartProps {
  /** As it stands now. A part changes it with `till.change`. */
  order: Order;
  /** How far the cloud has got with its totals. */
  totals: TotalsState;
  till: SaleScreen;
}

/**
 * What goes with a sale besides its lines, each in a file of its own: `render` draws its line in the cart, if there is
 * something to say, and its sheets; `actions` are its entries in the menu. `Note` is a whole one.
 */
export abstract class SalePart<State = object> extends ManagedComponent<SalePartProps, State> {
  /** Who and what a sale is for stands above the lines of the cart; what changes or explains it, below them. */
  static readonly isAboveLines: boolean = false;

  /** Read each time the menu is drawn. */
  actions(): SaleAction[] {
    return [];
  }
}
