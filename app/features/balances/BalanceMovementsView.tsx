/*
 * Shows one balance with its movements, and for a gift card the actions on it. The screen starts
 * from the balance in the route and then reads it again from the server; the state holds the
 * current one, from which title, panel, menu and rows are drawn. Changes of a card go through
 * change(), which puts the returned card into that state and tells other screens by an event. The
 * managed getter decides who gets these actions. On a wide screen the panel stands beside the
 * list, otherwise it is the list's header.
 */
import React from 'react';
import { ScrollView, View } from 'react-native';
import { BalancesApi } from '@/api/balances';
import { ConnectionManager } from '@/api/ConnectionManager';
import CustomerPicker from '@/features/customers/CustomerPicker';
import { retrieveOrder } from '@/features/draft/orderRetrieval';
import PlatformCardQrSelector from '@/features/loyalty/PlatformCardQrSelector';
import { PrinterManager } from '@/features/printing/PrinterManager';
import {
  getBalanceTypeAttributes,
  getPrettyPlatformCardStatusAttributes,
} from '@/foundation/captions/loyaltyAttributes';
import { EventManager } from '@/foundation/EventManager';
import { formatAmount } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import { type Owner, session } from '@/foundation/session';
import { balances } from '@/foundation/texts/balances';
import { giftCards } from '@/foundation/texts/giftCards';
import { textsOf } from '@/foundation/texts/Localization';
import { toAmount } from '@/models/amounts';
import type { Customer } from '@/models/customers/Customer';
import type { Balance, BalanceDetail, BalanceSerialized } from '@/models/loyalty/Balance';
import { type PlatformCard, PlatformCardStatus, PlatformCardType } from '@/models/loyalty/PlatformCard';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { Action } from '@/ui/archetypes/ActionSheet';
import { PagedList } from '@/ui/archetypes/PagedList';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import IconButton from '@/ui/controls/IconButton';
import OrderActionButtonComponent from '@/ui/controls/OrderActionButtonComponent';
import FactRow from '@/ui/lists/FactRow';
import PersonRow from '@/ui/lists/PersonRow';
import type { CardLook } from '@/ui/parts/CardFace';
import Section from '@/ui/parts/Section';
import { InPane } from '@/ui/parts/TwoColumns';
import { readCardLook, USUAL_LOOK } from './cardLook';
import GiftCardFace from './GiftCardFace';
import { movementRow } from './movementRow';

const texts = textsOf(balances, giftCards);

const { ACTIVE, FROZEN, BLOCKED, INACTIVE } = PlatformCardStatus;

interface Params {
  balanceId: number | null;
  /**
   * Shown at once on opening, until readBalance() brings the server's state.
   */
  balanceSerialized: BalanceSerialized;
}
/**
 * What this screen keeps in the state besides what the list needs.
 */
interface Extra {
  balance: Balance;
  look: CardLook;
}

/** What has moved a balance. One of a gift card shows the card, and what can be done with it. */
class BalanceMovementsView extends PagedList<BalanceDetail, {}, ScreenProps<Params>, Extra> {
  /**
   * Both sheets are mounted by renderBoard() in either layout, so the handlers can reach them
   * through these refs.
   */
  private code = React.createRef<InstanceType<typeof PlatformCardQrSelector>>();
  private people = React.createRef<InstanceType<typeof CustomerPicker>>();

  about() {
    // Read from the state, as the title depends on whether the balance has a card.
    const { balance } = this.state;
    return {
      name: 'BalanceMovementsView',
      title: balance.platformCard ? texts.gift_cards_card : getBalanceTypeAttributes(balance.type).text,
      testID: 'balance-movements',
      empty: texts.balances_movements_empty,
      emptyText: texts.balances_movements_empty_text,
      icon: 'history',
      table: true,
      lineFrom: 80,
    };
  }

  protected override extra(): Extra {
    // Route params are required here: the screen cannot build its first state without a serialized
    // balance.
    return { balance: this.props.route.params!.balanceSerialized.deserialize(), look: USUAL_LOOK };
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
  /**
   * A movement has no screen of its own, so opening one does nothing.
   */
  open() {}

  override componentDidMount() {
    super.componentDidMount();
    const owner = session().getOwner();
    if (!owner) return;
    // Look and balance are read side by side, and neither waits for the other. If reading the
    // balance fails, the failure is logged and the one from the route stays on the screen.
    readCardLook(owner).then(look => this.setState({ look }));
    this.readBalance(owner).catch(failure => error('BalanceMovementsView/readBalance', failure));
  }

  /** The list may have been read before somebody paid with the card, or got it. */
  private async readBalance({ userId, businessId }: Owner) {
    const { id } = this.state.balance;
    const [balance] = await ConnectionManager.getInstance(BalancesApi).retrieveBalances(userId, businessId, {
      id,
      limit: 1,
    });
    // No match leaves the last known balance in place, since the rest of the screen needs one.
    if (balance) this.setState({ balance });
  }

  /**
   * The balance is read again just for a first page when items are already there. On opening, from
   * is 0 but there are no items yet, and componentDidMount() does the reading; a refresh has from
   * 0 and items, so it reads; a page from 20 does not. Unlike on mounting, a failure here is not
   * caught, so the page fails with it.
   */
  async page(owner: Owner, from: number, limit: number) {
    const { userId, businessId } = owner;
    const { id } = this.state.balance;
    // A refresh is for what is on the card, too.
    if (!from && this.pages.items) await this.readBalance(owner);
    // Newest first is more than a matter of display: orderToPrint takes the first movement with an
    // order as the latest one.
    return ConnectionManager.getInstance(BalancesApi).retrieveBalanceDetails(userId, businessId, id, {
      from,
      limit,
      orderField: 'created_at',
      orderDirection: 'desc',
    });
  }

  protected override day() {
    return texts.balances_movements;
  }

  /**
   * The balance goes along with the movement, so the row is built against the one now in the
   * state.
   */
  row(movement: BalanceDetail) {
    return movementRow(movement, this.state.balance, this.colors.positive);
  }

  // The card ---------------------------------------------------------------------------------------------------------------

  private get managed(): PlatformCard | null {
    // Null unless the card is a gift card, the application is in professional mode and the
    // permission is there. menu() and renderCustomer() offer their actions just when this gives a
    // card, and that is what the non-null assertions in the handlers lean on.
    const { platformCard } = this.state.balance;
    const application = ApplicationManager.getInstance();
    const mayManage = application.isApplicationModeProfessional() && application.hasProfessionalPermission();
    return platformCard?.type === PlatformCardType.GIFT && mayManage ? platformCard : null;
  }

  /** Asks the server for something that gives the card back as it is then. */
  private change(method: string, ask: (client: BalancesApi, owner: Owner) => Promise<PlatformCard>) {
    // Without an owner nothing is asked and the screen stays as it is.
    const owner = session().getOwner();
    if (!owner) return;
    this.act(
      `BalanceMovementsView/${method}`,
      () => ask(ConnectionManager.getInstance(BalancesApi), owner),
      card => {
        // Read when the answer is there, not before the request, so a balance that was refreshed
        // meanwhile is not overwritten by an older one.
        const { balance } = this.state;
        // The balance is taken off the card because the card goes back inside the balance;
        // otherwise each could hold the other.
        const platformCard = card.copyWith({ balance: null });
        // businessCustomer has to follow the card's customer. renderCustomer() falls back on it,
        // so after clearing the customer the former one would still be shown.
        this.setState({ balance: balance.copyWith({ platformCard, businessCustomer: card.customer }) });
        EventManager.getInstance().dispatchEvent('GIFT_CARDS_CHANGED');
      },
    );
  }

  /**
   * The id is taken from managed when the request is made, so this must be called while there is a
   * card to manage.
   */
  private updateGiftStatus = (status: PlatformCardStatus) =>
    this.change('updateGiftStatus', (client, { userId, businessId }) =>
      client.updateGiftPlatformCardStatus(userId, businessId, this.managed!.id, status),
    );

  /**
   * Null takes the customer off the card; the close button in renderCustomer() calls it so.
   */
  private assign = (customer: Customer | null) =>
    this.change('handleOnCustomerSelected', (client, { userId, businessId }) =>
      client.assignGiftPlatformCardCustomer(userId, businessId, this.managed!.id, customer?.id ?? null),
    );

  /**
   * Takes the first of the picked people, and passes over one without an id, as the server is told
   * the customer by id.
   */
  private handleOnPressBindCustomer = () =>
    this.people.current?.present(undefined, ([{ customer }]) => customer.id && this.assign(customer));

  /**
   * Runs go when the destructive button is pressed; cancelling changes nothing. Blocking and
   * deleting pass through here, while freezing and activating take effect at once.
   */
  private confirm(title: string, act: string, go: () => void) {
    this.dialogComponent.current?.present({
      title,
      buttonPositiveTitle: act,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: go,
    });
  }

  /**
   * Does not use change(), which needs a card to put back into the state. After a deletion there
   * is none, so the event goes out and the screen is left.
   */
  private deleteCard = () => {
    const owner = session().getOwner();
    if (!owner) return;
    const client = ConnectionManager.getInstance(BalancesApi);
    this.act(
      'BalanceMovementsView/handleDeleteGiftCard',
      () => client.deleteGiftPlatformCard(owner.userId, owner.businessId, this.managed!.id),
      () => {
        EventManager.getInstance().dispatchEvent('GIFT_CARDS_CHANGED');
        this.props.navigation.goBack();
      },
    );
  };

  /** The receipt of a card names the order that it was sold with, else the last one that it has paid. */
  private get orderToPrint() {
    // With sourceOrderId 40 the receipt names 40, whatever has moved. Without it, movements with
    // the orders null, 57 and 52 give 57. The search covers the pages loaded so far, and null
    // means that menu() offers no printing.
    const moved = this.pages.items?.find(({ orderId }) => orderId)?.orderId ?? null;
    return this.state.balance.platformCard?.sourceOrderId ?? moved;
  }

  private print = () => {
    const { balance } = this.state;
    // The state keeps the card inside the balance, but printing takes a card with its balance
    // inside. The pair is turned round, and the inner card is dropped so that they do not nest
    // endlessly.
    const card = balance.platformCard!.copyWith({ balance: balance.copyWith({ platformCard: null }) });
    this.act(
      'BalanceMovementsView/handleConfirmPrintPlatformCard',
      async () => {
        const user = session().getUser();
        // The order is fetched first, since the printer takes it together with the card.
        const order = await retrieveOrder(Number(user?.id), this.orderToPrint, { hydrateExtras: 'transactions' });
        await PrinterManager.getInstance().printPlatformCards(order, [card]);
      },
      () => {},
    );
  };

  /** Whoever may not know the code of a card cannot show it either. */
  private canUse({ code, status }: PlatformCard) {
    // All three must hold: a known code, the status ACTIVE and something left. A card with 0 on
    // it, or a frozen one with 25, gets no button.
    return !!code && status === ACTIVE && toAmount(this.state.balance.amount) > 0;
  }

  /** A till reads the card from this screen. */
  handleOnPressUseCard = () => {
    // Turned round as for printing, from the balance at the moment of the press.
    const { balance } = this.state;
    this.code.current?.present(balance.platformCard!.copyWith({ balance: balance.copyWith({ platformCard: null }) }));
  };

  protected override menu(): Action[] {
    const card = this.managed;
    if (!card) return [];
    // Gives a list of one or none, so that spreading it leaves no gap in the menu where an action
    // is not offered.
    const offer = (isOffered: boolean, action: Action) => (isOffered ? [action] : []);
    // The status picks the actions. An active card with 10 left can be frozen or blocked; a frozen
    // one with 0 can be activated, blocked or deleted. An inactive card with a source order gets
    // neither activation nor blocking.
    const { status } = card;
    return [
      ...offer(!!this.orderToPrint, { title: texts.word_print, icon: 'printer-outline', onPress: this.print }),
      ...offer(status === ACTIVE, {
        title: texts.gift_cards_freeze,
        icon: 'snowflake',
        onPress: () => this.updateGiftStatus(FROZEN),
      }),
      // One that was brought back works again only with its order.
      ...offer(status !== ACTIVE && !(status === INACTIVE && card.sourceOrderId), {
        title: texts.gift_cards_activate,
        icon: 'check',
        onPress: () => this.updateGiftStatus(ACTIVE),
      }),
      ...offer(status !== BLOCKED && status !== INACTIVE, {
        title: texts.gift_cards_block,
        icon: 'cancel',
        destructive: true,
        onPress: () =>
          this.confirm(texts.gift_cards_block_confirm, texts.gift_cards_block, () => this.updateGiftStatus(BLOCKED)),
      }),
      ...offer(toAmount(this.state.balance.amount) <= 0, {
        title: texts.word_delete,
        icon: 'trash-can-outline',
        destructive: true,
        // Offered when nothing is left on the card, so a card that still has credit cannot be
        // deleted from here.
        onPress: () => this.confirm(texts.gift_cards_delete_confirm, texts.word_delete, this.deleteCard),
      }),
    ];
  }

  // What is seen -----------------------------------------------------------------------------------------------------------

  renderCustomer() {
    const { platformCard, businessCustomer } = this.state.balance;
    const customer = platformCard?.customer ?? businessCustomer;
    // Whoever may not manage the card sees the customer without a press or a close button, and no
    // section at all when there is no customer. A manager without one gets the row as an
    // invitation to pick somebody.
    const isManaged = !!this.managed;
    if (!customer && !isManaged) return null;
    return (
      <Section title={texts.word_customer}>
        <PersonRow
          name={customer?.getFullName() || texts.gift_cards_customer_select}
          placeholderIcon={customer ? 'account' : 'account-plus-outline'}
          onPress={isManaged ? this.handleOnPressBindCustomer : undefined}
          testID="balance-movements-bind-customer"
        >
          {customer && isManaged && (
            <IconButton
              icon="close"
              label={texts.gift_cards_clear}
              onPress={() => this.assign(null)}
              testID="balance-movements-clear-customer"
            />
          )}
        </PersonRow>
      </Section>
    );
  }

  renderPanel() {
    const { balance, look } = this.state;
    const { platformCard, amount, currency } = balance;
    // Asked even without a card, when the status is undefined; the result is used below just for a
    // card that is not active.
    const state = getPrettyPlatformCardStatusAttributes(platformCard?.status);
    // Stands in a row of its own when there is no card; otherwise GiftCardFace gets the balance.
    const total = currency ? formatAmount(currency, amount) : `${toAmount(amount)} ${texts.word_points}`;
    return (
      <>
        {platformCard ? (
          <View style={{ padding: 24, paddingBottom: 8 }}>
            <GiftCardFace balance={balance} card={platformCard} look={look} />
            {this.canUse(platformCard) && (
              <OrderActionButtonComponent
                title={texts.gift_cards_use}
                icon="qrcode"
                onPress={this.handleOnPressUseCard}
                style={{ alignSelf: 'center', marginTop: 16 }}
                testID="balance-movements-use-card"
              />
            )}
          </View>
        ) : (
          <Section>
            <FactRow label={texts.word_balance} value={total} strong testID="balance-movements-balance" />
          </Section>
        )}
        {platformCard && platformCard.status !== ACTIVE && (
          <Section>
            <FactRow label={state.text} value="" icon={state.icon} />
          </Section>
        )}
        {this.renderCustomer()}
      </>
    );
  }

  protected override header() {
    // Null on a wide screen, where renderBoard() puts the panel beside the list and a header would
    // show it twice.
    return this.wide ? null : this.renderPanel();
  }

  override renderBoard() {
    // The list is built once and placed in either layout. On a wide screen it takes two thirds of
    // the width, and the panel scrolls by itself in the remaining third.
    const board = super.renderBoard();
    const parted = { borderLeftWidth: 1, borderLeftColor: this.colors.borderContent };
    return (
      <>
        {this.wide ? (
          <View style={[this.theme.flex_1, this.theme.row]}>
            <ScrollView style={this.theme.flex_1}>
              <InPane.Provider value={true}>{this.renderPanel()}</InPane.Provider>
            </ScrollView>
            <View style={[this.theme.flex_2, parted]}>{board}</View>
          </View>
        ) : (
          board
        )}
        <CustomerPicker ref={this.people} />
        <PlatformCardQrSelector ref={this.code} testID="balance-movements-code" />
      </>
    );
  }
}

export default withAppearance(BalanceMovementsView);
