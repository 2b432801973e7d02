/*
 * Lists the cards stored for a customer and lets staff add one, by typing it on a form or by
 * reading it on a terminal. Two independent loads feed the state: one brings the cards, the other
 * brings the checkout settings and the terminals, which decide whether and how a card can be
 * added. Events repeat these loads, and turns keep an older response from replacing a newer one.
 * Pressing a card opens the CardMenu, whose changes come back through the event for payment
 * methods.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { type CheckoutCard, type CustomerTerminal, SavedCardsApi } from '@/api/savedCards';
import { EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import { customerCards } from '@/foundation/texts/customers/customerCards';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { savedCards } from '@/foundation/texts/payments/savedCards';
import type { PaymentMethod } from '@/models/payments/PaymentMethod';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import ToastComponent from '@/ui/dialogs/ToastComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import HelpMessageComponent from '@/ui/parts/HelpMessageComponent';
import Section from '@/ui/parts/Section';
import CardMenu from './CardMenu';
import { godaddyCollectFields } from './checkoutCard';
import { retrieveCards } from './keepCard';
import { StoredCards } from './StoredCards';
import { type CardReading, saveOnTerminal } from './saveOnTerminal';

const texts = textsOf(customerCards, savedCards);

/**
 * The id is used for loading, typing, reading and deleting cards, so that each of these concerns
 * this customer and not the user who is signed in.
 */
interface CustomerCardsProps {
  customerId: number;
  navigation: Navigation;
}

interface State {
  cards: PaymentMethod[];
  /** None until it is known how the shop takes cards online. */
  checkout: CheckoutCard | null;
  /**
   * Empty until loaded, and also when the customer can be served by no terminal; adding then goes
   * straight to the form.
   */
  terminals: CustomerTerminal[];
  /** A terminal waits for the card. */
  isReading: boolean;
}

/**
 * Both managers are looked up at each use, so no instance is held from the time when the module
 * was loaded.
 */
const server = () => ConnectionManager.getInstance(SavedCardsApi);
const app = () => ApplicationManager.getInstance();
const inset = { marginHorizontal: 24 };

/** The cards that the shop keeps for a customer. */
class CustomerCards extends ManagedComponent<CustomerCardsProps, State> {
  override state: State = { cards: [], checkout: null, terminals: [], isReading: false };
  private sheet = React.createRef<InstanceType<typeof ActionSheet>>();
  private menu = React.createRef<InstanceType<typeof CardMenu>>();
  private toast = React.createRef<ToastComponent>();

  override componentDidMount() {
    // Listening starts before the first loads, so a change that happens while they run starts
    // another load.
    this.listen(EventType.PAYMENT_METHOD_CHANGED, this.loadStoredCards);
    this.listen(EventType.PROFILE_CHANGED, this.loadCheckout);
    this.loadStoredCards();
    this.loadCheckout();
  }

  private loadStoredCards = async () => {
    // If two loads overlap, only the one that started last may set the cards, in whatever order
    // the responses arrive.
    const isCurrent = this.turn('cards');
    try {
      const cards = await retrieveCards(this.props.customerId);
      if (isCurrent()) this.setState({ cards });
    } catch (failure) {
      // The cards shown so far stay in place; the failure is only logged.
      error('CustomerCards/loadStoredCards', failure);
    }
  };

  private loadCheckout = async () => {
    const isCurrent = this.turn('checkout');
    const userId = app().getUser()?.id ?? null;
    try {
      // The two answers are set together or not at all. If either request fails at first, checkout
      // stays null, and neither the add button nor the notice about a missing merchant appears.
      const [checkout, terminals] = await Promise.all([
        server().retrieveOrderCheckoutCard(userId, session().getOwner()?.businessId ?? null),
        server().retrieveCustomerTerminals(userId, this.props.customerId),
      ]);
      if (isCurrent()) this.setState({ checkout, terminals });
    } catch (failure) {
      error('CustomerCards/loadCheckout', failure);
    }
  };

  // Adding one -----------------------------------------------------------------------------------------------------------

  private handleOnPressAdd = () => {
    const { terminals } = this.state;
    // With no terminal there is nothing to choose from, so the sheet is skipped.
    if (!terminals.length) return this.openCardForm();
    // Typing comes first, followed by one action for each terminal. A terminal without a name is
    // shown by its id, such as "#12".
    this.sheet.current?.present({
      title: texts.payment_card_new,
      actions: [
        { title: texts.customer_card_save_type, icon: 'form-textbox', onPress: this.openCardForm },
        ...terminals.map(({ id, name }) => ({
          title: fillText(texts.customer_card_save_terminal, { terminal: name ?? `#${id}` }),
          icon: 'credit-card-wireless-outline',
          onPress: () => this.saveCardOnTerminal(id),
        })),
      ],
    });
  };

  private openCardForm = () => {
    const { navigation, customerId } = this.props;
    // The source is either the business or the user: with a business at hand the user's id is sent
    // as null, and without one the user's id takes its place.
    const businessId = app().getBusiness()?.id ?? null;
    navigate(navigation, Screens.CREDIT_CARD_DETAIL, {
      sourceUserId: businessId ? null : (app().getUser()?.id ?? null),
      sourceBusinessId: businessId,
      customerId,
      formType: 'card',
      ...godaddyCollectFields(this.state.checkout),
    });
  };

  private async saveCardOnTerminal(terminalId: number) {
    // Set before the terminal is asked, so the waiting message shows at once and the notice about
    // having no cards is hidden.
    this.setState({ isReading: true });
    try {
      const stop = await saveOnTerminal(this.props.customerId, terminalId, this.handleOnRead);
      // The reading goes on after this method has returned, so the function that stops it is kept
      // among the component's releases rather than called here.
      this.releases.add(stop);
    } catch (failure) {
      error('CustomerCards/saveCardOnTerminal', failure);
      // A reading that could not be started ends like one that failed, which also clears
      // isReading; otherwise the waiting message would stay.
      this.handleOnRead('failed');
    }
  }

  /**
   * The single end of a reading, called by saveOnTerminal or by the catch above.
   */
  private handleOnRead = (end: CardReading) => {
    this.setState({ isReading: false });
    // The key of the text is built from the outcome: "saved" reads customer_card_save_saved. A new
    // kind of CardReading therefore needs a text of that name.
    this.toast.current?.present(texts[`customer_card_save_${end}`], end === 'saved' ? 'positive' : 'negative');
    // Loads the list directly, without waiting for an event.
    if (end === 'saved') this.loadStoredCards();
  };

  private handleOnPressCard = (card: PaymentMethod) => this.menu.current?.present(card);

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderMissing() {
    // The row that leads to the merchant's settings appears only if that screen can be opened and
    // the user has the permission; others see the notice alone.
    const leadsOn = canOpen(Screens.PAYMENT_COLLECTOR_MANAGE) && app().hasProfessionalPermission();
    return (
      <>
        <EmptySectionComponent
          icon="credit-card-outline"
          title={texts.customer_online_merchant_required}
          style={inset}
        />
        {leadsOn && (
          <OptionRowComponent
            icon="cog-outline"
            title={texts.customer_select_online_merchant}
            onPress={() => navigate(this.props.navigation, Screens.PAYMENT_COLLECTOR_MANAGE, {})}
            style={inset}
            testID="customer-summary-online-merchant"
          />
        )}
      </>
    );
  }

  override render() {
    const { cards, checkout, isReading } = this.state;
    // Without checkout this is false, yet the notice below also requires checkout, so nothing is
    // said about a merchant before the settings are known. Cards that are stored already are
    // listed in either case.
    const canAdd = !!checkout?.onlineCardMerchantId;
    return (
      <>
        <ActionSheet ref={this.sheet} testID="customer-summary-card-sheet" />
        <CardMenu ref={this.menu} customerId={this.props.customerId} testID="customer-summary-card-menu" />
        <ToastComponent ref={this.toast} />
        <Section
          title={texts.customer_stored_cards}
          onPress={canAdd ? this.handleOnPressAdd : undefined}
          bare
          testID="customer-summary-add-card"
        >
          {isReading && (
            <HelpMessageComponent
              loading
              title={texts.customer_card_save_waiting}
              style={[inset, { marginBottom: 12 }]}
            />
          )}
          {cards.length > 0 && (
            <StoredCards cards={cards} onPress={this.handleOnPressCard} testID="customer-summary-card" />
          )}
          {checkout && !canAdd && this.renderMissing()}
          {canAdd && !cards.length && !isReading && (
            <EmptySectionComponent icon="credit-card-outline" title={texts.customer_stored_cards_empty} style={inset} />
          )}
        </Section>
      </>
    );
  }
}

export default withAppearance(CustomerCards);
