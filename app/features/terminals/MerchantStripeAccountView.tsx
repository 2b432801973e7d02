/*
 * Gathers what Stripe asks about a business or a single user, shows the way to each piece, and
 * opens the account after the terms are accepted. Whether it is about a business is decided in one
 * getter, on which loading, opening and drawing all depend. The bank account and the open
 * requirements are fetched together and fetched again whenever one of four events reports a
 * change. Opening runs from the button through a dialog to the requests, and then announces the
 * new account and leaves the screen.
 */
import { Linking } from 'react-native';
import { AccountsApi } from '@/api/accounts';
import { BusinessApi } from '@/api/business';
import { ConnectionManager } from '@/api/ConnectionManager';
import { PaymentMethodsApi } from '@/api/paymentMethods';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import { generateSymbolMask } from '@/foundation/format/names';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { error } from '@/foundation/logs/errors';
import { hasReference, isNotConnected } from '@/foundation/logs/ServerError';
import { bank } from '@/foundation/texts/bank';
import { textsOf } from '@/foundation/texts/Localization';
import { merchants } from '@/foundation/texts/payments/merchants';
import { ApplicationTosType } from '@/models/accounts/ApplicationTosType';
import type { BankAccount } from '@/models/business/BankAccount';
import type { PaymentRequeriment } from '@/models/payments/PaymentRequeriment';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { EntityType } from '@/shell/session/entity';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import FactRow from '@/ui/lists/FactRow';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(bank, merchants);

/** What somebody accepts with the account, to be read before. */
const agreements = [
  ['merchant_stripe_services', 'https://stripe.com/legal/ssa'],
  ['merchant_stripe_connected', 'https://stripe.com/legal/connect-account'],
] as const;

const app = () => ApplicationManager.getInstance();
/**
 * One client covers three APIs, so the terms, the account and the bank details are all reached
 * through the same call.
 */
const client = () => ConnectionManager.getInstance(AccountsApi, BusinessApi, PaymentMethodsApi);

interface Data {
  /**
   * Null covers both no account and a failed request; the row then shows what the account is for
   * instead of its masked digits.
   */
  bankAccount: BankAccount | null;
  requeriments: PaymentRequeriment[];
}

/** What Stripe has to know before it takes cards for the business, or for whoever works alone. */
class MerchantStripeAccountView extends Overview<Data, ScreenProps<{ entityType?: EntityType }>> {
  /**
   * The entity type given by the route wins over the one the session is acting as. Null means the
   * page is about the user, and the rest of the class takes it that way.
   */
  private get business() {
    const entity = this.props.route.params?.entityType ?? app().resolveEntity()?.entity;
    return entity === EntityType.BUSINESS ? app().getBusiness() : null;
  }

  about() {
    return { name: 'MerchantStripeAccountView', title: texts.merchant_stripe, testID: 'merchant-stripe' };
  }

  override componentDidMount() {
    super.componentDidMount();
    const { PROFILE_CHANGED, BUSINESS_CHANGED, BANK_ACCOUNT_CHANGED, REQUERIMENT_CHANGED } = EventType;
    // Each of these can be changed on a screen that is opened from here, so coming back shows the
    // new state. The promise is dropped on purpose with void, as a listener has nobody to wait for
    // it.
    for (const event of [PROFILE_CHANGED, BUSINESS_CHANGED, BANK_ACCOUNT_CHANGED, REQUERIMENT_CHANGED])
      this.listen(event, () => void this.loadData(true));
  }

  /** The page is of use without either. */
  async fetch(): Promise<Data> {
    const userId = app().getUser()?.id ?? null;
    const businessId = this.business?.id ?? null;
    // A requirement belongs here if it names the user or the current business of the session. The
    // business is taken from the session, not from the getter, so its requirements stay in the
    // list even when the page was opened for the user.
    const isOurs = (one: PaymentRequeriment) =>
      one.userId === userId || (one.businessId !== null && one.businessId === app().getBusiness()?.id);
    // Both requests run at once, and each catches its own failure. Promise.all rejects as soon as
    // one promise does, so without these catches a failing bank request would also lose the
    // requirements.
    const [bankAccount, requeriments] = await Promise.all([
      client()
        .retrieveBankAccount(businessId, userId)
        .catch(failure => {
          error('MerchantStripeAccountView/loadBankAccount', failure);
          return null;
        }),
      client()
        .retrievePaymentRequeriments(userId)
        .catch(failure => {
          error('MerchantStripeAccountView/loadRequirements', failure);
          return [];
        }),
    ]);
    return { bankAccount, requeriments: requeriments.filter(isOurs) };
  }

  // Opening it -----------------------------------------------------------------------------------------------------------

  handleOnPressSubmit = () =>
    this.dialogComponent.current?.present({
      title: texts.merchant_stripe_agreement,
      buttonPositiveTitle: texts.merchant_stripe_accept,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: this.handleOnPressServiceAgreement,
    });

  /**
   * Runs only from the positive button of the dialog, so nothing is agreed to or created before
   * somebody has confirmed.
   */
  handleOnPressServiceAgreement = () =>
    this.act(
      'MerchantStripeAccountView/handleOnPressServiceAgreement',
      async () => {
        // Read once before the first await, so the terms and the account go to the same business
        // or user even if the session changes in between.
        const { business } = this;
        const userId = app().getUser()?.id ?? null;
        // The terms are recorded first and awaited. If that fails, no account is requested.
        if (business) await client().agreeBusinessApplicationTermOfService(business.id, ApplicationTosType.STRIPE);
        else await client().agreeUserApplicationTermOfService(userId, ApplicationTosType.STRIPE);
        // Only one side is filled in: for a business the user id is null, and for a user the
        // business id is undefined.
        return client()
          .createAccountForStripe(business ? null : userId, business?.id)
          .catch(failure => {
            // An account that exists already is what was wanted, so this failure is swallowed and
            // the steps after success still run. That also lets somebody repeat an attempt whose
            // answer got lost. Any other failure is thrown on.
            if (!hasReference(failure, ErrorReferences.PROCESSOR_MERCHANT_STRIPE_ALREADY_EXIST)) throw failure;
          });
      },
      () => {
        // The events go out before the screen closes, so that screens listening below it can
        // refresh. The list of merchants names MERCHANT_CHANGED as its event.
        EventManager.getInstance().dispatchEvent(EventType.PROFILE_CHANGED);
        EventManager.getInstance().dispatchEvent(EventType.MERCHANT_CHANGED);
        this.props.navigation.goBack();
      },
    );

  /**
   * Only a missing connection gets its own wording; everything else is left to the base class.
   */
  protected override presentFailure(failure: unknown) {
    if (isNotConnected(failure)) this.dialogComponent.current?.present({ title: texts.merchant_not_connected });
    else super.presentFailure(failure);
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderEntry(icon: string, title: string, name: Screens, params: object = {}, subtitle?: string) {
    // A screen that cannot be opened gets no row at all, rather than one that leads nowhere.
    if (!canOpen(name)) return null;
    return (
      <OptionRowComponent
        icon={icon}
        title={title}
        subtitle={subtitle}
        onPress={() => navigate(this.props.navigation, name, params)}
        testID={`merchant-stripe-${name.toLowerCase()}`}
      />
    );
  }

  sections({ bankAccount, requeriments }: Data) {
    const { business } = this;
    // Business and user keep their address in different details, and either may be absent. The
    // country then falls back to the one of the application, and the row is left out if that is
    // missing too.
    const address = business ? business.businessDetail?.address : app().getUser()?.userDetail?.address;
    const country = address?.country ?? app().getCountry();
    const businessId = business?.id;
    // Screen and entity type are chosen as a pair, so that the bank details open for the same side
    // that fetch loaded them for.
    const [bankScreen, entityType] = business
      ? [Screens.BANK_ACCOUNT_BUSINESS_DETAIL, EntityType.BUSINESS]
      : [Screens.BANK_ACCOUNT_USER_DETAIL, EntityType.USER];
    // The row for owners disappears only when needAdditionalInformation is exactly false; while
    // the value or the whole entityMeta is missing, a business still sees it. The row for further
    // requirements appears only if at least one was left after filtering.
    return [
      {
        body: (
          <Section>{country && <FactRow label={texts.merchant_stripe_country} value={country.getName()} />}</Section>
        ),
      },
      {
        body: (
          <Section title={texts.merchant_stripe_asks}>
            {this.renderEntry('account-outline', texts.merchant_stripe_person, Screens.USER_DETAIL)}
            {business &&
              this.renderEntry(
                'storefront-outline',
                texts.merchant_stripe_business,
                Screens.BUSINESS_PROFILE_DETAIL,
                {},
                business.name ?? undefined,
              )}
            {business?.entityMeta?.needAdditionalInformation !== false &&
              business &&
              this.renderEntry('account-tie-outline', texts.merchant_stripe_owners, Screens.PERCENT_OWNER, {
                businessId,
              })}
            {this.renderEntry(
              'bank-outline',
              texts.bank_account_details,
              bankScreen,
              { businessId, entityType, action: EventAction.UPDATE },
              bankAccount?.last4 ? generateSymbolMask(bankAccount.last4) : texts.bank_account_purpose,
            )}
            {requeriments.length > 0 &&
              this.renderEntry('alert-circle-outline', texts.merchant_stripe_more, Screens.PAYMENT_REQUERIMENT_LIST)}
          </Section>
        ),
      },
      {
        body: (
          <Section title={texts.merchant_stripe_terms}>
            {agreements.map(([title, url]) => (
              <OptionRowComponent
                key={url}
                icon="file-document-outline"
                title={texts[title]}
                onPress={() => Linking.openURL(url)}
                testID={`merchant-stripe-${title.replaceAll('_', '-')}`}
              />
            ))}
          </Section>
        ),
      },
      {
        body: (
          <ButtonComponent
            title={texts.merchant_stripe_open}
            onPress={this.handleOnPressSubmit}
            style={[this.theme.mh24, this.theme.mt24]}
            testID="merchant-stripe-open"
          />
        ),
      },
    ];
  }
}

export default withAppearance(MerchantStripeAccountView);
