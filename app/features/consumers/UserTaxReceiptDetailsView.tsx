/*
 * Lets the signed-in user edit the name, number and kind under which tax receipts are made out.
 * The RecordForm base class is given the steps: fetch fills a record, fields binds the inputs to
 * it, save sends it and reloads the user, and announce tells the rest of the application. The
 * profile is part of the user, which is why fetch reads it from there and the event is a change of
 * the user.
 */
import { AccountsApi } from '@/api/accounts';
import { BusinessApi } from '@/api/business';
import { ConnectionManager } from '@/api/ConnectionManager';
import { receiptChoices } from '@/features/customers/taxReceiptTypes';
import { type EventAction, EventManager, EventType } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { belongings } from '@/foundation/texts/consumers/belongings';
import { textsOf } from '@/foundation/texts/Localization';
import { CustomerType } from '@/models/customers/Customer';
import { UserTaxReceipt } from '@/models/fiscal/UserTaxReceipt';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { isDominican } from '@/shell/session/entity';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import ChoiceField from '@/ui/controls/ChoiceField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(belongings);
/**
 * Looks up the manager at each use and not when the module loads.
 */
const application = () => ApplicationManager.getInstance();

/** In whose name a customer gets tax receipts, and under which number. */
class UserTaxReceiptDetailsView extends RecordForm<UserTaxReceipt> {
  about() {
    return { name: 'UserTaxReceiptDetailsView', title: texts.tax_receipt_profile, testID: 'user-tax-receipt' };
  }

  begin() {
    return new UserTaxReceipt();
  }

  /**
   * A stored profile is taken whole, and the defaults are not merged into its gaps. Without one,
   * the form starts with the user's full name and the type for a person. Both go through
   * deserialize, so the form gets a UserTaxReceipt either way.
   */
  protected override async fetch() {
    const user = await ConnectionManager.getInstance(AccountsApi).retrieveUserExtended();
    const usual = { fullName: user.getFullName(), type: CustomerType.PERSON };
    return new UserTaxReceipt().deserialize(user.userTaxReceipt ?? usual);
  }

  /**
   * The owner is ignored, since the profile is saved under the user's id.
   */
  async save(_: Owner, { fullName, taxId, type, taxReceiptType }: UserTaxReceipt) {
    // Names and numbers lose their outer spaces, and what is then empty becomes null: " Ana " is
    // sent as "Ana", and three spaces as null.
    const profile = { fullName: fullName?.trim() || null, taxId: taxId?.trim() || null, type, taxReceiptType };
    const userId = application().getUser()?.id ?? null;
    const saved = await ConnectionManager.getInstance(BusinessApi).updateTaxProfile(userId, profile);
    // The user is loaded again after the update and before save resolves, so whoever waits for
    // save finds the reload done. A failure in either request rejects save.
    await application().loadUser();
    return saved;
  }

  /** An order that is being written down wants to know. */
  protected override announce(_: UserTaxReceipt, action: EventAction) {
    // The event carries the action but not the record, so listeners have to get the profile from
    // elsewhere.
    EventManager.getInstance().dispatchEvent(EventType.USER_CHANGED, { action });
  }

  /**
   * The receipt kind can be chosen just where isDominican holds. Elsewhere the field is absent,
   * and save sends back the value that was loaded.
   */
  fields() {
    return (
      <Section fields>
        <ChoiceField
          {...this.bindValue('type')}
          placeholder={texts.tax_receipt_profile_who}
          options={[
            { title: texts.tax_receipt_profile_person, value: CustomerType.PERSON },
            { title: texts.tax_receipt_profile_company, value: CustomerType.BUSINESS },
          ]}
        />
        <TextInputComponent
          {...this.bind('fullName')}
          placeholder={texts.tax_receipt_profile_name}
          autoCapitalize="words"
          maxLength={100}
          required
        />
        <TextInputComponent
          {...this.bind('taxId')}
          placeholder={texts.tax_receipt_profile_id}
          autoCapitalize="characters"
          autoCorrect={false}
          required
        />
        {isDominican() && (
          <ChoiceField
            {...this.bindValue('taxReceiptType')}
            placeholder={texts.tax_receipt_profile_kind}
            options={receiptChoices()}
          />
        )}
      </Section>
    );
  }
}

export default withAppearance(UserTaxReceiptDetailsView);
