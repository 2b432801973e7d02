import React from 'react';
import { View } from 'react-native';
import {
  cancelHostPaymentSession,
  endHostPaymentUnheard,
  followHostPayment,
  type HostProgress,
  tellWhetherCharged,
} from '@/features/payments/displays/hostPayment';
import { connection } from '@/foundation/texts/connection';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { paymentDevices } from '@/foundation/texts/payments/paymentDevices';
import { tender } from '@/foundation/texts/tender';
import { isForCashier } from '@/models/devices/CustomerDisplay';
import type { Collector } from '@/models/orders/Collector';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import DialogComponent from '@/ui/dialogs/DialogComponent';
import NoticeComponent, { type NoticeAction } from '../NoticeComponent';

const texts = textsOf(connection, paymentDevices, tender);

const steps = {
  tip: 'payment_device_tip',
  card: 'payment_device_card',
  declined: 'payment_device_declined',
} as const;

interface Props {
  collector: Collector;
  /** What is to be paid there. */
  figure: string;
  /** It has ended there, or may have. */
  onEnded: (isPaid: boolean, wantsCash?: boolean) => void;
}

/** The live request may not be heard for a while; the order itself says the same. */
const LOOK_AGAIN_MS = 15_000;
/** So long a device may take to stop its terminal. After that, somebody has to look at it. */
const STOP_MS = 15_000;

interface State extends HostProgress {
  /** It was asked to give the payment back, and has not answered for long. */
  isSilent: boolean;
}

/** The money of this order is taken by another device. Until that has said how it ended, nobody takes it here. */
class PaymentElsewhere extends ManagedComponent<Props, State> {
  override state: State = { status: 'pending', isSilent: false };
  private dialog = React.createRef<InstanceType<typeof DialogComponent>>();
  private stop = () => {};

  override componentDidMount() {
    const { collector, onEnded } = this.props;
    this.stop = followHostPayment(collector, { onProgress: this.handleOnProgress, onCompleted: onEnded });
    this.lookAgain();
  }

  override componentWillUnmount() {
    this.stop();
    super.componentWillUnmount();
  }

  private handleOnProgress = (progress: HostProgress) => {
    const isFirst = progress.isCalledOff && !this.state.isCalledOff;
    if (isFirst) this.later(STOP_MS, () => this.setState({ isSilent: true }));
    this.setState(progress);
  };

  private lookAgain = () =>
    this.later(LOOK_AGAIN_MS, () => {
      this.props.onEnded(false);
      this.lookAgain();
    });

  /** Whoever has pressed waits for that device: she must know when it cannot hear of it. */
  private async tell(telling: Promise<boolean>) {
    if (!(await telling)) this.dialog.current?.present({ title: texts.connection_generic_error });
  }

  private handleOnPressTakeBack = () => this.tell(cancelHostPaymentSession(this.props.collector));

  private handleOnPressNotPaid = () => {
    const { collector } = this.props;
    const { name } = collector;
    this.dialog.current?.present({
      title: fillText(texts.payment_device_not_paid_question, { name }),
      buttonPositiveTitle: texts.payment_device_not_paid,
      buttonNegativeTitle: texts.word_back,
      buttonPositiveOnPress: () => this.tell(endHostPaymentUnheard(collector)),
    });
  };

  /** Of the terminal there, which cannot say it itself. */
  private answer = (isCharged: boolean) => () => this.tell(tellWhetherCharged(this.props.collector, isCharged));

  private handleOnPressNotCharged = () =>
    this.dialog.current?.present({
      title: texts.tender_unknown_confirm,
      buttonPositiveTitle: texts.tender_missing_confirm,
      buttonNegativeTitle: texts.word_back,
      buttonPositiveOnPress: this.answer(false),
    });

  private get isUnclear() {
    return isForCashier(this.state.step) && !this.isAnswered;
  }

  /** The device takes the answer away once it has heard it. */
  private get isAnswered() {
    return typeof this.state.isCharged === 'boolean';
  }

  private describe() {
    const { status, step, isCalledOff } = this.state;
    if (this.isUnclear) return fillText(texts.payment_device_unclear, { name: this.props.collector.name });
    if (isCalledOff) return texts.payment_device_stopping;
    if (status === 'none' || this.isAnswered) return texts.payment_device_waits;
    return texts[steps[step as keyof typeof steps] ?? 'payment_device_chooses'];
  }

  private getActions(): NoticeAction[] {
    const { isCalledOff, isSilent, step } = this.state;
    const action = (title: string, onPress: () => void, name: string) => [
      { title, onPress, isQuiet: true, testID: `service-payment-action-${name}` },
    ];
    if (this.isUnclear)
      return [
        ...(step === 'reader' ? action(texts.tender_reader_charged, this.answer(true), 'charged-there') : []),
        ...action(texts.tender_missing_confirm, this.handleOnPressNotCharged, 'not-charged-there'),
      ];
    if (isSilent) return action(texts.payment_device_not_paid, this.handleOnPressNotPaid, 'not-paid-there');
    return isCalledOff ? [] : action(texts.payment_device_take_back, this.handleOnPressTakeBack, 'take-back');
  }

  override render() {
    const { collector, figure } = this.props;
    return (
      <View style={this.theme.flex_1}>
        <DialogComponent ref={this.dialog} />
        <NoticeComponent
          figure={figure}
          icon={this.isUnclear ? 'help-circle-outline' : undefined}
          color={this.colors.aux03}
          title={
            this.isUnclear ? texts.tender_missing : fillText(texts.payment_device_elsewhere, { name: collector.name })
          }
          detail={this.describe()}
          actions={this.getActions()}
          testID="service-payment-action-elsewhere"
        />
      </View>
    );
  }
}

export default withAppearance(PaymentElsewhere);
