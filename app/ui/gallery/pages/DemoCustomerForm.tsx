import { Model } from '@/models/Model';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import AmountField from '@/ui/controls/AmountField';
import DateField from '@/ui/controls/DateField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import { answer } from './demoOrders';

class Person extends Model {
  static override dates = ['birthday'];
  id: number | null = null;
  firstName: string | null = null;
  lastName: string | null = null;
  phone: string | null = null;
  email: string | null = null;
  street: string | null = null;
  zip: string | null = null;
  city: string | null = null;
  birthday: Date | null = null;
  limit: number | null = null;
  receipts: boolean | null = null;
}

const marta = {
  id: 1,
  firstName: 'Marta',
  lastName: 'Soler',
  phone: '(207) 555-0148',
  email: 'marta.soler@example.com',
  street: '18 Commercial Street',
  zip: '04101',
  city: 'Portland',
  birthday: '1988-03-04',
  limit: 250,
  receipts: true,
};

const checkEmail = (text: string) => ({
  value: !/^\S+@\S+\.\S+$/.test(text),
  text: 'It should look like name@shop.com.',
});

class DemoCustomerForm extends RecordForm<Person> {
  about() {
    return {
      name: 'DemoCustomerForm',
      title: this.isNew ? 'New customer' : 'Edit customer',
      testID: 'demo-customer',
      event: 'CUSTOMER_CHANGED',
      key: 'customer',
    } as const;
  }
  begin() {
    return new Person().deserialize(this.props.route.params?.isNew ? { email: 'marta.soler@' } : marta);
  }
  save(_owner: unknown, person: Person) {
    return answer(person);
  }
  protected override remove() {
    return answer(null);
  }
  protected override askBeforeLeaving() {
    return true;
  }
  fields() {
    return (
      <>
        <Section title="Person" fields>
          <Pair>
            <TextInputComponent {...this.bind('firstName')} placeholder="First name" required />
            <TextInputComponent {...this.bind('lastName')} placeholder="Last name" />
          </Pair>
          <Pair>
            <TextInputComponent {...this.bind('phone')} placeholder="Phone" />
            <TextInputComponent {...this.bind('email')} placeholder="E-mail" onValidate={checkEmail} />
          </Pair>
        </Section>
        <Section title="Address" fields>
          <TextInputComponent {...this.bind('street')} placeholder="Street and number" />
          <Pair shortFirst>
            <TextInputComponent {...this.bind('zip')} placeholder="ZIP code" />
            <TextInputComponent {...this.bind('city')} placeholder="City" />
          </Pair>
        </Section>
        <Section title="More" fields>
          <Pair>
            <DateField {...this.bindValue('birthday')} placeholder="Birthday" maxDate={new Date()} />
            <AmountField {...this.bindValue('limit')} placeholder="Credit limit" currency="usd" />
          </Pair>
        </Section>
        <Section title="Receipts">
          <SwitchRowComponent
            {...this.bindSwitch('receipts')}
            title="Send receipts by e-mail"
            subtitle="As soon as an order is paid"
          />
        </Section>
      </>
    );
  }
}

export default withAppearance(DemoCustomerForm);
