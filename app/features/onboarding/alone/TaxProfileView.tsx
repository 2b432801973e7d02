/*
 * Edits the name and number under which somebody pays taxes. fetch() brings the stored profile or,
 * where there is none, proposes the user's own name. save() trims both values, sends them and
 * loads the user again.
 */
import { AccountsApi } from '@/api/accounts';
import { BusinessApi } from '@/api/business';
import { ConnectionManager } from '@/api/ConnectionManager';
import type { Owner } from '@/foundation/session';
import { independent } from '@/foundation/texts/independent';
import { textsOf } from '@/foundation/texts/Localization';
import { UserTaxReceipt } from '@/models/fiscal/UserTaxReceipt';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import TaxNumberField from '@/ui/controls/TaxNumberField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(independent);
/**
 * Asked for at each use, not once when the module is loaded.
 */
const application = () => ApplicationManager.getInstance();

/** Under which name and number somebody who works alone pays taxes. The number heads her receipts. */
class TaxProfileView extends RecordForm<UserTaxReceipt> {
  about() {
    return { name: 'TaxProfileView', title: texts.independent_tax, testID: 'tax-profile' };
  }

  begin() {
    return new UserTaxReceipt();
  }

  protected override async fetch() {
    const user = await ConnectionManager.getInstance(AccountsApi).retrieveUserExtended();
    // The proposed name is only part of the draft until the form is saved.
    return new UserTaxReceipt().deserialize(user.userTaxReceipt ?? { fullName: user.getFullName() });
  }

  async save(_: Owner, { fullName, taxId }: UserTaxReceipt) {
    // Blank texts become null: ' 12 ' is sent as '12', while a field with nothing but spaces is
    // sent as null.
    const profile = { fullName: fullName?.trim() || null, taxId: taxId?.trim() || null };
    const userId = application().getUser()?.id ?? null;
    const saved = await ConnectionManager.getInstance(BusinessApi).updateTaxProfile(userId, profile);
    // Awaited before returning, so that other pages which read the application's user do not go on
    // with the old profile.
    await application().loadUser();
    return saved;
  }

  fields() {
    // The country of the application is handed to the number field and may be undefined if none is
    // known.
    return (
      <Section fields>
        <TextInputComponent
          {...this.bind('fullName')}
          placeholder={texts.independent_tax_name}
          autoCapitalize="words"
          maxLength={100}
          required
        />
        <TaxNumberField country={application().getCountry()?.isoCode2} bound={this.bind('taxId')} />
      </Section>
    );
  }
}

export default withAppearance(TaxProfileView);
