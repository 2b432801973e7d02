/*
 * Takes down the bank account of a business or of the user and sends it to the server. Entity,
 * business and country are settled once when the screen is built; the country gives the form,
 * which decides the fields shown and how they are checked. What is typed lives in a TypedAccount
 * draft. After the server accepts it, save builds a BankAccount with just the last four digits,
 * stores it in the session and announces the change by an event. The chosen bank is kept in the
 * state beside the draft, which holds only its id.
 */
import React from 'react';
import { Text } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { PaymentMethodsApi } from '@/api/paymentMethods';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { inWords } from '@/foundation/logs/inWords';
import type { Palette } from '@/foundation/palette';
import type { Owner } from '@/foundation/session';
import { bank } from '@/foundation/texts/bank';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import type { Bank } from '@/models/business/Bank';
import { BankAccount } from '@/models/business/BankAccount';
import { bankFormOf, checksOf, groupIban } from '@/models/business/bankNumbers';
import { Model } from '@/models/Model';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { EntityType } from '@/shell/session/entity';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import PressField from '@/ui/controls/PressField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import FactRow from '@/ui/lists/FactRow';
import Section from '@/ui/parts/Section';
import BankPicker from './BankPicker';

const texts = textsOf(bank);
const application = () => ApplicationManager.getInstance();

interface Params {
  /** That of the acting account unless given. */
  entityType?: EntityType;
  /**
   * Without it, or when no such business is found, the current business is used.
   */
  businessId?: number | null;
  /**
   * UPDATE unless given. It is passed on in the event, and the server is told whether it is an
   * update.
   */
  action?: EventAction;
}

/** What is typed of an account. It is sent and forgotten: the session keeps the last four digits. */
class TypedAccount extends Model {
  id: number | null = null;
  bankId: number | null = null;
  institutionNumber: string | null = null;
  transitNumber: string | null = null;
  routingNumber: string | null = null;
  /**
   * Also holds the IBAN where the form is 'iban'; there is no separate field for it.
   */
  accountNumber: string | null = null;
}
type NumberField = 'institutionNumber' | 'transitNumber' | 'routingNumber' | 'accountNumber';

const styles = (colors: Palette) => ({
  text: { fontFamily: FontFamily.regular, fontSize: 15, lineHeight: 22, color: colors.secondaryText },
});

/**
 * Drops whatever is not a digit: '12-34 5' becomes '12345'.
 */
const digitsOf = (text: string) => text.replace(/\D/g, '');

/** The account into which card sales are paid out. What it is written down with depends on its country. */
class BankAccountDetailsView extends RecordForm<TypedAccount, ScreenProps<Params>, { bank: Bank | null }> {
  /**
   * These fields build on one another from top to bottom: country needs isBusiness and business,
   * and form needs country. Changing their order would read values not yet set.
   */
  private isBusiness =
    (this.props.route.params?.entityType ?? application().resolveEntity()?.entity) === EntityType.BUSINESS;
  private business = application().getBusinessById(this.props.route.params?.businessId) ?? application().getBusiness();
  /**
   * The address of the business or the user comes first, and the country of the application stands
   * in when that has none. It may still be missing, hence the optional access further down.
   */
  private country =
    (this.isBusiness
      ? this.business?.businessDetail?.address?.country
      : application().getUser()?.userDetail?.address?.country) ?? application().getCountry();
  private form = bankFormOf(this.country);
  private banks = React.createRef<BankPicker>();

  about() {
    return {
      name: 'BankAccountDetailsView',
      title: texts.bank_account_details,
      testID: 'bank-account-user-information',
    };
  }

  begin() {
    return new TypedAccount();
  }

  protected override extra() {
    return { bank: null };
  }

  async save(_: Owner, draft: TypedAccount) {
    const { country } = this;
    const action = this.props.route.params?.action ?? EventAction.UPDATE;
    // At most one of the two ids is sent: a business account leaves userId null, a personal one
    // leaves businessId null.
    const businessId = this.isBusiness ? (this.business?.id ?? null) : null;
    const userId = this.isBusiness ? null : (application().getUser()?.id ?? null);
    const currency = country?.getCurrency() ?? null;
    const sent = ConnectionManager.getInstance(PaymentMethodsApi).updateBankAccount(
      businessId,
      userId,
      country?.id ?? null,
      currency,
      draft.bankId,
      draft.institutionNumber,
      draft.transitNumber,
      draft.routingNumber,
      draft.accountNumber,
      action === EventAction.UPDATE,
    );
    // A refusal that carries this reference is shown in the words given here. Any failure ends
    // save at this line, so the session and the listeners hear nothing of an account that was not
    // accepted.
    await inWords(sent, { [ErrorReferences.BANK_ACCOUNT_INVALID]: () => texts.bank_account_invalid });
    // Spaces from grouping must go first, or they would count as characters: 'AB12 3456 7' becomes
    // 'AB1234567' and gives '4567', where the raw text would give '56 7'.
    const last4 = (draft.accountNumber ?? '').replace(/\s/g, '').slice(-4);
    const bankAccount = new BankAccount().copyWith({ countryId: country?.id, bankId: draft.bankId, currency, last4 });
    // Stored before the event goes out, so that a listener reading the session finds the new
    // account there.
    if (businessId) application().setBusinessBankAccount(businessId, bankAccount);
    else application().setUserBankAccount(bankAccount);
    EventManager.getInstance().dispatchEvent(EventType.BANK_ACCOUNT_CHANGED, { action, bankAccount });
    return draft;
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderNumber(field: NumberField, placeholder: string, wrong: string, length: number) {
    // Which checks exist depends on the form and the country. A field without one is never marked
    // wrong by onValidate, since only an outright false counts as an error.
    const check = checksOf(this.form, this.country?.isoCode2)[field];
    // Only these two forms let letters into the account number. Elsewhere the keyboard is numeric
    // and the formatter strips them.
    const hasLetters = field === 'accountNumber' && (this.form === 'iban' || this.form === 'bank');
    // A first letter, after any spaces, marks the text as an IBAN to be grouped. Text beginning
    // otherwise is cut down to digits, so '12a3' becomes '123'.
    const format = (text: string) => (/^\s*[a-z]/i.test(text) ? groupIban(text) : digitsOf(text));
    return (
      <TextInputComponent
        {...this.bind(field)}
        placeholder={placeholder}
        formatter={hasLetters ? format : digitsOf}
        keyboardType={hasLetters ? 'default' : 'number-pad'}
        autoCapitalize={hasLetters ? 'characters' : 'none'}
        autoComplete="off"
        autoCorrect={false}
        maxLength={length}
        onValidate={text => ({ value: check?.(text) === false, text: wrong })}
        required
      />
    );
  }

  private renderBank() {
    const { bank: chosen } = this.state;
    return (
      <>
        <PressField
          {...this.bindValue('bankId')}
          text={chosen?.name ?? ''}
          placeholder={texts.bank_select}
          onPress={() =>
            this.banks.current?.present(chosen ? [chosen] : [], ([one]) => {
              // The bank itself goes into the state, for its name in the field and as the picker's
              // selection next time. The draft below gets only the id, which is what save sends.
              this.setState({ bank: one });
              this.change({ bankId: one.id });
            })
          }
          required
        />
        <BankPicker ref={this.banks} />
      </>
    );
  }

  private renderNumbers() {
    // Shared by the forms that ask for a plain account number. The 'iban' form leaves it aside and
    // binds a field of its own to the same accountNumber, with other texts and another length.
    const account = this.renderNumber('accountNumber', texts.bank_account, texts.bank_wrong_account, 36);
    if (this.form === 'iban') return this.renderNumber('accountNumber', texts.bank_iban, texts.bank_wrong_iban, 42);
    if (this.form === 'bank')
      return (
        <>
          {this.renderBank()}
          {account}
        </>
      );
    if (this.form === 'transit')
      return (
        <>
          {this.renderNumber('transitNumber', texts.bank_transit, texts.bank_wrong_transit, 5)}
          {this.renderNumber('institutionNumber', texts.bank_institution, texts.bank_wrong_institution, 3)}
          {account}
        </>
      );
    // Whatever is not 'iban', 'bank' or 'transit' ends here, with a routing number before the
    // account.
    return (
      <>
        {this.renderNumber('routingNumber', texts.bank_routing, texts.bank_wrong_routing, 9)}
        {account}
      </>
    );
  }

  fields() {
    const currency = this.country?.getCurrency().toUpperCase();
    // Read from the session at each rendering. With last four digits on hand the text names them,
    // otherwise it explains what the account is for; the fields themselves start empty either way.
    const known = this.isBusiness ? this.business?.businessDetail?.bankAccount : application().getUser()?.bankAccount;
    return (
      <>
        {this.country && (
          <Section>
            <FactRow label={texts.bank_country} value={`${this.country.getName()} · ${currency}`} />
          </Section>
        )}
        <Section title={texts.bank_account_details} fields>
          <Text style={this.styles.text}>
            {known?.last4 ? fillText(texts.bank_account_known, { last4: known.last4 }) : texts.bank_account_purpose}
          </Text>
          {this.renderNumbers()}
        </Section>
      </>
    );
  }
}

export default withAppearance(BankAccountDetailsView, styles);
