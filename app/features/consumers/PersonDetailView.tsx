/*
 * Creates, changes or deletes one customer, of whom the full name is the one thing that can be
 * edited here. The class fills in the steps of RecordForm: begin gives the draft, fields binds an
 * input to it, save sends it and remove deletes it. The calls to the server go out under the id of
 * the signed-in user, not under the owner that save and remove are handed.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomersApi } from '@/api/customers';
import type { Owner } from '@/foundation/session';
import { belongings } from '@/foundation/texts/consumers/belongings';
import { textsOf } from '@/foundation/texts/Localization';
import { Customer, CustomerOwnerType, type CustomerSerialized } from '@/models/customers/Customer';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(belongings);
const api = () => ConnectionManager.getInstance(CustomersApi);
/**
 * Read anew at each call, and null when nobody is signed in.
 */
const me = () => ApplicationManager.getInstance().getUser()?.id ?? null;

/** Somebody for whom appointments are booked. */
class PersonDetailView extends RecordForm<Customer, ScreenProps<{ customerSerialized?: CustomerSerialized }>> {
  about() {
    return {
      name: 'PersonDetailView',
      title: texts.person_title,
      testID: 'person-detail',
      event: 'CUSTOMER_CHANGED',
      key: 'customer',
    } as const;
  }

  begin() {
    // The route carries the customer in serialized form. Without one the form starts from a blank
    // customer of type CUSTOMER, the same type by which PersonManagerView fetches its list.
    const known = this.props.route.params?.customerSerialized?.deserialize();
    return known ?? new Customer().copyWith({ ownerType: CustomerOwnerType.CUSTOMER });
  }

  /** Two people may share a name. */
  save(_: Owner, draft: Customer) {
    // Spaces around the name are cut off before sending. A missing name gives undefined here and
    // does not throw.
    const person = draft.copyWith({ fullName: draft.fullName?.trim() });
    return this.isNew
      ? api().createCustomer(me(), null, person, null, true)
      : api().updateCustomer(me(), null, person, null, true);
  }

  protected override remove(_: Owner, { id }: Customer) {
    return api().deleteCustomer(me(), null, id);
  }

  fields() {
    return (
      <Section fields>
        <TextInputComponent
          {...this.bind('fullName')}
          placeholder={texts.person_fullname}
          autoCapitalize="words"
          autoCorrect={false}
          maxLength={100}
          required
        />
      </Section>
    );
  }
}

export default withAppearance(PersonDetailView);
