/*
 * Shows the settings page where an account chooses which payments it accepts. On mount the owner's
 * collectors are resolved into state; sections builds the rows from them by asking read, and a
 * changed switch comes back through write. These two methods serve three kinds of switch: account
 * options left to the base page, the cash and card collectors, and one setting held by
 * ApplicationManager. Online cards have no switch: their rows open selectors, whose choice runs
 * through changeOnline. Both collector paths meet in changeCollector, which saves first and then
 * replaces the collector in state.
 */
import React from 'react';
import MerchantListSelectorComponent from '@/features/terminals/MerchantListSelectorComponent';
import TerminalListSelectorComponent from '@/features/terminals/TerminalListSelectorComponent';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import { type Owner, session } from '@/foundation/session';
import { bank } from '@/foundation/texts/bank';
import { textsOf } from '@/foundation/texts/Localization';
import { bankTransfers } from '@/foundation/texts/payments/bankTransfers';
import { collectors as collectorTexts } from '@/foundation/texts/payments/collectors';
import { customPaymentTypes } from '@/foundation/texts/payments/customPaymentTypes';
import type { EntityOptionReference } from '@/models/accounts/EntityOption';
import {
  type PaymentCollector,
  PaymentCollectorMode,
  PaymentCollectorStatus,
  PaymentCollectorType,
} from '@/models/payments/PaymentCollector';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { type SettingSwitch, SettingsPage } from '@/ui/archetypes/SettingsPage';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import FactRow from '@/ui/lists/FactRow';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import { type CollectorChange, changeCollector, resolveCollectors } from './changeCollector';

const texts = textsOf(bank, bankTransfers, collectorTexts, customPaymentTypes);

const { CASH, CARD } = PaymentCollectorType;
const { PRESENT, ONLINE } = PaymentCollectorMode;
const { ACTIVE, INACTIVE } = PaymentCollectorStatus;
/** Switches that are no options of the account: two of its collectors, and one that is kept on this device. */
const COLLECTORS = { CASH_COLLECTOR: CASH, CARD_COLLECTOR: CARD } as const;
/**
 * Handled by name in read and write before the base page is asked, because it is not an option of
 * the account.
 */
const ON_DISPLAY = 'CARD_ON_DISPLAY';
/** The account holds its opposite. */
const TRANSFER = 'DISABLE_TRANSACTION_TENDER_TYPE_BANK_TRANSFER';

/**
 * A new kind of switch has to be added here and given a branch in both read and write; otherwise
 * it falls through to the base page as an account option.
 */
type Switch = keyof typeof EntityOptionReference | keyof typeof COLLECTORS | typeof ON_DISPLAY;
/**
 * Narrows the type as well, so that COLLECTORS[option] can be looked up afterwards. CASH_COLLECTOR
 * passes, while CARD_PAYMENT does not, as it is an option of the account.
 */
const isCollector = (option: Switch): option is keyof typeof COLLECTORS => option in COLLECTORS;

const app = () => ApplicationManager.getInstance();

/** What the business takes. The till offers exactly that. */
class PaymentCollectorManagerView extends SettingsPage<
  Switch,
  ScreenProps & { embedded?: boolean },
  { collectors: readonly PaymentCollector[] }
> {
  /**
   * The selectors are mounted once in render and opened through these refs, which are null until
   * then; hence the optional calls in the rows.
   */
  private merchants = React.createRef<InstanceType<typeof MerchantListSelectorComponent>>();
  private terminals = React.createRef<InstanceType<typeof TerminalListSelectorComponent>>();

  about() {
    return { name: 'PaymentCollectorManagerView', title: texts.collectors_title, testID: 'payment-collector' };
  }

  protected override extra() {
    // Starts empty, which sections takes as not loaded yet.
    return { collectors: [] };
  }

  override componentDidMount() {
    const owner = session().getOwner();
    // Without an owner nothing is loaded or listened to, and the page stays without sections.
    if (!owner) return;
    // Draws the page again without fetching; the collectors in state stay as they are.
    this.listen(EventType.BANK_ACCOUNT_CHANGED, () => this.forceUpdate());
    // Resolving does more than read: collectors missing on the server are created on the way, so
    // opening this page can write.
    this.load(
      'PaymentCollectorManagerView/loadData',
      () => resolveCollectors(owner),
      collectors => this.setState({ collectors }),
    );
  }

  // What is switched -----------------------------------------------------------------------------------------------------

  private find = (ofType: PaymentCollectorType, ofMode: PaymentCollectorMode) =>
    this.state.collectors.find(({ type, mode }) => type === ofType && mode === ofMode) ?? null;

  protected override read(option: Switch) {
    // A collector that is not found reads as off, because its undefined status never equals
    // ACTIVE.
    if (isCollector(option)) return this.find(COLLECTORS[option], PRESENT)?.status === ACTIVE;
    if (option === ON_DISPLAY) return app().isTerminalCardCustomerDisplayEnabled();
    // The stored option says "disabled", the switch says "accepted". Stored true therefore reads
    // as false, and stored false as true. Write has to turn the value round in the same way.
    return option === TRANSFER ? !super.read(option) : super.read(option);
  }

  protected override async write(owner: Owner, option: Switch, active: boolean) {
    // Returns before the event below, as neither the account nor a collector has changed.
    if (option === ON_DISPLAY) return app().setTerminalCardCustomerDisplayEnabled(active);
    // Collectors return early as well: changeCollector dispatches PROFILE_CHANGED itself, and
    // going on would store the switch as an account option and dispatch again.
    if (isCollector(option)) {
      const collector = this.find(COLLECTORS[option], PRESENT);
      // With no matching collector nothing is sent and null is returned.
      return collector && this.changeCollector(owner, collector, { status: active ? ACTIVE : INACTIVE });
    }
    // Switching transfers on (active true) stores false, the counterpart of the negation in read.
    await super.write(owner, option, option === TRANSFER ? !active : active);
    // Dispatched only after the write has succeeded; if it throws, nobody is told of a change.
    EventManager.getInstance().dispatchEvent(EventType.PROFILE_CHANGED);
  }

  private async changeCollector(owner: Owner, collector: PaymentCollector, change: CollectorChange) {
    // The server is asked first. If it refuses, the error leaves here and the state keeps the old
    // collector.
    const changed = await changeCollector(owner, collector, change);
    // Works on the state at the time of the update, not on the list from before the await, so a
    // change to another collector made meanwhile is kept. The order stays, and only the entry with
    // the same id is replaced.
    this.setState(({ collectors }) => ({
      collectors: collectors.map(one => (one.id === changed.id ? changed : one)),
    }));
    EventManager.getInstance().dispatchEvent(EventType.PROFILE_CHANGED);
  }

  /** Without the rule the display has no cards to take. */
  private handleOnRequired = (isRequired: boolean) => {
    // Only switching the rule off has an effect here; switching it on leaves the display setting
    // as it was.
    if (!isRequired) void app().setTerminalCardCustomerDisplayEnabled(false);
  };

  /**
   * Carries only what is to change. A key that is left out keeps its value: { processorTerminal:
   * null } clears the terminal, while the current status is sent again and the merchant stays.
   */
  private changeOnline = (change: CollectorChange) => {
    const owner = session().getOwner();
    const online = this.find(CARD, ONLINE);
    // The owner and the collector are read at the moment of the press, and if either is missing
    // nothing happens.
    if (owner && online)
      this.act('PaymentCollectorManagerView/changeOnline', () => this.changeCollector(owner, online, change));
  };

  // Where it leads -------------------------------------------------------------------------------------------------------

  private link(title: string, subtitle: string, name: Screens) {
    // Yields false instead of a row when the screen cannot be opened, the same value that the
    // other conditional rows leave in the list.
    return canOpen(name) && { title, subtitle, open: () => navigate(this.props.navigation, name, {}) };
  }

  private handleOnPressBankAccount = () => {
    const businessId = session().getOwner()?.businessId;
    const { BANK_ACCOUNT_BUSINESS_DETAIL, BANK_ACCOUNT_USER_DETAIL } = Screens;
    const action = EventAction.UPDATE;
    // A businessId leads to the account of the business, and its absence to that of the user; only
    // the first screen is given an id.
    if (businessId)
      navigate(this.props.navigation, BANK_ACCOUNT_BUSINESS_DETAIL, { businessId, entityType: 'business', action });
    else navigate(this.props.navigation, BANK_ACCOUNT_USER_DETAIL, { entityType: 'user', action });
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderOnline() {
    const online = this.find(CARD, ONLINE);
    // An empty list rather than null, since sections uses the result directly as the rows.
    if (!online) return [];
    // Without merchants there is nothing to select, so the single row leads to where merchants are
    // managed.
    if (!app().getMerchants().length)
      return [this.link(texts.collectors_online_merchant, texts.collectors_online_none, Screens.MERCHANT_MANAGER)];
    const { processorMerchant: merchant, processorTerminal: terminal } = online;
    // Being active is not enough: a collector with status ACTIVE but no merchant still counts as
    // off, and its terminal rows stay hidden.
    const isOn = online.status === ACTIVE && !!merchant;
    // The selector returns a list of which the first entry counts. Choosing a merchant sends
    // ACTIVE together with it; an empty list makes chosen null, which sends INACTIVE and takes the
    // merchant away. The status and the merchant thus change in one call. The row that clears the
    // terminal appears only while one is set.
    return [
      <OptionRowComponent
        key="merchant"
        title={texts.collectors_online_merchant}
        subtitle={isOn ? (merchant.description ?? merchant.mid ?? '') : texts.collectors_online_off}
        onPress={() =>
          this.merchants.current?.present(isOn ? [merchant] : [], ([chosen = null]) =>
            this.changeOnline({ status: chosen ? ACTIVE : INACTIVE, processorMerchant: chosen }),
          )
        }
        testID="payment-collector-online-merchant"
      />,
      isOn && (
        <OptionRowComponent
          key="terminal"
          title={texts.collectors_online_terminal}
          subtitle={terminal?.name ?? texts.collectors_online_any}
          onPress={() => this.terminals.current?.present()}
          testID="payment-collector-online-terminal"
        />
      ),
      isOn && terminal && (
        <OptionRowComponent
          key="clear"
          title={texts.collectors_online_clear}
          onPress={() => this.changeOnline({ processorTerminal: null })}
          testID="payment-collector-online-clear"
        />
      ),
    ];
  }

  private cardRows() {
    const row = (option: Switch, title: string, subtitle?: string): SettingSwitch<Switch> => ({
      option,
      title,
      subtitle,
    });
    // Decides two rows in opposite ways: while the rule holds, the external terminal is not
    // offered and the customer display is.
    const isRequired = this.read('REQUIRED_TERMINAL_CARD_PAYMENT');
    const { collectors_card_external, collectors_card_external_text } = texts;
    // With CARD_COLLECTOR on and the rule off, the rows are card present, external terminal and
    // the rule itself. Switching the rule on replaces the external terminal with the display row,
    // which comes last.
    return [
      row('CARD_COLLECTOR', texts.collectors_card_present, texts.collectors_card_present_text),
      !isRequired && row('CARD_EXTERNAL_TERMINAL', collectors_card_external, collectors_card_external_text),
      this.read('CARD_COLLECTOR') && {
        ...row('REQUIRED_TERMINAL_CARD_PAYMENT', texts.collectors_card_required, texts.collectors_card_required_text),
        after: this.handleOnRequired,
      },
      isRequired && row(ON_DISPLAY, texts.collectors_card_display, texts.collectors_card_display_text),
    ];
  }

  sections() {
    const { collectors } = this.state;
    // Until the collectors are there, cash and card would read as off whatever their real status,
    // so nothing is drawn.
    if (!collectors.length) return [];
    // May be missing, and then its row is left out. The currency of the account goes before that
    // of the country, in capitals: "usd" is shown as "USD".
    const country = app().getCountry();
    // Already turned round by read, so true means that transfers are accepted. It opens both the
    // receipt switch and the link to the accounts.
    const takesTransfers = this.read(TRANSFER);
    const takesOthers = this.read('CUSTOM_CARD_PAYMENT');
    // Dependent rows follow their main switch, so switching one on or off changes which rows stand
    // below it. With CARD_PAYMENT off, the online section is still in the list but has no rows.
    return [
      {
        title: texts.collectors_in_cash,
        rows: [
          { option: 'CASH_COLLECTOR' as const, title: texts.collectors_cash },
          this.read('CASH_COLLECTOR') && { option: 'CASH_EXACT' as const, title: texts.collectors_cash_exact },
        ],
      },
      {
        title: texts.collectors_cards,
        rows: [
          { option: 'CARD_PAYMENT' as const, title: texts.collectors_card },
          ...(this.read('CARD_PAYMENT') ? this.cardRows() : []),
        ],
      },
      { title: texts.collectors_online, rows: this.read('CARD_PAYMENT') ? this.renderOnline() : [] },
      {
        title: texts.collectors_transfer,
        rows: [
          { option: TRANSFER as Switch, title: texts.collectors_transfer_on },
          takesTransfers && {
            option: 'REQUIRED_BANK_TRANSFER_PAYMENT_RECEIPT' as const,
            title: texts.collectors_transfer_receipt,
            subtitle: texts.collectors_transfer_receipt_text,
          },
          takesTransfers &&
            this.link(
              texts.bank_transfer_information_title,
              texts.bank_transfer_information_subtitle,
              Screens.BANK_TRANSFER_INFORMATION_MANAGER,
            ),
        ],
      },
      {
        title: texts.collectors_custom,
        rows: [
          {
            option: 'CUSTOM_CARD_PAYMENT' as const,
            title: texts.collectors_custom_on,
            subtitle: texts.collectors_custom_on_text,
          },
          takesOthers &&
            this.link(
              texts.custom_payment_type_manager_title,
              texts.custom_payment_type_subtitle,
              Screens.CUSTOM_PAYMENT_TYPE_MANAGER,
            ),
        ],
      },
      {
        title: texts.collectors_payout,
        rows: [
          country && (
            <FactRow
              key="country"
              label={texts.collectors_country}
              value={`${country.getName()} · ${(app().getCurrency() ?? country.getCurrency()).toUpperCase()}`}
            />
          ),
          {
            title: texts.bank_account_details,
            subtitle: texts.bank_account_purpose,
            open: this.handleOnPressBankAccount,
          },
        ],
      },
    ];
  }

  /**
   * The selectors stand beside the page rather than inside a row, so they remain mounted when the
   * rows change. A chosen terminal is sent without a status, and changeCollector then sends the
   * current one.
   */
  override render() {
    return (
      <>
        {super.render()}
        <MerchantListSelectorComponent ref={this.merchants} />
        <TerminalListSelectorComponent
          ref={this.terminals}
          behavior="only-online"
          onPress={processorTerminal => this.changeOnline({ processorTerminal })}
          navigation={this.props.navigation}
          testID="payment-collector-select-terminal"
        />
      </>
    );
  }
}

export default withAppearance(PaymentCollectorManagerView);
