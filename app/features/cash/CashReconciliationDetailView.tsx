import React from 'react';
import { Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { once, takeOver } from '@/api/core/once';
import { OrderListsApi } from '@/api/orderLists';
import { TendersApi } from '@/api/tenders';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { ShiftManager } from '@/features/shifts/ShiftManager';
import MomentRange from '@/features/transactions/list/MomentRange';
import { draftOf, type RangeDraft } from '@/features/transactions/list/moments';
import { cloudNow } from '@/foundation/cloudTime';
import { EventManager, EventType } from '@/foundation/EventManager';
import { formatDateDayHour } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { inShop, shopDays, startOfWorkInShop } from '@/foundation/format/shopDays';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { error } from '@/foundation/logs/errors';
import { hasReference } from '@/foundation/logs/ServerError';
import type { Palette } from '@/foundation/palette';
import { hasManagerRights } from '@/foundation/permissions';
import type { Owner } from '@/foundation/session';
import { cashCounts } from '@/foundation/texts/cash/cashCounts';
import { input } from '@/foundation/texts/input';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { printer } from '@/foundation/texts/printers/printer';
import type { User } from '@/models/accounts/User';
import { toAmount } from '@/models/amounts';
import { CashReconciliation } from '@/models/payments/CashReconciliation';
import { type Denomination, DenominationType } from '@/models/payments/Denomination';
import { ShiftRecordStatus } from '@/models/team/ShiftRecord';
import { leaveFor, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import { theme } from '@/ui/base/theme';
import AmountField from '@/ui/controls/AmountField';
import ChoiceField from '@/ui/controls/ChoiceField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import { CashFacts } from './CashFacts';
import { addUp, countPieces, covers, describeDifference, isBegun, quantityOf, readPayments } from './cashCount';
import DenominationRow from './DenominationRow';

const texts = textsOf(cashCounts, input, printer);

interface Params {
  /** Ends the shift of whoever counts, once the count is saved. */
  shiftCashReconciliation?: boolean;
  /** And then her turn at this device. */
  logoutTransientAfterShiftClose?: boolean;
}

const RECENT_DAYS = 7;
/** Counts of whichever money, among which the last one of the same is looked for. */
const RECENT = 50;

/** The payments of everybody, or of one person. */
const EVERYBODY = 0;

interface Extra {
  period: RangeDraft;
  whose: number;
  /** Whoever has taken something since the last count of everybody, also when she has left since. */
  collectors: readonly User[];
  denominations: Denomination[];
  /** The count of the same money before this one: what was taken until then stands there. */
  last: CashReconciliation | null;
}

/** From when on there is something to count. */
interface Start {
  since: Date;
  last?: CashReconciliation | null;
}

type Figures = Partial<CashReconciliation>;

/** The payments have changed since the figures were shown. */
class Outdated extends Error {}

const app = () => ApplicationManager.getInstance();

const styles = (colors: Palette) => ({
  sums: {
    paddingVertical: 12,
    backgroundColor: colors.secondaryContent,
    borderTopWidth: 1,
    borderTopColor: colors.borderContent,
  },
  column: {
    ...theme(colors).tablet_center,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 16,
    paddingHorizontal: 24,
  },
  label: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
  figure: { fontFamily: FontFamily.bold, fontSize: 24, color: colors.primaryText },
  difference: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 8 },
  mark: { width: 10, height: 10, borderRadius: 5 },
  difference_text: { flexShrink: 1, fontFamily: FontFamily.medium, fontSize: 17, color: colors.primaryText },
});

/** The cash in the drawer, coin by coin, against what was taken since the last count. */
class CashReconciliationDetailView extends RecordForm<CashReconciliation, ScreenProps<Params>, Extra> {
  private range = React.createRef<InstanceType<typeof MomentRange>>();
  private rows = new Map<number | null, { focus(): void }>();
  /** From the last count until now, as the server knows it; null once people choose the hours. */
  private since: Date | null = null;
  /** The server has this count: from then on only what comes after is still to be done. */
  private stored: CashReconciliation | null = null;
  private isWarned = false;

  private get endsShift() {
    return this.props.route.params?.shiftCashReconciliation === true;
  }

  about() {
    return {
      name: 'CashReconciliationDetailView',
      title: texts.cash_count,
      testID: 'cash-reconciliation-detail',
      save: this.endsShift ? texts.cash_count_save_shift : texts.cash_count_save,
    };
  }

  begin() {
    return new CashReconciliation().copyWith({
      currency: app().getCurrency(),
      cashierInitialAmount: app().getCashReconciliationInitialValue(),
    });
  }

  protected override extra(): Extra {
    const whose = this.endsShift || !this.canSeeOthers() ? (app().getUser()?.id ?? EVERYBODY) : EVERYBODY;
    return { period: draftOf({ ...shopDays(), to: cloudNow() }), whose, collectors: [], denominations: [], last: null };
  }

  protected override askBeforeLeaving() {
    return true;
  }

  private canSeeOthers() {
    return !app().getBusiness() || hasManagerRights(app().resolveEntity()?.role);
  }

  override componentDidMount() {
    super.componentDidMount();
    this.load(
      'CashReconciliationDetailView/start',
      () => Promise.all([app().getDenominations(), this.findStart(this.state.whose)]),
      ([all, start]) => {
        this.setState({ denominations: all.filter(({ currency }) => currency === this.record.currency) });
        this.propose(start);
      },
    );
  }

  private propose = ({ since, last = null }: Start) => {
    this.since = since;
    this.setState({ last, period: draftOf({ from: since, to: cloudNow() }) }, this.calculate);
  };

  // What should be there -------------------------------------------------------------------------------------------------

  /**
   * The beginning of her shift; else the last count of the same money, since all that was taken from then on is in the
   * drawer. Without a recent one it is the morning, for whoever closes after midnight that of the day before.
   */
  private async findStart(whose: number): Promise<Start> {
    const morning = startOfWorkInShop();
    if (this.endsShift) {
      const shifts = ShiftManager.getInstance();
      await shifts.loadData();
      return { since: shifts.getShiftRecord()?.clockInTime ?? morning };
    }
    const { userId = null, businessId = null } = app().getOwner() ?? {};
    const { from: startCreatedAt } = shopDays(-RECENT_DAYS);
    const query = { startCreatedAt, orderField: 'created_at', orderDirection: 'desc', from: 0, limit: RECENT };
    const isBusiness = businessId && this.canSeeOthers();
    const recent = await ConnectionManager.getInstance(TendersApi).retrieveCashReconciliation(
      isBusiness ? null : (userId ?? app().getUser()?.id ?? null),
      isBusiness ? businessId : null,
      query,
    );
    const last = recent.find(count => covers(count, whose || null));
    return { since: last?.reconciliationEndDate ?? morning, last };
  }

  /** None while an hour cannot be read. */
  private readPeriod = (): { from: Date; to: Date | null } | null =>
    this.since ? { from: this.since, to: null } : (this.range.current?.read() ?? null);

  private async read({ from, to }: { from: Date; to: Date | null }) {
    const { whose } = this.state;
    const { businessId = null } = app().getOwner() ?? {};
    const isWhole = whose === EVERYBODY && businessId !== null;
    const scope = isWhole ? { allBusiness: true } : { allBusiness: false, focusProfessionalId: whose || null };
    const query = {
      startCreatedAt: from,
      endCreatedAt: to,
      ...scope,
    };
    const userId = app().getUser()?.id ?? null;
    const { orders, collectors, cashExpenses } = await ConnectionManager.getInstance(
      OrderListsApi,
    ).retrieveOrdersCashReconciliation(userId, businessId, query);
    const counted = orders.flatMap(({ transactions }) => (transactions ?? []).map(({ id }) => Number(id)));
    const period = { reconciliationStartDate: from, reconciliationEndDate: to ?? cloudNow() };
    if (isWhole) this.setState({ collectors });
    const cashierExpenses = cashExpenses || null;
    return { counted, figures: { ...readPayments(orders), cashierExpenses, ...scope, ...period } };
  }

  /** Whoever has typed what was paid out knows better: a bill may have been paid from another pocket. */
  private heed(figures: Figures): Figures {
    const { cashierExpenses } = this.state.draft;
    return cashierExpenses === this.record.cashierExpenses ? figures : { ...figures, cashierExpenses };
  }

  /** Until the first answer nobody can say what should be in the drawer. */
  private get isKnown() {
    return this.state.draft.reconciliationEndDate !== null;
  }

  /** Only the newest answer counts. */
  private calculate = () => {
    const period = this.readPeriod();
    if (!period) return;
    this.load('CashReconciliationDetailView/calculate', () => this.read(period), this.take, { quiet: true });
  };

  /** What the server says is nobody's work, and need not be kept from being lost. */
  private take = ({ figures }: Awaited<ReturnType<CashReconciliationDetailView['read']>>) => {
    const heeded = this.heed(figures);
    this.record = this.record.copyWith(figures);
    this.change(heeded);
  };

  private changePeriod = (period: RangeDraft) => {
    this.since = null;
    this.setState({ period }, this.calculate);
  };

  /** Each has a last count of her own. */
  private changeWhose = (whose: number) => {
    this.setState({ whose });
    if (!this.since) return this.setState({}, this.calculate);
    this.load('CashReconciliationDetailView/findStart', () => this.findStart(whose), this.propose, { quiet: true });
  };

  // Counting -------------------------------------------------------------------------------------------------------------

  private get pieces() {
    const { denominations } = this.state;
    const ofType = (wanted: DenominationType) => denominations.filter(({ type }) => type === wanted);
    return [...ofType(DenominationType.COIN), ...ofType(DenominationType.BILLET)];
  }

  private handleOnChangedDenomination = (denomination: Denomination, quantity: number) =>
    this.change({ cashierReviewedDetails: countPieces(this.state.draft, denomination, quantity) });

  private goOn = (denomination: Denomination) => {
    const { pieces } = this;
    this.rows.get(pieces[pieces.indexOf(denomination) + 1]?.id ?? null)?.focus();
  };

  // Saving ---------------------------------------------------------------------------------------------------------------

  /** A slip would leave the whole drawer missing on record. Whoever means it presses again. */
  protected override problem(draft: CashReconciliation) {
    if (!this.readPeriod()) return texts.input_generic_error;
    const isCounted = isBegun(draft) || !addUp(draft).cashierExpectedTotal;
    if (isCounted || this.isWarned) return null;
    this.isWarned = true;
    return texts.cash_nothing_counted;
  }

  /** After a failure on the way, the next press does only what is still missing. */
  async save(_owner: Owner, draft: CashReconciliation) {
    this.stored ??= await this.store(draft);
    if (this.endsShift) await this.endShift();
    return this.stored;
  }

  private async store(draft: CashReconciliation) {
    const client = ConnectionManager.getInstance(TendersApi);
    const userId = app().getUser()?.id ?? null;
    const period = this.readPeriod()!;
    const send = (keyed: TendersApi, count: CashReconciliation, counted: number[]) => {
      const shiftId = this.endsShift ? (ShiftManager.getInstance().getShiftRecord()?.id ?? null) : null;
      return keyed.createCashReconciliation(userId, app().getBusiness()?.id ?? null, count, shiftId, counted);
    };
    const name = `cash count of ${userId} since ${period.from.toISOString()}`;
    // Whoever counts the same hours again after a lost answer has counted them already.
    const announce = async (cashReconciliation: CashReconciliation) => {
      EventManager.getInstance().dispatchEvent(EventType.CASH_RECONCILIATION_CHANGED, { cashReconciliation });
      this.stored = cashReconciliation;
    };
    await takeOver(client, name, keyed => send(keyed, draft, []), announce);
    if (this.stored) return this.stored;
    const fresh = await this.read(period);
    const current = addUp(draft.copyWith(this.heed(fresh.figures)));
    if (current.cashierExpectedTotal !== addUp(draft).cashierExpectedTotal) {
      this.take(fresh);
      throw new Outdated();
    }
    const { answer } = await once(client, name, null, keyed => send(keyed, current, fresh.counted));
    await announce(answer);
    return answer;
  }

  /** Clocking turns in into out: whoever has gone home by another device must not come back by this one. */
  private async endShift() {
    const shifts = ShiftManager.getInstance();
    if ((await shifts.retrieveRequiredStatus()) === ShiftRecordStatus.CLOSED) await shifts.processShiftRecord();
  }

  protected override presentFailure(failure: unknown) {
    const isCounted = hasReference(failure, ErrorReferences.CASH_COUNTED);
    if (isCounted) this.calculate();
    if (isCounted || failure instanceof Outdated) this.dialogComponent.current?.present({ title: texts.cash_changed });
    else super.presentFailure(failure);
  }

  protected override leave(count: CashReconciliation) {
    if (this.endsShift && this.props.route.params?.logoutTransientAfterShiftClose) {
      this.act('CashReconciliationDetailView/logoutTransient', () => app().logoutTransient());
      return;
    }
    this.print(count).catch(failure => error('CashReconciliationDetailView/print', failure));
    leaveFor(this.props.navigation, Screens.CASH_RECONCILIATION_SUMMARY, {
      cashReconciliationSerialized: count.getSerialized(),
    });
  }

  /** Where nothing comes out unasked, the page of the count has a button for it. */
  private async print(count: CashReconciliation) {
    const printers = PrinterManager.getInstance();
    const isWanted = (await printers.canPrintAutomatic()) && !(await printers.needPrintDialog());
    if (isWanted) await printers.printCashReconciliation(count);
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  renderPeriod() {
    const { period, whose, collectors } = this.state;
    const team = app().getTeamUsers();
    const people = [...team, ...collectors.filter(({ id }) => !team.some(one => one.id === id))];
    const persons = people.map(person => ({ value: person.id, title: person.getDisplayName() }));
    return (
      <Section title={texts.cash_period} fields>
        <MomentRange
          ref={this.range}
          draft={period}
          onChange={this.changePeriod}
          testID="cash-reconciliation-detail-period"
        />
        {!!app().getBusiness() &&
          (!this.endsShift && this.canSeeOthers() ? (
            <ChoiceField
              value={whose}
              onChange={this.changeWhose}
              options={[{ value: EVERYBODY, title: texts.cash_everybody }, ...persons]}
              placeholder={texts.cash_whose}
              testID="cash-reconciliation-detail-account"
            />
          ) : (
            // Others may have put their money into the same drawer.
            <TextInputComponent
              value={app().getUser()?.getDisplayName()}
              placeholder={texts.cash_whose}
              editable={false}
              testID="cash-reconciliation-detail-account"
            />
          ))}
      </Section>
    );
  }

  /** Else nobody could tell why nothing was sold; and whoever has made a mistake there looks it up. */
  renderLast(last: CashReconciliation) {
    const { navigation } = this.props;
    const cashReconciliationSerialized = last.getSerialized();
    return (
      <Section>
        <OptionRowComponent
          icon="cash-register"
          title={fillText(texts.cash_last, { date: formatDateDayHour(inShop(last.reconciliationEndDate)) })}
          subtitle={texts.cash_last_text}
          onPress={() =>
            void navigate(navigation, Screens.CASH_RECONCILIATION_SUMMARY, { cashReconciliationSerialized })
          }
          testID="cash-reconciliation-detail-last"
        />
      </Section>
    );
  }

  renderPieces(title: string, wanted: DenominationType) {
    const pieces = this.pieces.filter(({ type }) => type === wanted);
    if (!pieces.length) return null;
    return (
      <Section title={title}>
        {pieces.map(denomination => (
          <DenominationRow
            key={denomination.id}
            ref={(row: { focus(): void } | null) => {
              if (row) this.rows.set(denomination.id, row);
            }}
            denomination={denomination}
            quantity={quantityOf(this.state.draft, denomination)}
            onChange={this.handleOnChangedDenomination}
            onSubmit={this.goOn}
            testID={`cash-reconciliation-detail-${wanted === DenominationType.COIN ? 'coin-' : ''}${denomination.value}`}
          />
        ))}
      </Section>
    );
  }

  fields() {
    const { last } = this.state;
    const isFixed = app().isCashReconciliationRestricted();
    return (
      <>
        {this.renderPeriod()}
        {last && this.renderLast(last)}
        <Section fields title={texts.cash_options}>
          <Pair>
            <AmountField
              {...this.bindValue('cashierInitialAmount')}
              placeholder={texts.printer_cash_initial}
              editable={!isFixed}
            />
            <AmountField {...this.bindValue('cashierExpenses')} placeholder={texts.cash_paid_out} />
          </Pair>
        </Section>
        {this.renderPieces(texts.cash_coins, DenominationType.COIN)}
        {this.renderPieces(texts.cash_notes, DenominationType.BILLET)}
        <CashFacts count={addUp(this.state.draft)} title={texts.cash_should_be} loading={!this.isKnown} />
      </>
    );
  }

  /** Both sums stay in view while the pieces move. */
  protected override around(fields: React.ReactNode, buttons: React.ReactNode) {
    const count = addUp(this.state.draft);
    const color = toAmount(count.cashierDifference) ? this.colors.aux03 : this.colors.positive;
    return (
      <>
        {fields}
        <View style={this.styles.sums}>
          <View style={this.styles.column}>
            <View>
              <Text style={this.styles.label}>{texts.printer_cash_counted}</Text>
              <Text style={this.styles.figure} testID="cash-counted">
                {formatAmount(count.currency, toAmount(count.cashierReviewedTotal))}
              </Text>
            </View>
            {this.isKnown && isBegun(count) && (
              <View style={this.styles.difference}>
                <View style={[this.styles.mark, { backgroundColor: color }]} />
                <Text style={this.styles.difference_text} testID="cash-difference">
                  {describeDifference(count)}
                </Text>
              </View>
            )}
          </View>
        </View>
        {buttons}
      </>
    );
  }
}

export default withAppearance(CashReconciliationDetailView, styles);
