/*
 * Shows one supplier as a form, to be written down or corrected. The route decides which: with a
 * supplierId the record is fetched, without one the form begins with what the caller already knows
 * of the name and tax number. The fields are bound by name to the draft that RecordForm keeps, and
 * save sends that draft to the cloud as a new record or a change, going by its id.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { ExpensesApi } from '@/api/expenses';
import { taxIdLabel } from '@/features/customers/taxIdLabel';
import { inWords } from '@/foundation/logs/inWords';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { supplier as supplierTexts } from '@/foundation/texts/supplier';
import { Supplier, SupplierType } from '@/models/documents/Supplier';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import { emailProps } from '@/ui/controls/emailProps';
import SwitchTabComponent from '@/ui/controls/SwitchTabComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';

const texts = textsOf(supplierTexts);

interface Params {
  /** The saved one to change. */
  supplierId?: number;
  /** What is known of a new one. */
  name?: string | null;
  taxId?: string | null;
}

/**
 * Blank text becomes null, so "  " is stored as no value at all and " Acme " as "Acme".
 */
const trimmed = (text: string | null) => text?.trim() || null;

/** A supplier, new or known. */
class SupplierDetailView extends RecordForm<Supplier, ScreenProps<Params>> {
  about() {
    return {
      name: 'SupplierDetailView',
      title: this.isNew ? texts.supplier_new : texts.supplier_summary_title,
      testID: 'supplier-detail',
      event: 'SUPPLIER_CHANGED',
      key: 'supplier',
    } as const;
  }

  /**
   * The route may come without params, so both texts fall back to null. The type needs a value
   * from the start, as the switch offers just two and save sends whichever the draft has.
   */
  begin() {
    const { name = null, taxId = null } = this.props.route.params ?? {};
    return new Supplier().copyWith({ type: SupplierType.BUSINESS, name, taxId });
  }

  /**
   * Goes by the same supplierId that fetch reads, so the two must change together.
   */
  protected override mustFetch() {
    return !!this.props.route.params?.supplierId;
  }
  protected override fetch({ userId, businessId }: Owner) {
    const client = ConnectionManager.getInstance(ExpensesApi);
    return client.retrieveSupplier(userId, businessId, this.props.route.params?.supplierId);
  }

  protected override askBeforeLeaving() {
    return true;
  }

  /**
   * Just the six values of the form are sent. Whatever else the draft carries stays behind, so a
   * new field has to be added both here and in fields().
   */
  save({ userId, businessId }: Owner, { id, type, ...draft }: Supplier) {
    const client = ConnectionManager.getInstance(ExpensesApi);
    const { name, taxId, email, phone, notes } = draft;
    const written = {
      ...{ type, name: trimmed(name), taxId: trimmed(taxId), email: trimmed(email) },
      ...{ phone: trimmed(phone), notes: trimmed(notes) },
    };
    // A draft from begin() has no id and is created. A fetched one brings its id along and is
    // updated.
    return id
      ? client.updateSupplier(userId, businessId, id, written)
      : client.createSupplier(userId, businessId, written);
  }

  /**
   * The cloud may refuse because something still needs the supplier. That one code gets a text of
   * its own here, so that the user learns why the record stays.
   */
  protected override remove({ userId, businessId }: Owner, { id }: Supplier) {
    return inWords(ConnectionManager.getInstance(ExpensesApi).deleteSupplier(userId, businessId, id), {
      'request/still_needed': () => texts.supplier_needed,
    });
  }

  fields() {
    return (
      <Section fields>
        <SwitchTabComponent
          {...this.bindChoice('type')}
          leftOption={{ label: texts.supplier_business, icon: 'domain', value: SupplierType.BUSINESS }}
          rightOption={{ label: texts.supplier_person, icon: 'account-outline', value: SupplierType.PERSON }}
          flush
        />
        <TextInputComponent {...this.bind('name')} placeholder={texts.supplier_name} required autoCapitalize="words" />
        <TextInputComponent
          {...this.bind('taxId')}
          placeholder={taxIdLabel()}
          autoCapitalize="characters"
          autoCorrect={false}
        />
        <Pair>
          <TextInputComponent {...this.bind('phone')} placeholder={texts.supplier_phone} keyboardType="phone-pad" />
          <TextInputComponent {...this.bind('email')} {...emailProps()} />
        </Pair>
        <TextInputComponent {...this.bind('notes')} placeholder={texts.supplier_notes} multiline maxLength={512} />
      </Section>
    );
  }
}

export default withAppearance(SupplierDetailView);
