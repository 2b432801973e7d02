import React from 'react';
import { View } from 'react-native';
import { error } from '@/foundation/logs/errors';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { paymentDevices } from '@/foundation/texts/payments/paymentDevices';
import type { Collector } from '@/models/orders/Collector';
import { backend } from '@/platform/backend';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import DialogComponent from '@/ui/dialogs/DialogComponent';
import NoticeComponent from '../NoticeComponent';

const texts = textsOf(paymentDevices);

interface Props {
  collector: Collector;
  /** What is to be paid there. */
  figure: string;
  /** It has ended there, or may have. */
  onEnded: (isPaid: boolean) => void;
}

const OPEN: unknown[] = ['none', 'pending'];
/** The live request may not be heard for a while; the order itself says the same. */
const LOOK_AGAIN_MS = 15_000;

/** The money of this order is taken by another device. Until that has said how it ended, nobody takes it here. */
class PaymentElsewhere extends ManagedComponent<Props, { status: unknown; step: unknown }> {
  override state = { status: 'pending', step: null };
  private dialog = React.createRef<InstanceType<typeof DialogComponent>>();
  private stop = () => {};

  override componentDidMount() {
    const { collector, onEnded } = this.props;
    this.stop = backend.documents.listen(
      collector.request,
      ({ data }) => {
        if (data && OPEN.includes(data.status)) this.setState({ status: data.status, step: data.step ?? null });
        else onEnded(data?.status === 'completed');
      },
      failure => error('PaymentElsewhere/listen', failure),
    );
    this.lookAgain();
  }

  override componentWillUnmount() {
    this.stop();
    super.componentWillUnmount();
  }

  private lookAgain = () =>
    this.later(LOOK_AGAIN_MS, () => {
      this.props.onEnded(false);
      this.lookAgain();
    });

  /** Only somebody who has looked at the other device can know. */
  private handleOnPressNotPaid = () => {
    const { name, request } = this.props.collector;
    this.dialog.current?.present({
      title: fillText(texts.payment_device_not_paid_question, { name }),
      buttonPositiveTitle: texts.payment_device_not_paid,
      buttonNegativeTitle: texts.word_back,
      buttonPositiveOnPress: () =>
        backend.documents
          .update(request, { status: 'canceled' })
          .catch(failure => error('PaymentElsewhere/handleOnPressNotPaid', failure)),
    });
  };

  private describe() {
    const { status, step } = this.state;
    if (status === 'none') return texts.payment_device_waits;
    return step === 'card' ? texts.payment_device_card : texts.payment_device_chooses;
  }

  override render() {
    const { collector, figure } = this.props;
    return (
      <View style={this.theme.flex_1}>
        <DialogComponent ref={this.dialog} />
        <NoticeComponent
          figure={figure}
          title={fillText(texts.payment_device_elsewhere, { name: collector.name })}
          detail={this.describe()}
          actions={[
            {
              title: texts.payment_device_not_paid,
              isQuiet: true,
              onPress: this.handleOnPressNotPaid,
              testID: 'service-payment-action-not-paid-there',
            },
          ]}
          testID="service-payment-action-elsewhere"
        />
      </View>
    );
  }
}

export default withAppearance(PaymentElsewhere);
