/*
 * Loads the balances and member cards of the current user, and shows the main card above the
 * balances grouped by owner. The CustomerTab base class gets the data from fetch and the content
 * from sections, while renderData adds a button and a code selector around it. The card in
 * sections reaches that selector through a shared ref. When the tab's event arrives, changed
 * confirms it with a toast and loads the wallet again.
 */
import React from 'react';
import { View } from 'react-native';
import { BalancesApi } from '@/api/balances';
import { ConnectionManager } from '@/api/ConnectionManager';
import PlatformCardQrSelector from '@/features/loyalty/PlatformCardQrSelector';
import { EventType } from '@/foundation/EventManager';
import { belongings } from '@/foundation/texts/consumers/belongings';
import { textsOf } from '@/foundation/texts/Localization';
import type { Balance } from '@/models/loyalty/Balance';
import type { PlatformCard } from '@/models/loyalty/PlatformCard';
import { CodeVerifierMode } from '@/shell/navigation/CodeVerifierMode';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import FloatingButton from '@/ui/controls/FloatingButton';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import Panel from '@/ui/parts/Panel';
import Section from '@/ui/parts/Section';
import { groupBalancesByOwner } from './balanceGroups';
import { CustomerTab } from './CustomerTab';
import HeldRow from './HeldRow';
import MemberPlatformCardComponent from './MemberPlatformCardComponent';
import OwnerHeader from './OwnerHeader';

const texts = textsOf(belongings);
/**
 * A function and not a constant, so each use sees whoever is signed in at that moment.
 */
const me = () => ApplicationManager.getInstance().getUser();

interface Wallet {
  balances: Balance[];
  memberPlatformCards: PlatformCard[];
}

const GROUP = { marginBottom: 16 };

/** What a customer holds: her member card, then cards, points and credit by the shop that owes them. */
class WalletConsumerView extends CustomerTab<Wallet> {
  /**
   * Filled once renderData has mounted the selector. Until then current is null, which is why the
   * card's press handler uses optional chaining.
   */
  private code = React.createRef<InstanceType<typeof PlatformCardQrSelector>>();

  about() {
    return {
      name: 'WalletConsumerView',
      title: texts.wallet_title,
      testID: 'wallet-manager',
      event: EventType.PLATFORM_CARD_ASSIGNED,
    };
  }

  async fetch() {
    const api = ConnectionManager.getInstance(BalancesApi);
    const userId = me()?.id ?? null;
    // Both requests run at the same time, and if one fails the whole fetch rejects, so a wallet
    // with one half missing is not shown. The balances are asked for newest first and from the
    // start, up to 100; no further page is requested here.
    const [balances, memberPlatformCards] = await Promise.all([
      api.retrieveBalancesWallet(userId, {
        includeBusiness: true,
        includeUser: true,
        includeCustomerUser: false,
        includePlatformCard: true,
        includeDiscount: true,
        includeDetails: false,
        customerUserId: userId,
        from: 0,
        limit: 100,
        orderField: 'created_at',
        orderDirection: 'desc',
      }),
      api.retrieveMemberPlatformCards(userId),
    ]);
    return { balances, memberPlatformCards };
  }

  /**
   * The toast comes first and does not wait for the reload, whose result isn't awaited here.
   */
  protected override changed() {
    this.toastComponent.current?.present(texts.wallet_added, 'positive');
    this.loadData(true);
  }

  /**
   * Passes the id along with the serialized balance, so the next screen has both to work with.
   */
  handleOnPressBalance = (balance: Balance) =>
    navigate(this.props.navigation, Screens.BALANCE_MOVEMENTS, {
      balanceId: balance.id,
      balanceSerialized: balance.getSerialized(),
    });

  handleOnPressAddPlatformCard = () =>
    navigate(this.props.navigation, Screens.CODE_VERIFIER, { mode: CodeVerifierMode.PLATFORM_CARD_ASSIGN_VERIFIER });

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderGroup = (group: Balance[]) => {
    // The first balance speaks for the whole group, so a group must hold at least one; an empty
    // array would fail on this line. Its owner also gives the key: the business id, else the user
    // id, else the balance's own id. With no business and a user 7, the key is "7".
    const [{ id, business, user }] = group;
    return (
      <View key={`${business?.id ?? user?.id ?? id}`} style={GROUP}>
        <OwnerHeader business={business} user={user} counter={group.length} />
        <Panel lines>
          {group.map(balance => (
            <HeldRow key={balance.id} balance={balance} onPress={this.handleOnPressBalance} />
          ))}
        </Panel>
      </View>
    );
  };

  /**
   * find takes the first main card, and other member cards are not shown here. Without a main card
   * the first entry has no body, but the balances section still follows, with a placeholder when
   * there are none.
   */
  sections({ balances, memberPlatformCards }: Wallet) {
    const main = memberPlatformCards.find(card => card.isMainCard());
    return [
      {
        body: main && (
          <MemberPlatformCardComponent
            platformCard={main}
            color={this.colors.textOnLight}
            name={me()?.getFullName() ?? ''}
            onPress={() => this.code.current?.present(main)}
          />
        ),
      },
      {
        body: (
          <Section title={texts.wallet_balances_header} bare>
            {balances.length ? (
              groupBalancesByOwner(balances).map(this.renderGroup)
            ) : (
              <EmptySectionComponent
                icon="wallet-outline"
                title={texts.wallet_balances_empty_title}
                style={this.theme.mh24}
              />
            )}
          </Section>
        ),
      },
    ];
  }

  /**
   * The button and the selector come after the base content as siblings, not as part of the
   * sections. The selector has to be mounted here for a tap on the main card to present anything.
   */
  override renderData(data: Wallet) {
    return (
      <>
        {super.renderData(data)}
        <FloatingButton
          title={texts.wallet_add}
          onPress={this.handleOnPressAddPlatformCard}
          testID="wallet-manager-add-platform-card"
        />
        <PlatformCardQrSelector ref={this.code} testID="wallet-manager-code" />
      </>
    );
  }
}

export default withAppearance(WalletConsumerView);
