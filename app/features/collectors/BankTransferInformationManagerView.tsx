/*
 * Lists the bank accounts of an owner and leads to the form for one of them. The fetched records
 * become option rows through row, and a press passes the record to open, which serializes it for
 * the detail screen. The event and key in about match those of the detail form, which is how a
 * change made there concerns this list.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TendersApi } from '@/api/tenders';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { bankTransfers } from '@/foundation/texts/payments/bankTransfers';
import type { BankTransferInformation } from '@/models/payments/BankTransferInformation';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';

const texts = textsOf(bankTransfers);

/** The accounts to which customers transfer what they owe. */
class BankTransferInformationManagerView extends RecordList<BankTransferInformation> {
  about() {
    return {
      name: 'BankTransferInformationManagerView',
      title: texts.bank_transfer_information_title,
      testID: 'bank-transfer-information-manager',
      empty: texts.bank_transfer_information_empty_title,
      emptyText: texts.bank_transfer_information_empty_text,
      icon: 'bank-transfer',
      add: texts.bank_transfer_information_add,
      event: 'BANK_TRANSFER_INFORMATION_CHANGED',
      key: 'bankTransferInformation',
    } as const;
  }

  fetch({ userId, businessId }: Owner) {
    // Both ids are passed on as they are; the choice between business and user is not made here.
    return ConnectionManager.getInstance(TendersApi).retrieveBanksTransferInformation(userId, businessId);
  }

  row(information: BankTransferInformation) {
    const { bankName, bankAccountNumber, bankAccountHolder } = information;
    // Missing parts leave no stray separator in the subtitle: number "123" with holder "Ana" gives
    // "123 · Ana", the number alone gives "123", and neither gives an empty text.
    return new OptionRowComponent({
      icon: 'bank-outline',
      title: bankName ?? '',
      subtitle: [bankAccountNumber, bankAccountHolder].filter(Boolean).join(' · '),
      onPress: () => this.open(information),
      fixedHeight: true,
      testID: 'bank-transfer-information-manager-account',
    });
  }

  /**
   * Answers with one fixed text at every call, so the caption does not differ from account to
   * account.
   */
  protected override day() {
    return texts.bank_transfer_information_all;
  }

  /**
   * Null stands for a new account: the params stay empty, and the detail form then begins with a
   * model made from an empty object.
   */
  open(information: BankTransferInformation | null) {
    const params = information ? { bankTransferInformation: information.getSerialized() } : {};
    navigate(this.props.navigation, Screens.BANK_TRANSFER_INFORMATION_DETAIL, params);
  }
}

export default withAppearance(BankTransferInformationManagerView);
