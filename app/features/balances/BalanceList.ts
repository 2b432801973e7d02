/*
 * Common ground of the paged screens that list balances. Rows are drawn with the usual card look
 * until the shop's own has been read, and a press opens the movements of that balance. A subclass
 * supplies the pages, the filter and the test id of its rows.
 */
import { session } from '@/foundation/session';
import type { Balance } from '@/models/loyalty/Balance';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { PagedList } from '@/ui/archetypes/PagedList';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import type { CardLook } from '@/ui/parts/CardFace';
import BalanceCellComponent from './BalanceCellComponent';
import { readCardLook, USUAL_LOOK } from './cardLook';
import { movementsOf } from './giftCards';

/** Balances in the colours of the shop's cards. A press shows what has moved one. */
export abstract class BalanceList<Filter extends object, P extends ScreenProps = ScreenProps> extends PagedList<
  Balance,
  Filter,
  P,
  { look: CardLook }
> {
  protected abstract readonly rowTestID: string;

  protected override extra() {
    return { look: USUAL_LOOK };
  }

  override componentDidMount() {
    // The list's own mounting comes first; the look arrives later through setState. Without an
    // owner the usual look stays.
    super.componentDidMount();
    const owner = session().getOwner();
    if (owner) readCardLook(owner).then(look => this.setState({ look }));
  }

  row(balance: Balance) {
    return new BalanceCellComponent({
      balance,
      look: this.state.look,
      wide: this.wide,
      onPress: this.press,
      testID: this.rowTestID,
    });
  }

  /**
   * Null is ignored, since there is no balance to show movements of.
   */
  open(balance: Balance | null) {
    if (balance) navigate(this.props.navigation, Screens.BALANCE_MOVEMENTS, movementsOf(balance));
  }
}
