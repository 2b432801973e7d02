/*
 * Gathers the state of a house's gift cards on one page: key figures, a donut of statuses, bars by
 * month, the highest balances and the newest cards. One fetch brings the summary, the newest cards
 * and the card look together, and sections() lays them out, or puts a single offer in their place
 * while there are no cards. Presses lead to the list, already sorted to match, or to the movements
 * of one balance. The sheet for new cards stands outside the sections and is opened from the
 * floating button.
 */
import React from 'react';
import { View } from 'react-native';
import { BalancesApi } from '@/api/balances';
import { ConnectionManager } from '@/api/ConnectionManager';
import { getPrettyPlatformCardStatusAttributes } from '@/foundation/captions/loyaltyAttributes';
import { getShortMonthOfDate } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { type Owner, session } from '@/foundation/session';
import { balances } from '@/foundation/texts/balances';
import { giftCards } from '@/foundation/texts/giftCards';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { sumOf, toAmount } from '@/models/amounts';
import type { Balance } from '@/models/loyalty/Balance';
import type { GiftCardSummary } from '@/models/loyalty/GiftCardSummary';
import { type PlatformCard, PlatformCardStatus } from '@/models/loyalty/PlatformCard';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { Action } from '@/ui/archetypes/ActionSheet';
import { Overview, type OverviewSection } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import BarCard from '@/ui/charts/BarCard';
import DonutCard from '@/ui/charts/DonutCard';
import FigureTiles from '@/ui/lists/FigureTiles';
import type { CardLook } from '@/ui/parts/CardFace';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import Section from '@/ui/parts/Section';
import BalanceCellComponent from './BalanceCellComponent';
import { readCardLook } from './cardLook';
import GiftCardGenerateSelector from './GiftCardGenerateSelector';
import { balanceOfCard, movementsOf } from './giftCards';

const texts = textsOf(giftCards, balances);

const { FROZEN, BLOCKED } = PlatformCardStatus;
/**
 * The search behind the block of recent cards. openList() goes to a list that sorts the same way
 * by default, so the link continues what the block begins.
 */
const NEWEST = { limit: 10, orderField: 'created_at', orderDirection: 'desc' } as const;

/**
 * What one load brings. The parts are set together, so the figures and the cards below them come
 * from the same round of requests.
 */
interface Data {
  summary: GiftCardSummary;
  /**
   * Cards as the cloud sends them. Some may have no balance, and renderCards() leaves those out.
   */
  recents: PlatformCard[];
  look: CardLook;
}

/** All gift cards of a house: what it owes, how they stand, and the cards themselves. */
class GiftCardSummaryView extends Overview<Data> {
  private generator = React.createRef<InstanceType<typeof GiftCardGenerateSelector>>();

  about() {
    return {
      name: 'GiftCardSummaryView',
      title: texts.gift_cards_title,
      testID: 'gift-card-summary',
      event: 'GIFT_CARDS_CHANGED',
    } as const;
  }

  /**
   * The three requests run side by side, and the wait is as long as the slowest. If one of them
   * fails the whole load fails, so sections() never meets half of the data.
   */
  async fetch(owner: Owner) {
    const client = ConnectionManager.getInstance(BalancesApi);
    const { userId, businessId } = owner;
    const [summary, { cards: recents }, look] = await Promise.all([
      client.retrieveGiftCardSummary(userId, businessId),
      client.searchGiftPlatformCards(userId, businessId, NEWEST),
      readCardLook(owner),
    ]);
    return { summary, recents, look };
  }

  protected override equalColumns() {
    return true;
  }

  /**
   * Without the permission there is no button at all, and thus no way from this page to the sheet.
   */
  protected override floating() {
    if (!ApplicationManager.getInstance().hasProfessionalPermission()) return null;
    return { title: texts.gift_cards_generate_title, onPress: () => this.generator.current?.present() };
  }

  protected override menu(): Action[] {
    // Returns a handler and does not navigate itself: to(screen) runs while the menu is built, the
    // inner function when an entry is pressed.
    const to = (screen: Screens) => () => navigate(this.props.navigation, screen, {});
    return [
      { title: texts.gift_cards_products_title, icon: 'tag-outline', onPress: to(Screens.GIFT_CARD_PRODUCTS) },
      { title: texts.balances_title, icon: 'wallet-outline', onPress: to(Screens.BALANCE_MANAGER) },
      { title: texts.gift_cards_look, icon: 'palette-outline', onPress: to(Screens.PLATFORM_CARD_APPEARANCE) },
    ];
  }

  /**
   * Prefers the currency of the summary, as the amounts come from there, and falls back on the
   * session's until data has arrived. The bare formatAmount inside is the imported function.
   * Calling it with "this." would recurse without end.
   */
  private formatAmount(amount: number) {
    return formatAmount(this.state.data?.summary.currency ?? session().getCurrency(), amount);
  }

  private openList = () => navigate(this.props.navigation, Screens.GIFT_CARD_LIST, {});
  /**
   * The list takes these parameters as its first sort order, so it opens with the same cards on
   * top as the block whose link was pressed.
   */
  private openTopBalances = () =>
    navigate(this.props.navigation, Screens.GIFT_CARD_LIST, { orderField: 'amount', orderDirection: 'desc' });
  /**
   * A field and not an inline function, so the cells get the same handler at each render.
   */
  private openBalance = (balance: Balance) =>
    navigate(this.props.navigation, Screens.BALANCE_MOVEMENTS, movementsOf(balance));

  /**
   * The last two tiles spread the status attributes first and set label and value after them. In
   * that order the tile's own label wins over a key of the same name.
   */
  renderFigures(summary: GiftCardSummary) {
    return (
      <Section title={texts.gift_cards_summaries_title} bare>
        <FigureTiles
          figures={[
            {
              label: texts.gift_cards_kpi_liability,
              value: this.formatAmount(summary.outstandingLiability),
              icon: 'wallet-outline',
            },
            { label: texts.gift_cards_kpi_issued, value: String(summary.issuedCount), icon: 'gift-outline' },
            {
              label: texts.gift_cards_kpi_redeemed,
              value: this.formatAmount(summary.redeemedThisPeriod),
              icon: 'cash-check',
            },
            {
              ...getPrettyPlatformCardStatusAttributes(FROZEN),
              label: texts.gift_cards_kpi_frozen,
              value: String(summary.frozenCount),
            },
            {
              ...getPrettyPlatformCardStatusAttributes(BLOCKED),
              label: texts.gift_cards_kpi_blocked,
              value: String(summary.blockedCount),
            },
          ]}
        />
      </Section>
    );
  }

  /**
   * Turns the counts by status into slices. A status with the caption "Frozen" and a quantity of 3
   * gives a slice of value 3 and the text "Frozen: 3". The middle shows the number of issued cards
   * and the title what is still owed on them.
   */
  renderMix({ issuedCount, outstandingLiability, statusMix }: GiftCardSummary) {
    const slices = statusMix.map(({ status, quantity }) => {
      const { text, color } = getPrettyPlatformCardStatusAttributes(status);
      return { value: toAmount(quantity), color, name: text, text: `${text}: ${quantity}` };
    });
    // Exactly 1 takes the singular text, while 0 and 2 take the plural.
    const title = issuedCount === 1 ? texts.gift_cards_on_it : texts.gift_cards_on_them;
    return (
      <DonutCard
        figure={String(issuedCount)}
        title={fillText(title, { amount: this.formatAmount(outstandingLiability) })}
        slices={slices}
        beside={this.wide}
        bare={!issuedCount}
        onPress={this.openList}
        testID="gift-card-summary-mix"
      />
    );
  }

  /** On a phone there is room for half of a year. */
  renderMonths({ monthly }: GiftCardSummary) {
    // Bars and legend share these two colours, so naming them once keeps the legend true.
    const [sold, spent] = [this.colors.aux06, this.colors.launcherTeal];
    // The figure sums the issued amounts of all months, even where fewer are drawn. On a narrow
    // screen slice(-6) keeps the last six: of twelve months those at positions 6 to 11, and of
    // four months all four. A wide screen slices from 0 and keeps everything. Months with a
    // negative redeemed amount, say -20, are drawn as 0, since a bar cannot go below the line.
    return (
      <BarCard
        figure={this.formatAmount(sumOf(monthly, ({ issuedAmount }) => toAmount(issuedAmount)))}
        title={texts.gift_cards_year}
        groups={monthly.slice(this.wide ? 0 : -6).map(({ month, issuedAmount, redeemedAmount }) => ({
          label: getShortMonthOfDate(String(month)),
          bars: [
            { value: toAmount(issuedAmount), color: sold },
            { value: Math.max(0, toAmount(redeemedAmount)), color: spent },
          ],
        }))}
        legend={[
          { text: texts.gift_cards_sold, color: sold },
          { text: texts.gift_cards_spent, color: spent },
        ]}
      />
    );
  }

  /**
   * Draws both blocks of cards, which differ in title, cards, empty text and target. It reads the
   * look from the state without a check, so it may be called only once data is loaded, as
   * sections() does.
   */
  renderCards(title: string, cards: PlatformCard[], empty: string, onPress: () => void) {
    const { look } = this.state.data!;
    // Whether the block is empty is judged by this list and not by the cards passed in: three
    // cards without a balance still show the empty text.
    const shown = cards.flatMap(card => balanceOfCard(card) ?? []);
    return (
      <Section title={title} link={texts.gift_cards_view_all} onPress={onPress} bare={!shown.length}>
        {shown.map(balance => (
          <BalanceCellComponent
            key={balance.id}
            balance={balance}
            look={look}
            wide={this.wide}
            onPress={this.openBalance}
            testID="gift-card-summary-card"
          />
        ))}
        {!shown.length && <EmptySectionComponent icon="gift-outline" title={empty} style={this.theme.mh24} />}
      </Section>
    );
  }

  /** Before the first card there is nothing to count, and what people look for is how to sell one. */
  renderNone() {
    const { navigation } = this.props;
    // Spread into the card below if the user has the permission. Otherwise false is spread, which
    // adds no properties, and the card has no button.
    const offer = {
      buttonTitle: texts.gift_cards_products_title,
      onPress: () => navigate(navigation, Screens.GIFT_CARD_PRODUCTS, {}),
      buttonTestID: 'gift-card-summary-products',
    };
    return (
      <InfoCardComponent
        icon="gift-outline"
        title={texts.gift_cards_list_empty}
        subtitle={texts.gift_cards_list_empty_text}
        {...(ApplicationManager.getInstance().hasProfessionalPermission() && offer)}
      />
    );
  }

  /**
   * The offer appears when both signs are missing. With an issued count of 0 but one recent card
   * the full page is shown, so a card that exists is not hidden.
   */
  sections({ summary, recents }: Data): OverviewSection[] {
    if (!summary.issuedCount && !recents.length) return [{ across: true, body: this.renderNone() }];
    // On a wide screen the two charts stand in a row and share it equally. Otherwise this is
    // false, which a style ignores, and they stand one below the other.
    const share = this.wide && this.theme.flex_1;
    return [
      {
        across: true,
        body: (
          <>
            {this.renderFigures(summary)}
            <View style={[{ gap: 16, marginVertical: 8, paddingHorizontal: 24 }, this.wide && this.theme.row]}>
              <View style={share}>{this.renderMix(summary)}</View>
              <View style={share}>{this.renderMonths(summary)}</View>
            </View>
          </>
        ),
      },
      {
        side: true,
        body: this.renderCards(
          texts.gift_cards_top_balances,
          summary.topBalances,
          texts.gift_cards_top_balances_empty,
          this.openTopBalances,
        ),
      },
      {
        body: this.renderCards(texts.gift_cards_recents, recents, texts.gift_cards_list_empty_text, this.openList),
      },
    ];
  }

  /**
   * The sheet is added around the parent's whole page, so the floating button finds it whichever
   * sections are shown, the offer included.
   */
  override render() {
    return (
      <>
        {super.render()}
        <GiftCardGenerateSelector ref={this.generator} />
      </>
    );
  }
}

export default withAppearance(GiftCardSummaryView);
