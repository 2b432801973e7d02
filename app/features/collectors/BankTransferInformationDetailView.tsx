/*
 * Lets somebody add, edit or delete one set of bank transfer details. The record comes serialized
 * in the route params, begin turns it back into a model, the inputs in fields bind to its
 * properties, and save or remove sends it to the tenders API for the owner handed in. The form
 * relies on isNew to tell creating from updating, both for the title and for the call. The manager
 * view gives the same event and key in its own about, so the two have to change together.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TendersApi } from '@/api/tenders';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { bankTransfers } from '@/foundation/texts/payments/bankTransfers';
import { BankTransferInformation } from '@/models/payments/BankTransferInformation';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(bankTransfers);
const api = () => ConnectionManager.getInstance(TendersApi);

interface Params {
  /**
   * Derived from what getSerialized returns, so the param's type follows the model when its fields
   * change.
   */
  bankTransferInformation?: ReturnType<BankTransferInformation['getSerialized']>;
}

/** What somebody has to know who pays by transfer. */
class BankTransferInformationDetailView extends RecordForm<BankTransferInformation, ScreenProps<Params>> {
  about() {
    return {
      name: 'BankTransferInformationDetailView',
      title: this.isNew ? texts.bank_transfer_information_add : texts.bank_transfer_information_one,
      testID: 'bank-transfer-information-detail',
      event: 'BANK_TRANSFER_INFORMATION_CHANGED',
      key: 'bankTransferInformation',
    } as const;
  }

  /**
   * Adding and editing take the same path: with no record in the params, an empty object is
   * deserialized into the new model.
   */
  begin() {
    return new BankTransferInformation().deserialize(this.props.route.params?.bankTransferInformation ?? {});
  }

  save({ userId, businessId }: Owner, draft: BankTransferInformation) {
    // The update gets no separate id, so the draft must still carry the one it was opened with.
    return this.isNew
      ? api().createBankTransferInformation(userId, businessId, draft)
      : api().updateBankTransferInformation(userId, businessId, draft);
  }

  protected override remove({ userId, businessId }: Owner, { id }: BankTransferInformation) {
    return api().deleteBankTransferInformation(userId, businessId, id);
  }

  fields() {
    // The names given to bind are the model's property names. The account number is typed without
    // correction or completion, as a changed character would point to another account. The
    // additional field is the one input that may stay empty.
    return (
      <Section fields>
        <TextInputComponent
          {...this.bind('bankName')}
          placeholder={texts.bank_transfer_information_bank}
          maxLength={100}
          required
        />
        <TextInputComponent
          {...this.bind('bankAccountNumber')}
          placeholder={texts.bank_transfer_information_number}
          maxLength={50}
          autoCapitalize="characters"
          autoComplete="off"
          autoCorrect={false}
          required
        />
        <TextInputComponent
          {...this.bind('bankAccountHolder')}
          placeholder={texts.bank_transfer_information_holder}
          maxLength={100}
          autoCapitalize="words"
          required
        />
        <TextInputComponent
          {...this.bind('bankAdditionalField')}
          placeholder={texts.bank_transfer_information_more}
          maxLength={500}
          multiline
        />
      </Section>
    );
  }
}

export default withAppearance(BankTransferInformationDetailView);
