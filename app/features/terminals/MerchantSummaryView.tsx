/*
 * Shows one merchant account as a page of sections: its facts, the bank account and its terminals.
 * The page starts from the merchant serialized in the route params, so it has something to draw
 * before any request answers. fetch then asks for a newer merchant and the bank account together,
 * and sections turns that pair into rows. A change to the bank account loads the pair again.
 * Pressing a row leads on to the bank account or to the summary of a terminal.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { PaymentMethodsApi } from '@/api/paymentMethods';
import { TerminalsApi } from '@/api/terminals';
import { getPrettyProcessorProvider } from '@/foundation/captions/documentAttributes';
import { EventAction, EventType } from '@/foundation/EventManager';
import { generateSymbolMask } from '@/foundation/format/names';
import { error } from '@/foundation/logs/errors';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { merchants } from '@/foundation/texts/payments/merchants';
import { terminalSettings } from '@/foundation/texts/terminals/terminalSettings';
import type { BankAccount } from '@/models/business/BankAccount';
import type { ProcessorMerchant, ProcessorMerchantSerialized } from '@/models/payments/ProcessorMerchant';
import type { ProcessorTerminal } from '@/models/payments/ProcessorTerminal';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { EntityType } from '@/shell/session/entity';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import FactRow from '@/ui/lists/FactRow';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(merchants, terminalSettings);

interface Data {
  merchant: ProcessorMerchant;
  /**
   * Null until fetch has answered, and also after a failed bank request. sections leaves the bank
   * part out in both cases.
   */
  bankAccount: BankAccount | null;
}

/** One account at a card processor, with its terminals and the bank account into which it pays. */
class MerchantSummaryView extends Overview<Data, ScreenProps<{ merchantSerialized: ProcessorMerchantSerialized }>> {
  about() {
    return {
      name: 'MerchantSummaryView',
      title: texts.merchant_title,
      testID: 'merchant-summary',
      event: EventType.MERCHANT_CHANGED,
    };
  }

  /**
   * Builds the first data from the route params alone, hence without a bank account. Null when the
   * page was opened without a merchant. fetch calls it again to learn the id.
   */
  protected override begin(): Data | null {
    const merchant = this.props.route.params?.merchantSerialized?.deserialize();
    return merchant ? { merchant, bankAccount: null } : null;
  }

  override componentDidMount() {
    super.componentDidMount();
    // The event named in about concerns the merchant only, so changes to the bank account need
    // their own listener.
    this.listen(EventType.BANK_ACCOUNT_CHANGED, () => void this.loadData(true));
  }

  async fetch({ userId, businessId }: Owner): Promise<Data> {
    const client = ConnectionManager.getInstance(PaymentMethodsApi, TerminalsApi);
    // Both requests run at once and fail differently: a rejected merchant request rejects the
    // whole fetch, while a rejected bank request is caught and becomes null.
    const [merchant, bankAccount] = await Promise.all([
      client.retrieveMerchant(userId, businessId, this.begin()?.merchant.id ?? null),
      client.retrieveBankAccount(businessId, userId).catch(failure => {
        // Logged here because the failure goes no further; the page still appears, just without
        // its bank section.
        error('MerchantSummaryView/retrieveBankAccount', failure);
        return null;
      }),
    ]);
    return { merchant, bankAccount };
  }

  /**
   * An arrow function keeps `this` bound to the view, which it needs for the navigation prop.
   */
  handleOnPressBankAccount = ({ businessId }: ProcessorMerchant) => {
    const { BANK_ACCOUNT_BUSINESS_DETAIL, BANK_ACCOUNT_USER_DETAIL } = Screens;
    const action = EventAction.UPDATE;
    // The owner of the merchant decides the screen. A merchant with a businessId opens the
    // business form and passes that id on; one without it opens the user form, which gets no id.
    if (businessId)
      navigate(this.props.navigation, BANK_ACCOUNT_BUSINESS_DETAIL, {
        businessId,
        entityType: EntityType.BUSINESS,
        action,
      });
    else navigate(this.props.navigation, BANK_ACCOUNT_USER_DETAIL, { entityType: EntityType.USER, action });
  };

  /**
   * Handed to map as a bare function, so it has to be an arrow function to reach the navigation
   * prop. A terminal without a name appears by its id, as "#12" for id 12, and the subtitle takes
   * the model before the serial number.
   */
  private renderTerminal = (terminal: ProcessorTerminal) => (
    <OptionRowComponent
      key={terminal.id}
      title={terminal.name ?? `#${terminal.id}`}
      subtitle={terminal.model ?? terminal.serialNumber ?? undefined}
      onPress={() =>
        navigate(this.props.navigation, Screens.TERMINAL_SUMMARY, { terminalSerialized: terminal.getSerialized() })
      }
      testID="merchant-summary-terminal"
    />
  );

  /**
   * A part whose condition fails gets false as its body, or loses the single row, so missing
   * values leave no blank labels behind.
   */
  sections({ merchant, bankAccount }: Data) {
    const { mid, processor, description, businessId, processorTerminals } = merchant;
    // A merchant without a terminal list is treated like one with an empty list, and the terminal
    // section is dropped.
    const terminals = processorTerminals ?? [];
    return [
      {
        side: true,
        body: (
          <Section title={texts.merchant_information}>
            {!!mid && <FactRow label={texts.merchant_mid} value={mid} />}
            {!!processor && (
              <FactRow label={texts.merchant_processor} value={getPrettyProcessorProvider(processor) || processor} />
            )}
            {!!description && <FactRow label={texts.merchant_description} value={description} />}
          </Section>
        ),
      },
      {
        body: !!bankAccount?.last4 && (
          <Section title={businessId ? texts.bank_evidence_business_title : texts.bank_evidence_title}>
            <OptionRowComponent
              icon="bank-outline"
              title={generateSymbolMask(bankAccount.last4)}
              onPress={() => this.handleOnPressBankAccount(merchant)}
              testID="merchant-summary-bank-account"
            />
          </Section>
        ),
      },
      {
        body: terminals.length > 0 && (
          <Section title={texts.terminals_title}>{terminals.map(this.renderTerminal)}</Section>
        ),
      },
    ];
  }
}

export default withAppearance(MerchantSummaryView);
