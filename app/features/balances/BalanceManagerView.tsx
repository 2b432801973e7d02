/*
 * Lists the balances of a business's customers, twenty to a page, with chips that narrow them to
 * one type. The chosen type lives in the filter, which page() reads for each request; rows, card
 * look and navigation come from BalanceList. TYPES feeds both the chips and the request without a
 * choice, so the two cover the same kinds.
 */
import { BalancesApi } from '@/api/balances';
import { ConnectionManager } from '@/api/ConnectionManager';
import { getBalanceTypeAttributes } from '@/foundation/captions/loyaltyAttributes';
import type { Owner } from '@/foundation/session';
import { balances } from '@/foundation/texts/balances';
import { textsOf } from '@/foundation/texts/Localization';
import { BalanceType } from '@/models/loyalty/Balance';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import { BalanceList } from './BalanceList';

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
class BalanceManagerView extends BalanceList<{ type: BalanceType | null }> {
  protected readonly rowTestID = 'balance-manager-balance';

  /**
   * The event is the one that BalanceMovementsView dispatches after it has changed or deleted a
   * card.
   */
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

  /**
   * Null stands for no choice, and is also the value of the first chip.
   */
  protected override noFilter() {
    return { type: null };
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

  page({ userId, businessId }: Owner, from: number, limit: number) {
    const { type } = this.state.filter;
    // One of type and types is sent, not both: a chosen chip sends its type alone, no choice sends
    // the five of TYPES joined by commas. Without that list the request would not say which kinds
    // this screen is for.
    return ConnectionManager.getInstance(BalancesApi).retrieveBalances(userId, businessId, {
      ...(type ? { type } : { types: TYPES.join(',') }),
      from,
      limit,
      orderField: 'created_at',
      orderDirection: 'desc',
    });
  }

  protected override filters() {
    // A type added to TYPES gets its chip here without further work, with the caption that the
    // rows use too.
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
