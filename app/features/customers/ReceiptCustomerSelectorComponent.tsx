/*
 * Sends the receipt of an order by email or text message, after finding or creating the customer
 * record that holds the address or number. Opening the sheet fills the fields from the order's
 * customer, then from this device's record if the order lacks a contact; linking a customer fills
 * them again. Sending first resolves the customer, because the request names the receiver by id
 * and not by contact. The sheet closes with an answer on success and stays open with a problem
 * text on failure.
 */
import React from 'react';
import { Linking, Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderListsApi } from '@/api/orderLists';
import { CustomerManager } from '@/features/draft/caches/CustomerManager/CustomerManager';
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { discreetEmail } from '@/foundation/format/names';
import { error } from '@/foundation/logs/errors';
import { connectionErrorReason } from '@/foundation/logs/errorTitles';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { legal } from '@/foundation/texts/legal';
import { receipt } from '@/foundation/texts/receipt';
import { Customer, CustomerType } from '@/models/customers/Customer';
import { type Order, SourceEntity } from '@/models/orders/Order';
import { PhoneNumber } from '@/models/places/PhoneNumber';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { isStation } from '@/shell/session/station';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme, warningColor } from '@/ui/base/theme';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import ConsentCheckComponent from '@/ui/controls/ConsentCheckComponent';
import { emailProps } from '@/ui/controls/emailProps';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';
import PhoneNumberComponent from '@/ui/controls/PhoneNumberComponent';
import SwitchTabComponent from '@/ui/controls/SwitchTabComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import CustomerLinkComponent from './CustomerLinkComponent';
import { resolveExistingDuplicatedCustomer } from './customerDuplication';
import type { ListedCustomer } from './customerRow';

const texts = textsOf(legal, receipt);

/**
 * These values are sent to the server as the channel, so changing one changes the request.
 */
export const ReceiptCustomerSelectorChannel = { EMAIL: 'email', SMS: 'sms' } as const;
type Channel = (typeof ReceiptCustomerSelectorChannel)[keyof typeof ReceiptCustomerSelectorChannel];

interface Params {
  order: Order;
  /** Offers paper as well. */
  onPrint?: () => void;
}

interface State {
  channel: Channel;
  email: string;
  /** Where it goes if nothing else is typed. */
  knownEmail: string | null;
  /**
   * An empty PhoneNumber stands for none, so the digits can be read without a null check.
   */
  phoneNumber: PhoneNumber;
  isSending: boolean;
  problem: string | null;
  /** Somebody may receive text messages only if she wants to. */
  hasConsent: boolean;
  /** Whose purchase it is, said after it was paid. */
  linked: Customer | null;
}

const styles = (colors: Palette) => ({
  container: { ...theme(colors).tablet_center, gap: 16, paddingHorizontal: 24, paddingBottom: 24 },
  title: { fontFamily: FontFamily.special_bold, fontSize: 18, color: colors.primaryText },
  problem: { fontFamily: FontFamily.regular, fontSize: 15, color: warningColor(colors) },
});

/** The general customer is many people: what one of them says of herself is not to be kept with her. */
const customerOf = ({ requestCustomer }: Order) => (requestCustomer?.default ? null : requestCustomer);

/** Sends the receipt of a paid order to whoever has bought, and answers once it is on its way. */
class ReceiptCustomerSelectorComponent extends AnswerSheet<object, Params, void, State> {
  override state: State = {
    channel: ReceiptCustomerSelectorChannel.EMAIL,
    email: '',
    knownEmail: null,
    phoneNumber: new PhoneNumber(),
    isSending: false,
    problem: null,
    hasConsent: false,
    linked: null,
  };
  private link = React.createRef<InstanceType<typeof CustomerLinkComponent>>();
  /**
   * Shared by the email and the phone field, of which one is mounted at a time; sending needs
   * isValid() from whichever it is.
   */
  private field = React.createRef<any>();
  /** Whoever has typed a phone number at a kiosk reads nothing of its owner. */
  private isByGuest = false;
  /** Written down for this receipt: a second try needs no second record. */
  private created: Customer | null = null;

  protected override opened({ order }: Params) {
    // Null for the general customer, so the fields start empty and no lookup follows.
    const known = customerOf(order);
    const isCurrent = this.turn('known');
    // Has to be forgotten with each opening: resolveCustomer() prefers this record to the order's
    // customer, and it would send the next receipt to the previous buyer.
    this.created = null;
    // Set before fill() is called, which reads it to decide what may be shown.
    this.isByGuest = order.sourceEntity === SourceEntity.KIOSK;
    this.setState({ hasConsent: false, linked: null });
    this.fill(known);
    // An order knows less of its customer than this device does.
    if (known?.id && !(known.email && known.phoneNumber))
      CustomerManager.getInstance()
        .getById(known.id)
        .then(customer => customer && isCurrent() && this.fill(customer))
        .catch(failure => error('ReceiptCustomerSelectorComponent/present getById', failure));
  }

  /**
   * For a kiosk order the email goes to knownEmail and the visible field stays empty; a known
   * phone number is left out entirely. Otherwise both contacts go into their fields and knownEmail
   * is null. The channel is not touched, and isSending and problem start over.
   */
  private fill(customer: Customer | null) {
    const { isByGuest } = this;
    const { email = null, phoneNumber = null } = customer ?? {};
    this.setState({
      email: (!isByGuest && email) || '',
      knownEmail: isByGuest ? email : null,
      phoneNumber: (!isByGuest && phoneNumber?.copyWith()) || new PhoneNumber(),
      isSending: false,
      problem: null,
    });
  }

  /**
   * Keeps the first customer handed over. From here on resolveCustomer() takes this customer
   * before the order's own, and the fields show the contacts of that record under the same kiosk
   * rule.
   */
  private handleOnLinked = ([{ customer }]: ListedCustomer[]) => {
    this.setState({ linked: customer });
    this.fill(customer);
  };

  // Sending --------------------------------------------------------------------------------------------------------------

  /** A customer with what was typed: the order's own, where it is hers or was missing, else somebody new. */
  private async resolveCustomer(order: Order): Promise<Customer> {
    const { channel, knownEmail, phoneNumber } = this.state;
    // An email field left blank means the known address, which a guest sees only in its discreet
    // form as the placeholder.
    const typed = this.state.email.trim() || knownEmail || '';
    const isEmail = channel === ReceiptCustomerSelectorChannel.EMAIL;
    const told = isEmail ? { email: typed } : { phoneNumber };
    // Phone numbers are compared by their digits, since two PhoneNumber objects with the same
    // number are not equal to each other under ===.
    const contactOf = (customer: Customer) => (isEmail ? customer.email : customer.phoneNumber?.getDigits());
    const wanted = isEmail ? typed : phoneNumber.getDigits();
    const customers = CustomerManager.getInstance();
    const own = this.state.linked ?? customerOf(order);
    // The record of an earlier try comes first, then this device's copy of the linked or ordering
    // customer, and the order's own version if the device has none. Without an id there is nobody
    // known.
    const known = this.created ?? (own?.id ? ((await customers.getById(own.id)) ?? own) : null);
    // The contact is already on the record, so nothing is written.
    if (known && contactOf(known) === wanted) return known;
    // Fills in a contact that was missing, and only that. A record with a different email is not
    // overwritten: if it holds one address and another is typed, the code goes on and creates a
    // second customer for the typed one.
    if (known?.localId && !contactOf(known)) return customers.updateCustomer(known.copyWith(told), null, true);
    // The new record takes over the name of the linked or ordering customer. With nobody known,
    // the email or the digits serve as the name.
    const fullName = own?.getFullName() || wanted;
    const added = new Customer().copyWith({ ...told, fullName, type: CustomerType.PERSON, default: false });
    // Whoever asked for a receipt before is here already.
    this.created = await customers.createCustomer(added).catch(failure => {
      const existing = resolveExistingDuplicatedCustomer(failure);
      if (!existing) throw failure;
      return existing;
    });
    return this.created;
  }

  handleOnPressSend = async (order: Order) => {
    const { isSending, channel, hasConsent } = this.state;
    // A second press while sending does nothing. Unlike a failed request, an invalid field sets no
    // problem here; a field that is not mounted stops the sending as well.
    if (isSending || !this.field.current?.isValid()) return;
    // Checked before anything is written, so that without consent no customer is created or
    // changed for a text message.
    if (channel === ReceiptCustomerSelectorChannel.SMS && !hasConsent)
      return this.setState({ problem: texts.receipt_sms_consent_missing });
    this.setState({ isSending: true, problem: null });
    try {
      // Inside the try, so a customer that cannot be saved is reported in the same way as a
      // receipt that cannot be sent. The created record survives a failed request, and the next
      // press reuses it.
      const { id } = await this.resolveCustomer(order);
      const { userId, businessId } = ApplicationManager.getInstance().getOwner()!;
      const api = ConnectionManager.getInstance(OrderListsApi);
      await api.sendOrderReceipt(userId, businessId, order.id, this.state.channel, id);
      this.answer();
    } catch (failure) {
      error('ReceiptCustomerSelectorComponent/send', failure);
      this.setState({ problem: connectionErrorReason(failure) });
    }
    // Reached after success and failure alike, so the button can be pressed again.
    this.setState({ isSending: false });
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  protected override look({ order }: Params) {
    // The sheet is taller when more stands in it: the consent for text messages, or the link for
    // an order without a named customer. An email to a named customer gets 390, the other cases
    // 470.
    const isLong = this.state.channel === ReceiptCustomerSelectorChannel.SMS || !customerOf(order);
    return { snapPoints: [isLong ? 470 : 390], label: texts.receipt_title, testID: 'receipt-customer' };
  }

  private renderField(order: Order) {
    const { channel, email: typed, knownEmail, phoneNumber } = this.state;
    // Spread into whichever field is shown, so both are validated and submitted the same way.
    const shared = { ref: this.field, required: true, onSubmitEditing: () => this.handleOnPressSend(order) };
    if (channel === ReceiptCustomerSelectorChannel.SMS)
      return (
        <PhoneNumberComponent
          {...shared}
          phoneNumber={phoneNumber}
          onChange={changed => this.setState({ phoneNumber: changed })}
          testID="receipt-customer-phone"
        />
      );
    // The order of the props matters: required from the shared ones is overridden to false when an
    // email is known, because a blank field then stands for that address.
    return (
      <TextInputComponent
        {...shared}
        value={typed}
        onChangeText={text => this.setState({ email: text })}
        {...emailProps()}
        {...(knownEmail && { placeholder: discreetEmail(knownEmail), required: false })}
        testID="receipt-customer-email"
      />
    );
  }

  private renderConsent() {
    // With a site the consent text names the terms and the privacy policy and links to both.
    // Without one there is nowhere to link to, so the plain text is used with an empty list.
    const { TANDREL_SITE: site } = DeveloperConstants;
    const { legal_tos_title: terms, legal_privacy_title: privacy } = texts;
    return (
      <ConsentCheckComponent
        value={this.state.hasConsent}
        onChange={hasConsent => this.setState({ hasConsent, problem: null })}
        title={site ? fillText(texts.receipt_sms_consent_terms, { terms, privacy }) : texts.receipt_sms_consent}
        links={
          site
            ? [
                { title: privacy, url: fillText(texts.legal_privacy_url, { site }) },
                { title: terms, url: fillText(texts.legal_tos_url, { site }) },
              ]
            : []
        }
        onPressLink={({ url }) => Linking.openURL(url)}
        testID="receipt-customer-consent"
      />
    );
  }

  /** The general customer collects no points, and nobody finds her purchase again. */
  private renderLink(order: Order) {
    const { linked } = this.state;
    // Before a customer stands nobody who may look through the others.
    if (customerOf(order) || isStation()) return null;
    return (
      <LinkButtonComponent
        title={linked?.getFullName() || texts.receipt_link}
        onPress={() => this.link.current?.present([], this.handleOnLinked)}
        testID="receipt-customer-link"
      />
    );
  }

  protected override content({ order, onPrint }: Params) {
    const { channel, isSending, problem } = this.state;
    const { EMAIL, SMS } = ReceiptCustomerSelectorChannel;
    return (
      <View style={this.styles.container}>
        <Text style={this.styles.title} accessibilityRole="header">
          {texts.receipt_title}
        </Text>
        <SwitchTabComponent
          leftOption={{ label: texts.receipt_email, icon: 'email-outline', value: EMAIL }}
          rightOption={{ label: texts.receipt_sms, icon: 'message-text-outline', value: SMS }}
          value={channel}
          onChange={chosen => this.setState({ channel: chosen, problem: null })}
          flush
          testID="receipt-customer-channel"
        />
        {this.renderField(order)}
        {channel === SMS && this.renderConsent()}
        {!!problem && (
          <Text style={this.styles.problem} role="alert">
            {problem}
          </Text>
        )}
        <ButtonComponent
          title={texts.receipt_send}
          onPress={() => this.handleOnPressSend(order)}
          loading={isSending}
          testID="receipt-customer-send"
        />
        {onPrint && (
          <ButtonComponent
            title={texts.word_print}
            inverse
            onPress={() => {
              // Printing closes the sheet by dismiss() and not by answer(), since no receipt was
              // sent.
              onPrint();
              this.dismiss();
            }}
            testID="receipt-customer-print"
          />
        )}
        {this.renderLink(order)}
        <CustomerLinkComponent ref={this.link} orderId={order.id} />
      </View>
    );
  }
}

export default withAppearance(ReceiptCustomerSelectorComponent, styles);
