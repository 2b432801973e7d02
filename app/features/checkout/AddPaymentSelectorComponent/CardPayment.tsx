import React from 'react';
import { View } from 'react-native';
import type { PaymentDeviceRecord } from '@/api/displays';
import { PaymentManager } from '@/features/payments/PaymentManager';
import { formatAmount } from '@/foundation/format/money';
import { textsOf } from '@/foundation/texts/Localization';
import { surcharge } from '@/foundation/texts/surcharge';
import { tender } from '@/foundation/texts/tender';
import { isDue } from '@/models/amounts';
import { facesCustomer, isKiosk, isStation } from '@/shell/session/station';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import DialogComponent from '@/ui/dialogs/DialogComponent';
import { findCharger, type ReaderOption } from '../charge/cardCharger';
import { type Payee, purposeOf } from '../charge/cardPurpose';
import { type CardEnd, CardSale, type CardSaleHost, type CardStep, findEnd } from '../charge/cardSale';
import type { CardKind } from '../charge/cardSurcharge';
import { offeredWays } from '../charge/offeredWays';
import type { TenderSheetRequest } from '../charge/tenderSheet';
import NoticeComponent, { type NoticeAction } from '../NoticeComponent';
import { describeEnd, describeStep } from './describeCard';

const texts = textsOf(surcharge, tender);

interface CardPaymentProps {
  request: TenderSheetRequest;
  /** What the card is to pay; without an amount nothing is charged, and only the given end is dealt with. */
  value: number | null;
  end: CardEnd | null;
  sign: (amount: number) => Promise<string | null>;
  /** While it works, the sheet must stay. */
  onWorking: (isWorking: boolean) => void;
  /** What was paid, as the server has it now; `isPlain`: there is nothing to explain, so the sheet can go. */
  onUpdated: (paid: Payee, isPlain: boolean) => void;
  /** It has ended otherwise, or somebody has to decide. */
  onFailed: () => void;
  /** Back to the other ways to pay. */
  onLeave: () => void;
  onPressPaymentDevice?: (device: PaymentDeviceRecord, amount: number | null) => void;
  testIDPrefix: string;
}

interface State {
  step: CardStep;
  end: CardEnd | null;
  question: { surcharge: number; answer: (kind: CardKind | null) => void } | null;
  /** What a credit card pays on top. */
  surcharge: number;
  /** What the reader has to know. */
  choice: { title: string; options: readonly ReaderOption[]; answer: (place: number | null) => void } | null;
  devices: readonly PaymentDeviceRecord[];
}

/** Somebody has to look at the terminal, or at the network. */
const FOR_STAFF: readonly CardEnd['name'][] = ['unknown', 'missing', 'reader', 'unsaved'];
/** How soon the terminal is asked again when it could not say what became of a charge. */
const ASK_AGAIN_MS = 4_000;

/** What people see of a card payment, from the first question to its end and what follows from it. */
class CardPayment extends ManagedComponent<CardPaymentProps, State> implements CardSaleHost {
  override state: State = { step: 'checking', end: null, question: null, surcharge: 0, choice: null, devices: [] };
  private dialog = React.createRef<InstanceType<typeof DialogComponent>>();
  private sale: CardSale | null = null;

  override componentDidMount() {
    if (this.props.end) this.finish(this.props.end);
    else this.charge();
  }

  override componentWillUnmount() {
    this.state.question?.answer(null);
    this.state.choice?.answer(null);
    super.componentWillUnmount();
  }

  /** Settles open charges again, as the screen was told that there is news. */
  settle = () => this.work(() => findEnd(purposeOf(this.props.request)));

  private charge = () => {
    const { request, value } = this.props;
    if (value === null) return;
    this.work(async () => {
      // Benefits need the PIN, which readers do not take.
      const found = request.ebtAccountType ? null : await findCharger();
      const terminal = request.terminal ?? found?.terminal ?? null;
      this.sale = new CardSale({ ...request, terminal }, value, this, undefined, found?.charger);
      return this.sale.run();
    });
  };

  private async work(run: () => Promise<CardEnd>) {
    this.props.onWorking(true);
    this.setState({ step: 'checking', end: null, surcharge: 0 });
    const end = await run();
    this.sale = null;
    this.finish(end);
  }

  private finish(end: CardEnd) {
    const { onWorking, onUpdated, onFailed, onLeave } = this.props;
    onWorking(false);
    if (end.name === 'dropped') return onLeave();
    if ('order' in end) {
      // A customer has waited for nothing else.
      const isPlain = end.name === 'paid' ? !end.isLate && !isDue(end.rest) : facesCustomer();
      // What needs no word leaves the last step on the sheet while that closes.
      if (!isPlain) this.setState({ end });
      return onUpdated(end.order, isPlain);
    }
    this.setState({ end });
    onFailed();
    const isLeftToTill = this.isLeftToTill(end);
    if (isLeftToTill && end.name !== 'unsaved')
      PaymentManager.getInstance().askTill(end.name === 'reader' ? 'reader' : 'unclear', this.settle);
    if (end.name === 'unknown' || (isLeftToTill && end.name === 'unsaved'))
      this.later(ASK_AGAIN_MS, () => this.lookAgain(end));
    if (end.name === 'absent') this.loadDevices();
  }

  /** A customer decides nothing about her own charge. */
  private isLeftToTill = ({ name }: CardEnd) => FOR_STAFF.includes(name) && facesCustomer();

  /** No cashier stands beside a kiosk: its customer goes to one. */
  private describeCheck() {
    const { order } = this.props.request;
    if (!isKiosk() || !order) return { detail: texts.tender_customer_checked_detail };
    return { figure: String(order.sequence ?? order.id), detail: texts.tender_customer_checked_number };
  }

  /** Without a word, since most of these questions change nothing. */
  private async lookAgain(before: CardEnd) {
    if (this.state.end !== before) return;
    const end = await findEnd(purposeOf(this.props.request));
    if (this.state.end === before) this.finish(end);
  }

  /** Other devices with a terminal, the display of this till before all. */
  private loadDevices() {
    if (this.props.onPressPaymentDevice) this.setState({ devices: offeredWays().paymentDevices });
  }

  // What the sale asks of people -----------------------------------------------------------------------------------------

  show(step: CardStep) {
    this.setState({ step });
  }

  sign(amount: number) {
    return this.props.sign(amount);
  }

  choose = (title: string, options: readonly ReaderOption[]) =>
    new Promise<number | null>(resolve => {
      const answer = (place: number | null) => {
        this.setState({ choice: null });
        resolve(place);
      };
      this.setState({ choice: { title, options, answer } });
    });

  chooseCardKind(surcharge: number) {
    return new Promise<CardKind | null>(resolve => {
      const answer = (kind: CardKind | null) => {
        this.setState({ question: null, surcharge: kind === 'credit' ? surcharge : 0 });
        resolve(kind);
      };
      this.setState({ question: { surcharge, answer } });
    });
  }

  private confirmSurcharge = () => {
    const { question } = this.state;
    if (!question) return;
    this.dialog.current?.present({
      title: `${texts.surcharge}: ${formatAmount(this.props.request.currency, question.surcharge)}`,
      buttonPositiveTitle: texts.tender_charge,
      buttonNegativeTitle: texts.word_back,
      buttonPositiveOnPress: () => question.answer('credit'),
    });
  };

  /** A terminal that never speaks again must not keep the order from being paid. */
  private askIfCharged = () =>
    this.dialog.current?.present({
      title: texts.tender_unknown_confirm,
      buttonPositiveTitle: texts.tender_missing_confirm,
      buttonNegativeTitle: texts.word_back,
      buttonPositiveOnPress: () => void this.confirmNotCharged(),
    });

  /** The cashier has looked at the terminal. */
  private confirmNotCharged = () =>
    this.work(async () => {
      await PaymentManager.getInstance().setAsidePendingSales(purposeOf(this.props.request));
      return findEnd(purposeOf(this.props.request));
    });

  private confirmCharged = () =>
    this.work(async () => {
      await PaymentManager.getInstance().confirmPendingSales(purposeOf(this.props.request));
      const end = await findEnd(purposeOf(this.props.request));
      // She knows that already, and nothing is left to explain.
      return end.name === 'found' ? { name: 'paid', order: end.order, approved: 0, rest: 0, isLate: false } : end;
    });

  // What can be pressed --------------------------------------------------------------------------------------------------

  private action(name: string, title: string, onPress: () => void): NoticeAction {
    return { title, onPress, testID: `${this.props.testIDPrefix}-card-${name}` };
  }

  private getStepActions(step: CardStep): NoticeAction[] {
    if (!this.sale?.isStoppedHere() || (step !== 'presenting' && step !== 'unstopped')) return [];
    return [{ ...this.action('stop', texts.tender_stop, () => this.sale?.cancel()), isQuiet: true }];
  }

  private getEndActions(end: CardEnd): NoticeAction[] {
    const { value, onLeave, onPressPaymentDevice } = this.props;
    const later = this.action('later', texts.tender_later, onLeave);
    const ask = this.action('ask', texts.tender_ask_again, this.settle);
    switch (end.name) {
      case 'paid':
      case 'found':
        return [this.action('continue', texts.word_done, onLeave)];
      case 'unknown':
        return [
          ask,
          later,
          { ...this.action('not-charged', texts.tender_missing_confirm, this.askIfCharged), isQuiet: true },
        ];
      case 'missing':
        return [ask, this.action('not-charged', texts.tender_missing_confirm, this.confirmNotCharged), later];
      case 'reader':
        return [
          this.action('charged', texts.tender_reader_charged, this.confirmCharged),
          this.action('not-charged', texts.tender_reader_not_charged, this.confirmNotCharged),
          later,
        ];
      case 'unsaved':
        return [this.action('save', texts.tender_save_now, this.settle), later];
      case 'absent':
        return [
          ...this.state.devices.map(device =>
            this.action(`device-${device.id}`, device.name ?? '', () => onPressPaymentDevice?.(device, value)),
          ),
          this.action('leave', texts.tender_other_way, onLeave),
        ];
      default:
        return [
          ...(value === null ? [] : [this.action('retry', texts.word_retry, this.charge)]),
          this.action('leave', value === null ? texts.word_close : texts.tender_other_way, onLeave),
        ];
    }
  }

  private renderQuestion(surcharge: number) {
    const { request, value } = this.props;
    const priced = (title: string, amount: number) => `${title} · ${formatAmount(request.currency, amount)}`;
    const answer = (kind: CardKind | null) => () => this.state.question?.answer(kind);
    return (
      <NoticeComponent
        icon="credit-card-outline"
        color={this.colors.primaryAccent}
        title={texts.tender_kind_question}
        actions={[
          this.action('credit', priced(texts.tender_credit, (value ?? 0) + surcharge), this.confirmSurcharge),
          this.action('debit', priced(texts.tender_debit, value ?? 0), answer('debit')),
          this.action('drop', texts.word_cancel, answer(null)),
        ]}
        testID={`${this.props.testIDPrefix}-card-kind`}
      />
    );
  }

  private renderChoice({ title, options, answer }: NonNullable<State['choice']>) {
    return (
      <NoticeComponent
        icon="credit-card-wireless-outline"
        color={this.colors.primaryAccent}
        title={title}
        actions={[
          ...options.map((option, place) => this.action(`choice-${place}`, option.title, () => answer(place))),
          this.action('drop', texts.word_cancel, () => answer(null)),
        ]}
        testID={`${this.props.testIDPrefix}-card-choice`}
      />
    );
  }

  private renderNotice() {
    const { request, value, testIDPrefix } = this.props;
    const { step, end, question, surcharge, choice, devices } = this.state;
    if (question) return this.renderQuestion(question.surcharge);
    if (choice) return this.renderChoice(choice);
    if (!end)
      return (
        <NoticeComponent
          figure={value === null ? undefined : formatAmount(request.currency, value + surcharge)}
          {...describeStep(step)}
          {...(step === 'presenting' && isStation() && { detail: undefined })}
          actions={this.getStepActions(step)}
          testID={`${testIDPrefix}-card-${step}`}
        />
      );
    if (this.isLeftToTill(end))
      return (
        <NoticeComponent
          title={texts.tender_customer_checked}
          {...this.describeCheck()}
          actions={[]}
          testID={`${testIDPrefix}-card-checked`}
        />
      );
    const absence = devices.length ? texts.tender_other_device : texts.tender_no_terminal_detail;
    return (
      <NoticeComponent
        {...(end.name === 'absent' && { detail: absence })}
        {...describeEnd(end, request.currency)}
        actions={this.getEndActions(end)}
        testID={`${testIDPrefix}-card-${end.name}`}
      />
    );
  }

  override render() {
    return (
      <View style={this.theme.flex_1}>
        <DialogComponent ref={this.dialog} />
        {this.renderNotice()}
      </View>
    );
  }
}

export default withAppearance(CardPayment);
