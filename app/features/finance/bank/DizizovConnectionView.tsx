/*
 * Links a business to its bank and then shows the bank's balances, figures and accounts. A link
 * can come from a deep link, from the scanner or from the practice code, and all three pass
 * through one confirmation before anything is sent. Linking, unlinking and refreshing a balance
 * each end by loading the data again. What fetch returns picks the view: a form to link, a card to
 * retry, or the overview with its period and accounts.
 */
import { Text, View } from 'react-native';
import QRCode from 'react-native-qrcode-svg';
import { BankingApi, type DizizovConnection, type PartnerLink } from '@/api/banking';
import { ConnectionManager } from '@/api/ConnectionManager';
import { EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import type { Owner } from '@/foundation/session';
import { dizizov } from '@/foundation/texts/dizizov';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import {
  cashAccountsOf,
  creditAccountsOf,
  DIZIZOV_PERIODS,
  type DizizovAccount,
  type DizizovBankingSummary,
  type DizizovPeriod,
} from '@/models/finance/bankRecords';
import { CodeVerifierMode } from '@/shell/navigation/CodeVerifierMode';
import { navigate } from '@/shell/navigation/navigate';
import { parseWowDeepLink } from '@/shell/navigation/partnerLink';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import KpiStrip from '@/ui/charts/KpiStrip';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import IconButton from '@/ui/controls/IconButton';
import AmountRow from '@/ui/lists/AmountRow';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import FactRow from '@/ui/lists/FactRow';
import ListTools from '@/ui/lists/ListTools';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import NoticeStrip from '@/ui/parts/NoticeStrip';
import Section from '@/ui/parts/Section';
import { formatDizizovMoney, presentDizizovApiError } from './describeBank';

const texts = textsOf(dizizov);

/**
 * The fields exclude each other in part: practiceLink is read only without a connection, and
 * summary only with one. A connection whose summary is null means that reading the summary failed
 * or gave nothing.
 */
interface Bank {
  connection: DizizovConnection | null;
  summary: DizizovBankingSummary | null;
  /** For shops that practise, what their bank would show them. */
  practiceLink: PartnerLink | null;
}

/**
 * The ground behind the code is white in any palette, so that dark colours don't spoil its
 * contrast for a scanner.
 */
const styles = (colors: Palette) => ({
  figures: { marginVertical: 16 },
  outside: { flexDirection: 'row', alignItems: 'center', paddingRight: 12 },
  // Its amount ends where the others end.
  outside_balance: { flex: 1, marginRight: -16 },
  code: { alignItems: 'center', gap: 16, padding: 24 },
  ground: { padding: 16, backgroundColor: '#ffffff', borderRadius: 8 },
  text: { fontFamily: FontFamily.regular, fontSize: 15, textAlign: 'center', color: colors.secondaryText },
});

/**
 * Looked up at each call instead of being kept in a constant when the module loads.
 */
const api = () => ConnectionManager.getInstance(BankingApi);
/**
 * Null while there is no owner or the owner has no business. It is read afresh each time, so
 * callers have to expect null or have been reached past a check.
 */
const businessId = () => ApplicationManager.getInstance().getOwner()?.businessId ?? null;

/** The bank of the business: linked with a code that the bank shows, then its accounts at a glance. */
class DizizovConnectionView extends Overview<Bank, ScreenProps<{ wowLink?: string }>, { period: DizizovPeriod }> {
  /** A link counts once, however often it is delivered. */
  private consumed: string | null = null;

  about() {
    return { name: 'DizizovConnectionView', title: texts.dizizov_title, testID: 'dizizov-connection' };
  }
  /**
   * The period has to be in state before the first summary is read, because readSummary takes it
   * from there.
   */
  protected override extra() {
    return { period: 'month' as DizizovPeriod };
  }

  /**
   * The listener is set before the route's own link is looked at. A link that opened this screen
   * is already in the params at mount, so waiting for an update could miss it.
   */
  override componentDidMount() {
    super.componentDidMount();
    // The scanner answers through this event. Other modes of the same scanner use it too, so the
    // mode is checked, and a message without a link is ignored.
    this.listen(EventType.CODE_VERIFIER_CHANGED, ({ mode, partnerLink }) => {
      if (mode === CodeVerifierMode.WOW_LINK_VERIFIER && partnerLink) this.confirmLink(partnerLink as PartnerLink);
    });
    this.consumeWowDeepLink();
  }
  /**
   * A link can also arrive while the screen is open, as new params. This runs after every update,
   * and consumed keeps it from asking again each time.
   */
  override componentDidUpdate() {
    this.consumeWowDeepLink();
  }

  async fetch({ businessId: id }: Owner): Promise<Bank> {
    // Without a business there is nothing to ask the server, and sections shows a card that says
    // so.
    if (!id) return { connection: null, summary: null, practiceLink: null };
    // The connection comes first because it decides which of the two further requests is made.
    const connection = await api().getDizizovConnection(id);
    return {
      connection,
      summary: connection && (await this.readSummary(id)),
      practiceLink: connection ? null : await api().getPracticeBankLink(id),
    };
  }

  /** A bank that has trouble can still be unlinked. */
  private readSummary = (id: number) =>
    api()
      .getDizizovBankingSummary(id, this.state.period)
      .catch(failure => {
        // The failure is logged and becomes null instead of failing fetch as a whole. The
        // connection thus still reaches the state, which keeps the unlink entry in the menu and
        // lets sections offer a retry.
        error('DizizovConnectionView/loadSummary', failure);
        return null;
      });

  // What people do -------------------------------------------------------------------------------------------------------

  private consumeWowDeepLink() {
    const { wowLink } = this.props.route.params ?? {};
    // Compares with the last link taken, so a different link is handled, while the same one on the
    // next update is not.
    if (!wowLink || wowLink === this.consumed) return;
    // Noted before parsing, so that an unreadable link is reported once and not after every
    // update.
    this.consumed = wowLink;
    const link = parseWowDeepLink(wowLink);
    if (link) this.confirmLink(link);
    else this.dialogComponent.current?.present({ title: texts.dizizov_wow_link_invalid });
  }

  /**
   * Sends nothing itself: the request starts when the positive button is pressed.
   */
  private confirmLink(link: PartnerLink) {
    if (!businessId()) return;
    this.dialogComponent.current?.present({
      title: texts.dizizov_wow_confirm_title,
      buttonPositiveTitle: texts.dizizov_wow_confirm,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: () => this.executeWowLink(link),
    });
  }

  /**
   * Runs after the confirmation. When the bank has accepted the link, it tells the person so and
   * loads the new connection.
   */
  private executeWowLink = (link: PartnerLink) =>
    this.act(
      'DizizovConnectionView/executeWowLink',
      () => api().connectDizizovWowLink(businessId(), link),
      ({ merchantName }) => {
        // A missing or blank merchant name leads to the general title, so no sentence appears with
        // a gap in it.
        const name = merchantName?.trim();
        // This text marks its gap as :name, whereas it is handed to fillText with %name%. The
        // marker is swapped first, and then the name is filled in.
        const linked = name
          ? fillText(texts.dizizov_wow_linked_title.replace(':name', '%name%'), { name })
          : texts.dizizov_connected_title;
        // Undo unlinks straight away, without the question that the menu entry asks first.
        this.dialogComponent.current?.present({
          title: linked,
          buttonPositiveTitle: texts.word_ok,
          buttonNegativeTitle: texts.dizizov_wow_undo,
          buttonNegativeOnPress: this.executeDisconnect,
        });
        // Doesn't wait for the dialog to be answered, so the accounts load behind it. If undo is
        // chosen, executeDisconnect loads once more.
        this.loadData(true);
      },
    );

  /**
   * Asks first, and leaves the work to executeDisconnect, which undo shares.
   */
  private disconnect = () =>
    this.dialogComponent.current?.present({
      title: texts.dizizov_disconnect_confirmation,
      buttonPositiveTitle: texts.dizizov_disconnect,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: this.executeDisconnect,
    });
  private executeDisconnect = () =>
    this.act(
      'DizizovConnectionView/executeDisconnect',
      () => api().deactivateDizizov(businessId()),
      () => this.loadData(true),
    );

  /**
   * Puts the bank's errors into words in a dialog, as the activity list does.
   */
  protected override presentFailure(failure: unknown) {
    this.dialogComponent.current?.present({ title: presentDizizovApiError(failure) });
  }

  /**
   * Depends on the connection alone, so unlinking stays possible when the summary could not be
   * read.
   */
  protected override menu() {
    if (!this.state.data?.connection) return [];
    return [
      {
        title: texts.dizizov_disconnect,
        icon: 'link-off',
        destructive: true,
        onPress: this.disconnect,
      },
    ];
  }

  /**
   * The business is asserted to exist. That holds because the accounts are drawn after sections
   * has checked for it.
   */
  private openAccount = (account: DizizovAccount) =>
    navigate(this.props.navigation, Screens.DIZIZOV_ACTIVITY, { businessId: businessId()!, account });
  private openReconciliation = () =>
    navigate(this.props.navigation, Screens.DIZIZOV_RECONCILIATION, { businessId: businessId()! });
  /**
   * Doesn't wait for a result. The scanned link comes back through the listener set in
   * componentDidMount.
   */
  private scan = () =>
    navigate(this.props.navigation, Screens.CODE_VERIFIER, { mode: CodeVerifierMode.WOW_LINK_VERIFIER });

  // What is seen ---------------------------------------------------------------------------------------------------------

  protected override tools() {
    // A period has no meaning until a bank is linked. The chips do stay when just the summary is
    // missing.
    if (!this.state.data?.connection) return null;
    return (
      <ListTools>
        <ChoiceChips
          choices={DIZIZOV_PERIODS.map(value => ({ value, text: texts[`dizizov_period_${value}`] }))}
          value={this.state.period}
          onChange={period => this.choose({ period })}
          testID="dizizov-period"
        />
      </ListTools>
    );
  }

  /**
   * Uses the account's id and not localId, which may be null. The new balance is shown by loading
   * everything again, not by patching the account.
   */
  private refresh = ({ id }: DizizovAccount) =>
    this.act(
      'DizizovConnectionView/handleRefreshAccount',
      () => api().refreshDizizovExternalBalance(businessId(), id),
      () => this.loadData(true),
    );

  /** What lies at another bank has no lines here, and is as old as the last question about it. */
  private renderAccount = (account: DizizovAccount) => {
    // An arrow function, since it is passed to map by itself and needs this. For an external
    // account the key sits on the outer view, because that is then the element in the list.
    const { id, source } = account;
    if (source !== 'EXTERNAL') return this.renderBalance(account);
    return (
      <View key={id} style={this.styles.outside}>
        <View style={this.styles.outside_balance}>{this.renderBalance(account)}</View>
        <IconButton
          icon="refresh"
          label={`${texts.dizizov_refresh}: ${account.name}`}
          accent
          onPress={() => this.refresh(account)}
          testID={`dizizov-refresh-account-${id}`}
        />
      </View>
    );
  };

  /**
   * An account without a localId can't be opened, as the activity list asks for its lines by that
   * id. It shows its institution instead: "North" with mask 1234 reads "North · •••• 1234", while
   * an account with a localId shows just "•••• 1234".
   */
  private renderBalance(account: DizizovAccount) {
    // The available balance goes before the current one, and an available balance of 0 is shown as
    // 0, because only null or undefined falls through.
    const { id, localId, name, mask, kind, institutionName, availableBalance, currentBalance, currency } = account;
    return (
      <AmountRow
        key={id}
        id={id}
        icon={kind === 'CREDIT' ? 'credit-card-outline' : 'bank-outline'}
        name={name}
        text={[localId === null && institutionName, mask && `•••• ${mask}`].filter(Boolean).join(' · ')}
        amount={formatDizizovMoney(availableBalance ?? currentBalance, currency)}
        onPress={localId === null ? undefined : () => this.openAccount(account)}
        testID={`dizizov-account-${id}`}
      />
    );
  }

  /**
   * The practice code is drawn and also written out from the same JSON, so it can be scanned or
   * copied. Its button skips the scanner but not the confirmation.
   */
  private renderLinkForm(practiceLink: PartnerLink | null) {
    return (
      <>
        <InfoCardComponent
          icon="bank-outline"
          title={texts.dizizov_connection_headline}
          subtitle={texts.dizizov_wow_link_text}
          buttonTitle={texts.dizizov_wow_scan_button}
          onPress={this.scan}
          buttonTestID="dizizov-wow-scan-button"
        />
        {practiceLink && (
          <Section title={texts.dizizov_practice}>
            <View style={this.styles.code}>
              <Text style={this.styles.text}>{texts.dizizov_practice_text}</Text>
              <View style={this.styles.ground}>
                <QRCode value={JSON.stringify(practiceLink)} size={160} />
              </View>
              <Text style={this.styles.text} selectable>
                {JSON.stringify(practiceLink)}
              </Text>
              <ButtonComponent
                inverse
                title={texts.dizizov_practice_link}
                onPress={() => this.confirmLink(practiceLink)}
                testID="dizizov-practice-link"
              />
            </View>
          </Section>
        )}
      </>
    );
  }

  /**
   * Cash and credit are balances and say so in their subtitle, whereas money in and out cover a
   * span of time and carry the chosen period.
   */
  private renderFigures(summary: DizizovBankingSummary, { isPractice }: DizizovConnection) {
    const { currency, cashAvailable, creditUsed, moneyIn, moneyOut } = summary;
    const period = texts[`dizizov_period_${this.state.period}`];
    // A missing amount is passed on as null, leaving its wording to formatDizizovMoney.
    const kpi = (title: string, amount: number | null, subtitle: string) => ({
      ...{ title, subtitle, value: formatDizizovMoney(amount, currency) },
    });
    return (
      <>
        {isPractice && <NoticeStrip icon="school-outline" text={texts.dizizov_practice} testID="dizizov-practice" />}
        <View style={this.styles.figures}>
          <KpiStrip
            kpis={[
              kpi(texts.dizizov_kpi_cash, cashAvailable, texts.dizizov_kpi_balance_subtitle),
              kpi(texts.dizizov_kpi_in, moneyIn, period),
              kpi(texts.dizizov_kpi_out, moneyOut, period),
              kpi(texts.dizizov_kpi_credit, creditUsed, texts.dizizov_kpi_balance_subtitle),
            ]}
            navigation={this.props.navigation}
          />
        </View>
      </>
    );
  }

  private renderAccounts(summary: DizizovBankingSummary) {
    // Cards and pending applications get a section when there is at least one. The cash section is
    // drawn even if it is empty.
    const cards = creditAccountsOf(summary);
    const { pendingApplications: pending } = summary;
    return (
      <>
        <Section>
          <OptionRowComponent
            icon="link-variant"
            title={texts.dizizov_reconciliation_title}
            onPress={this.openReconciliation}
            testID="dizizov-overview-reconciliation"
          />
        </Section>
        <Section title={texts.dizizov_section_cash}>{cashAccountsOf(summary).map(this.renderAccount)}</Section>
        {cards.length > 0 && <Section title={texts.dizizov_section_credit}>{cards.map(this.renderAccount)}</Section>}
        {pending.length > 0 && (
          <Section title={texts.dizizov_section_pending}>
            {pending.map(({ id, institutionName, status }) => (
              <FactRow key={id} label={institutionName ?? id} value={status ?? ''} />
            ))}
          </Section>
        )}
      </>
    );
  }

  /**
   * The order of the checks matters: no business, then no connection, then no summary. Each return
   * rules out a null that the later lines would otherwise meet.
   */
  sections({ connection, summary, practiceLink }: Bank) {
    if (!businessId())
      return [{ body: <InfoCardComponent icon="bank-outline" title={texts.dizizov_business_required} /> }];
    if (!connection) return [{ body: this.renderLinkForm(practiceLink) }];
    // Linked, but without figures: the retry loads the connection and the summary together.
    if (!summary)
      return [
        {
          body: (
            <InfoCardComponent
              icon="cloud-off-outline"
              title={texts.dizizov_summary_error}
              buttonTitle={texts.word_retry}
              onPress={() => this.loadData(false)}
              buttonTestID="dizizov-summary-retry"
            />
          ),
        },
      ];
    return [
      { across: true, body: this.renderFigures(summary, connection) },
      { across: true, body: this.renderAccounts(summary) },
    ];
  }
}

export default withAppearance(DizizovConnectionView, styles);
