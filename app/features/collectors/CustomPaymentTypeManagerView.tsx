/*
 * Lists the tender types an owner has defined and opens one for editing or a blank form for a new
 * one. Records are read through PaymentManager, while the detail form writes through the tenders
 * API. Both screens name the same event and key, which ties the list to changes made in the form.
 */
import { PaymentManager } from '@/features/payments/PaymentManager';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { customPaymentTypes } from '@/foundation/texts/payments/customPaymentTypes';
import type { TransactionTenderTypeCustom } from '@/models/payments/TransactionTenderTypeCustom';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';

const texts = textsOf(customPaymentTypes);

/** The ways to pay that the business has named itself; each is a button at the till. */
class CustomPaymentTypeManagerView extends RecordList<TransactionTenderTypeCustom> {
  about() {
    return {
      name: 'CustomPaymentTypeManagerView',
      title: texts.custom_payment_type_manager_title,
      testID: 'custom-payment-type-manager',
      empty: texts.custom_payment_type_empty,
      emptyText: texts.custom_payment_type_empty_text,
      icon: 'cash-plus',
      add: texts.custom_payment_type_add,
      event: 'TRANSACTION_TENDER_TYPE_CUSTOM_CHANGED',
      key: 'tenderType',
    } as const;
  }

  fetch({ userId, businessId }: Owner) {
    // Goes through the manager rather than straight to the API, so this list and other callers of
    // the manager share one way of reading.
    return PaymentManager.getInstance().getTransactionTenderTypesCustom(userId, businessId);
  }

  row(tenderType: TransactionTenderTypeCustom) {
    // The name is all a row shows; a type without one gets an empty title instead of null.
    return new OptionRowComponent({
      icon: 'wallet-outline',
      title: tenderType.name ?? '',
      onPress: () => this.open(tenderType),
      fixedHeight: true,
      testID: 'custom-payment-type-manager-type',
    });
  }

  /**
   * A given type is serialized into the params; null leaves them empty, and the detail form
   * answers that with a new TransactionTenderTypeCustom.
   */
  open(tenderType: TransactionTenderTypeCustom | null) {
    const params = tenderType ? { tenderTypeSerialized: tenderType.getSerialized() } : {};
    navigate(this.props.navigation, Screens.CUSTOM_PAYMENT_TYPE_DETAIL, params);
  }
}

export default withAppearance(CustomPaymentTypeManagerView);
