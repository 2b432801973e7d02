/*
 * Shows a customer's loyalty card and offers to print it, send it by SMS or show it as a QR code.
 * Each button runs through use, which lets one action through at a time, gets the card from
 * ensureCard and hands it to the action. What comes of it goes into state: a link turns the hint
 * into a code, and a message tells of a sent SMS or a failure. Print appears only once the
 * printers have said that they can, SMS only when the customer has a phone number with digits.
 */
import { Text, View } from 'react-native';
import QRCode from 'react-native-qrcode-svg';
import { BalancesApi } from '@/api/balances';
import { ConnectionManager } from '@/api/ConnectionManager';
import { LoyaltyApi } from '@/api/loyalty';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import type { Palette } from '@/foundation/palette';
import { session } from '@/foundation/session';
import { customer as customerTexts } from '@/foundation/texts/customers/customer';
import { textsOf } from '@/foundation/texts/Localization';
import { loyalty } from '@/foundation/texts/loyalty';
import type { Customer } from '@/models/customers/Customer';
import type { PlatformCard } from '@/models/loyalty/PlatformCard';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import OrderActionButtonComponent from '@/ui/controls/OrderActionButtonComponent';

const texts = textsOf(customerTexts, loyalty);

interface State {
  /**
   * False until the printers have answered, so that the print button appears late rather than
   * vanishing again.
   */
  canPrint: boolean;
  /** What her telephone reads. */
  link: string | null;
  /**
   * Holds good news and failures alike, and the next action clears it before it starts.
   */
  message: string | null;
}

const styles = (colors: Palette) => ({
  container: { alignSelf: 'stretch', alignItems: 'center', gap: 12 },
  ways: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 12 },
  code: { padding: 12, backgroundColor: '#ffffff', borderRadius: 8 },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText, textAlign: 'center' },
});

/** The card by which the house knows a customer again: on paper, on her telephone, or to be read from here. */
class MemberCard extends BaseComponent<{ customer: Customer }, State> {
  override state: State = { canPrint: false, link: null, message: null };
  /**
   * A plain field and not state: it changes at once, so a second press in the same moment already
   * sees it, and no render is needed.
   */
  private isBusy = false;
  /**
   * Set on unmount and asked before each setState that follows an await or a promise, since the
   * answer may come when the card is no longer on screen.
   */
  private isGone = false;

  override componentDidMount() {
    void PrinterManager.getInstance()
      .hasPrinterCapabilities()
      .then(canPrint => !this.isGone && this.setState({ canPrint }));
  }

  override componentWillUnmount() {
    this.isGone = true;
  }

  /** Her first card is her own. Whoever has none gets one. */
  private async ensureCard(): Promise<PlatformCard> {
    // The card is asked for anew at each action, so one that a first press created is found in the
    // list by the next press.
    const { id: customerId, referenceUserId: userId } = this.props.customer;
    const businessId = session().getOwner()?.businessId ?? null;
    const client = ConnectionManager.getInstance(BalancesApi);
    // Takes the first card of the list. An empty list leaves card undefined, and only then is one
    // created.
    const [card] = await client.retrieveBusinessLoyaltyCards(businessId, customerId);
    return card ?? client.createBusinessLoyaltyCard(businessId, { customerId, userId });
  }

  private async use(operation: string, run: (card: PlatformCard) => unknown) {
    // A press during a running action is dropped, not queued. The flag has to be set before the
    // first await, or two quick presses could both find no card and create two.
    if (this.isBusy) return;
    this.isBusy = true;
    this.setState({ message: null });
    try {
      await run(await this.ensureCard());
    } catch (failure) {
      // The failure ends here, logged under the name of the operation, so the handlers never
      // reject and the flag below is released after a failure too.
      error(`MemberCard/${operation}`, failure);
      if (!this.isGone) this.setState({ message: connectionErrorTitle(failure) });
    }
    this.isBusy = false;
  }

  /**
   * An empty full name falls back to the general card title, so the slip has a heading either way.
   */
  handlePrint = () =>
    this.use('handlePrint', card =>
      PrinterManager.getInstance().printLoyaltyCardSlip(
        this.props.customer.getFullName() || texts.customer_loyalty_card,
        card.generateQuickLookLink(),
        card.cardNumber,
      ),
    );

  handleSms = () =>
    this.use('handleSms', async card => {
      // The empty object keeps the destructuring from throwing when there is no owner, and both
      // ids are null then.
      const { userId = null, businessId = null } = session().getOwner() ?? {};
      const link = card.generateQuickLookLink();
      await ConnectionManager.getInstance(LoyaltyApi).sendLoyaltyCardLink(
        userId,
        businessId,
        this.props.customer.id,
        link,
      );
      if (!this.isGone) this.setState({ message: texts.loyalty_popup_sms_sent });
    });

  /**
   * Once the link is in state the code takes the place of the hint and the QR button goes. Nothing
   * here sets the link back to null, so the code stays until unmount.
   */
  handleQr = () =>
    this.use('handleQr', card => {
      if (!this.isGone) this.setState({ link: card.generateQuickLookLink() });
    });

  override render() {
    const { canPrint, link, message } = this.state;
    // Undefined when there is no number and empty when it has no digits: both hide the SMS button.
    const hasPhone = !!this.props.customer.phoneNumber?.getDigits();
    // Cards belong to a business, so without one nothing is drawn and no action can be started.
    if (!session().getOwner()?.businessId) return null;
    return (
      <View style={this.styles.container}>
        {link ? (
          <View style={this.styles.code} role="img" aria-label={link} testID="loyalty-earned-code">
            <QRCode value={link} size={136} />
          </View>
        ) : (
          <Text style={this.styles.text}>{texts.customer_loyalty_card}</Text>
        )}
        <View style={this.styles.ways}>
          {canPrint && (
            <OrderActionButtonComponent
              title={texts.word_print}
              icon="printer-outline"
              onPress={this.handlePrint}
              testID="loyalty-earned-print"
            />
          )}
          {hasPhone && (
            <OrderActionButtonComponent
              title={texts.loyalty_popup_sms}
              icon="message-text-outline"
              onPress={this.handleSms}
              testID="loyalty-earned-sms"
            />
          )}
          {!link && (
            <OrderActionButtonComponent
              title={texts.loyalty_popup_code}
              icon="qrcode"
              onPress={this.handleQr}
              testID="loyalty-earned-qr"
            />
          )}
        </View>
        {!!message && (
          <Text style={this.styles.text} role="alert" testID="loyalty-earned-message">
            {message}
          </Text>
        )}
      </View>
    );
  }
}

export default withAppearance(MemberCard, styles);
