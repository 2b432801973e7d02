/*
 * Lists the open and answered requirements of the card processor for the signed-in user. Each row
 * is built from one requirement, and pressing it passes the requirement in serialized form to the
 * detail screen. That screen dispatches REQUERIMENT_CHANGED after a save, the event named in
 * about.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { PaymentMethodsApi } from '@/api/paymentMethods';
import { getFormattedDate } from '@/foundation/format/dateFields';
import { textsOf } from '@/foundation/texts/Localization';
import { requirements } from '@/foundation/texts/payments/requirements';
import { type PaymentRequeriment, ProcessorRequerimentStatus } from '@/models/payments/PaymentRequeriment';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';

const texts = textsOf(requirements);

/** What the card processor still has to know. */
class PaymentRequerimentsView extends RecordList<PaymentRequeriment> {
  about() {
    return {
      name: 'PaymentRequerimentsView',
      title: texts.payment_requirements,
      testID: 'payment-requeriments',
      empty: texts.payment_requirements_empty,
      emptyText: texts.payment_requirements_empty_text,
      icon: 'clipboard-check-outline',
      event: 'REQUERIMENT_CHANGED',
    } as const;
  }

  fetch() {
    // Null when nobody is signed in; the request is made even so.
    const userId = ApplicationManager.getInstance().getUser()?.id ?? null;
    return ConnectionManager.getInstance(PaymentMethodsApi).retrievePaymentRequeriments(userId);
  }

  /** Only the processor asks. */
  protected override canAdd() {
    return false;
  }

  open(requeriment: PaymentRequeriment | null) {
    // Null stands for a new record, and nothing can be created here.
    if (!requeriment) return;
    // Route params carry the serialized form, which the detail screen turns back into a model in
    // begin.
    const paymentRequerimentSerialized = requeriment.getSerialized();
    navigate(this.props.navigation, Screens.PAYMENT_REQUERIMENT_DETAIL, { paymentRequerimentSerialized });
  }

  row(requeriment: PaymentRequeriment) {
    const { status, createdAt } = requeriment;
    // Stays empty when the requirement has no creation date. The filter below then drops it, so
    // the subtitle is the message alone with no stray dot before it.
    const day = createdAt && getFormattedDate(createdAt);
    // Rows are handed over as constructed components and not as JSX elements. PENDING alone gets
    // the alert icon; every other status gets the check mark.
    return new OptionRowComponent({
      title: requeriment.getName() ?? '',
      subtitle: [day, requeriment.getMessage()].filter(Boolean).join(' · '),
      icon: status === ProcessorRequerimentStatus.PENDING ? 'alert-circle-outline' : 'check-circle-outline',
      onPress: () => this.open(requeriment),
      testID: 'payment-requeriments-one',
    });
  }
}

export default withAppearance(PaymentRequerimentsView);
