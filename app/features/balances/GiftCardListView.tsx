/*
 * Shows gift cards page by page, with status chips, a search text, further filter fields and two
 * sort orders. The choices live in the state, and page() turns them into one search request, then
 * turns the cards it gets into balances, which are the rows of the parent list. Opening a row goes
 * on to the parent, and opening nothing brings up the sheet that makes new cards. That sheet sends
 * GIFT_CARDS_CHANGED, the event this list names as its own.
 */
import React from 'react';
import { BalancesApi } from '@/api/balances';
import { ConnectionManager } from '@/api/ConnectionManager';
import { getPrettyPlatformCardStatusAttributes } from '@/foundation/captions/loyaltyAttributes';
import { cleanFormatedNumbers } from '@/foundation/format/money';
import { type Owner, session } from '@/foundation/session';
import { giftCards } from '@/foundation/texts/giftCards';
import { textsOf } from '@/foundation/texts/Localization';
import type { Balance } from '@/models/loyalty/Balance';
import { type PlatformCard, PlatformCardStatus } from '@/models/loyalty/PlatformCard';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { Action } from '@/ui/archetypes/ActionSheet';
import type { FilterField } from '@/ui/archetypes/FilterSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import { BalanceList } from './BalanceList';
import GiftCardGenerateSelector from './GiftCardGenerateSelector';
import { balanceOfCard } from './giftCards';

const texts = textsOf(giftCards);

const { ACTIVE, FROZEN, BLOCKED, INACTIVE } = PlatformCardStatus;

interface Params {
  /** "amount" begins with the highest balance. */
  orderField?: string;
  /**
   * Read from the route for each page, with "desc" when it is missing. The menu changes the field
   * and leaves the direction alone.
   */
  orderDirection?: 'asc' | 'desc';
}
interface Filter {
  /**
   * Null stands for cards of any status, and is the value of the first chip.
   */
  status: PlatformCardStatus | null;
  orderField: string;
}

/** The gift cards of the house. */
class GiftCardListView extends BalanceList<Filter, ScreenProps<Params>> {
  /**
   * The same test ID for every row, so tests have to tell rows apart by position or text.
   */
  protected readonly rowTestID = 'gift-card-list-card';
  private generator = React.createRef<InstanceType<typeof GiftCardGenerateSelector>>();

  about() {
    return {
      name: 'GiftCardListView',
      title: texts.gift_cards_title,
      testID: 'gift-card-list',
      empty: texts.gift_cards_list_empty,
      emptyText: texts.gift_cards_list_empty_text,
      icon: 'gift-outline',
      add: texts.gift_cards_generate_title,
      event: 'GIFT_CARDS_CHANGED',
      table: true,
      lineFrom: 94,
    } as const;
  }

  /**
   * The start of the filter. A route with orderField "amount" opens the list by balance, and a
   * route without one opens it by "created_at".
   */
  protected override noFilter() {
    return { status: null, orderField: this.props.route.params?.orderField ?? 'created_at' };
  }

  /**
   * Reads one page. The result can be shorter than the limit although the cloud sent a full page,
   * because cards without a balance are dropped at the end.
   */
  async page({ userId, businessId }: Owner, from: number, limit: number) {
    const { search, filter, advanced } = this.state;
    // The search text is tried as number and as code at once, and takes the place of both advanced
    // fields: " 1234 " sends "1234" twice. Spaces alone trim to an empty text, and then the
    // advanced fields count again.
    const text = search.trim();
    // The limits are typed as text, so they are read in the session's currency first. An empty or
    // missing field becomes null, which is no limit, whereas a typed "0" is a text and is read as
    // an amount.
    const amountOf = (typed?: string) => (typed ? cleanFormatedNumbers(typed, session().getCurrency()) : null);
    const { cards } = await ConnectionManager.getInstance(BalancesApi).searchGiftPlatformCards(userId, businessId, {
      from,
      limit,
      cardNumber: text || advanced.cardNumber,
      code: text || advanced.code,
      status: filter.status,
      minAmount: amountOf(advanced.minAmount),
      maxAmount: amountOf(advanced.maxAmount),
      startCreatedAt: advanced.created?.from,
      endCreatedAt: advanced.created?.to,
      orderField: filter.orderField,
      orderDirection: this.props.route.params?.orderDirection ?? 'desc',
    });
    // An empty list in place of a missing balance lets flatMap leave that card out, so rows need
    // no check for null.
    return cards.flatMap((card: PlatformCard) => balanceOfCard(card) ?? []);
  }

  protected override canAdd() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  /**
   * Null is the wish to add: it opens the generator and not a balance.
   */
  override open(balance: Balance | null) {
    if (balance) super.open(balance);
    else this.generator.current?.present();
  }

  protected override filters() {
    // The order of this array is the order of the chips after "all". Text and colour come from the
    // shared status captions, as on the summary.
    const choices = [ACTIVE, FROZEN, BLOCKED, INACTIVE].map(value => {
      const { text, color } = getPrettyPlatformCardStatusAttributes(value);
      return { value, text, color };
    });
    return (
      <ChoiceChips
        choices={[{ value: null, text: texts.word_all }, ...choices]}
        value={this.state.filter.status}
        onChange={status => this.choose({ status })}
        testID="gift-card-list-status"
      />
    );
  }

  /**
   * The names are the keys that page() reads from the advanced filter. A name changed here alone
   * would leave its field without effect. The dates field yields a pair, read there as from and
   * to.
   */
  protected override filterFields(): FilterField[] {
    return [
      { kind: 'text', name: 'cardNumber', label: texts.gift_cards_number, keyboardType: 'number-pad' },
      { kind: 'text', name: 'code', label: texts.gift_cards_code },
      { kind: 'text', name: 'minAmount', label: texts.gift_cards_min, keyboardType: 'decimal-pad' },
      { kind: 'text', name: 'maxAmount', label: texts.gift_cards_max, keyboardType: 'decimal-pad' },
      { kind: 'dates', name: 'created', label: texts.gift_cards_created },
    ];
  }

  /**
   * Both entries set the sort field alone, so a chosen status stays. The values go to the cloud as
   * they are.
   */
  protected override menu(): Action[] {
    return [
      {
        title: texts.gift_cards_newest,
        icon: 'sort-calendar-descending',
        onPress: () => this.choose({ orderField: 'created_at' }),
      },
      {
        title: texts.gift_cards_highest,
        icon: 'sort-numeric-descending',
        onPress: () => this.choose({ orderField: 'amount' }),
      },
    ];
  }

  /**
   * The sheet has to be mounted beside the board, or the ref that open() uses would be empty and
   * adding would do nothing.
   */
  override renderBoard() {
    return (
      <>
        {super.renderBoard()}
        <GiftCardGenerateSelector ref={this.generator} />
      </>
    );
  }
}

export default withAppearance(GiftCardListView);
