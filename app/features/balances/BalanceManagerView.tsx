import { BalancesApi } from '@/api/balances';
import { ConnectionManager } from '@/api/ConnectionManager';
import { getBalanceTypeAttributes } from '@/foundation/captions/loyaltyAttributes';
import { type Owner, session } from '@/foundation/session';
import { balances } from '@/foundation/texts/balances';
import { textsOf } from '@/foundation/texts/Localization';
import { type Balance, BalanceType } from '@/models/loyalty/Balance';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { PagedList } from '@/ui/archetypes/PagedList';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import type { CardLook } from '@/ui/parts/CardFace';
import BalanceCellComponent from './BalanceCellComponent';
import { readCardLook, USUAL_LOOK } from './cardLook';
import { movementsOf } from './giftCards';

const texts = textsOf(balances);

/** What customers have with the house. */
const TYPES = [
  BalanceType.CUSTOMER_GIFT_CARD_BALANCE,
  BalanceType.CUSTOMER_COUPON_BALANCE,
  BalanceType.CUSTOMER_LOYALTY_ORDER_AMOUNT_BALANCE,
  BalanceType.CUSTOMER_LOYALTY_ORDER_COUNT_BALANCE,
  BalanceType.CUSTOMER_LOYALTY_VISIT_BALANCE,
];

/** What customers have to their credit: gift cards and points. */
class BalanceManagerView extends PagedList<Balance, { type: BalanceType | null }, ScreenProps, { look: CardLook }> {
  about() {
    return {
      name: 'BalanceManagerView',
      title: texts.balances_title,
      testID: 'balance-manager',
      empty: texts.balances_empty_title,
      emptyText: texts.balances_empty_text,
      icon: 'wallet-outline',
      event: 'GIFT_CARDS_CHANGED',
      table: true,
      lineFrom: 94,
    } as const;
  }

  protected override noFilter() {
    return { type: null };
  }
  protected override extra() {
    return { look: USUAL_LOOK };
  }
  protected override hasSearch() {
    return false;
  }
  protected override canAdd() {
    return false;
  }
  protected override pageSize() {
    return 20;
  }

  override componentDidMount() {
    super.componentDidMount();
    const owner = session().getOwner();
    if (owner) readCardLook(owner).then(look => this.setState({ look }));
  }

  page({ userId, businessId }: Owner, from: number, limit: number) {
    const { type } = this.state.filter;
    return ConnectionManager.getInstance(BalancesApi).retrieveBalances(userId, businessId, {
      ...(type ? { type } : { types: TYPES.join(',') }),
      from,
      limit,
      orderField: 'created_at',
      orderDirection: 'desc',
    });
  }

  row(balance: Balance) {
    return new BalanceCellComponent({
      balance,
      look: this.state.look,
      wide: this.wide,
      onPress: this.press,
      testID: 'balance-manager-balance',
    });
  }

  open(balance: Balance | null) {
    if (balance) navigate(this.props.navigation, Screens.BALANCE_MOVEMENTS, movementsOf(balance));
  }

  protected override filters() {
    const choices = TYPES.map(value => ({ value, text: getBalanceTypeAttributes(value).text }));
    return (
      <ChoiceChips
        choices={[{ value: null, text: texts.word_all }, ...choices]}
        value={this.state.filter.type}
        onChange={type => this.choose({ type })}
        testID="balance-manager-type"
      />
    );
  }
}

export default withAppearance(BalanceManagerView);
