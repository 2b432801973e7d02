/*
 * Lets a customer say for whom each visit is: herself, one of the people stored for her, or
 * somebody new. The people are loaded on mounting and again after a customer event. A choice goes
 * out through onChange and comes back with the services, so it is not kept here. For somebody new
 * the visit is put aside while another page is open, and the event of the creation joins the two.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomerListsApi } from '@/api/customerLists';
import { EventAction, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { belongings } from '@/foundation/texts/consumers/belongings';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRequest } from '@/foundation/texts/orders/orderRequest';
import { type Customer, CustomerOwnerType } from '@/models/customers/Customer';
import type { Service } from '@/models/orders/Service';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import ActionSheet, { type Action } from '@/ui/archetypes/ActionSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(orderRequest, belongings);
const me = () => ApplicationManager.getInstance().getUser();

interface PersonChoiceProps {
  services: readonly Service[];
  navigation: Navigation;
  /** None: for herself. */
  onChange: (service: Service, person: Customer | null) => void;
  testID: string;
}

/** For whom each visit is: a customer herself, or one of those whom she books for. */
class PersonChoice extends ManagedComponent<PersonChoiceProps, { people: Customer[] }> {
  override state = { people: [] as Customer[] };
  private sheet = React.createRef<InstanceType<typeof ActionSheet>>();
  /** Waits for somebody who is being written down. */
  private waiting: Service | null = null;

  override componentDidMount() {
    this.listen(EventType.CUSTOMER_CHANGED, ({ action, customer }) => {
      // Only a creation during the waiting is passed on. Any customer event ends the waiting, so
      // that a person created later for another reason is not given to this visit.
      if (this.waiting && action === EventAction.CREATE) this.props.onChange(this.waiting, customer);
      this.waiting = null;
      this.loadPeople();
    });
    this.loadPeople();
  }

  private async loadPeople() {
    // Events can start a load while another is running; the answer of an overtaken one is thrown
    // away.
    const isCurrent = this.turn('people');
    try {
      const api = ConnectionManager.getInstance(CustomerListsApi);
      const people = await api.retrieveCustomers(me()?.id ?? null, CustomerOwnerType.CUSTOMER);
      if (isCurrent()) this.setState({ people });
    } catch (failure) {
      // A failure is only logged. The people known before stay, and if there were none the sheet
      // still offers herself and adding somebody.
      error('PersonChoice/loadPeople', failure);
    }
  }

  private handleOnPress = (service: Service) => {
    // Builds one row of the sheet. Both ids are brought to null before they are compared, so a
    // visit without a related person matches the row for herself, whose person is null.
    const choose = (title: string, person: Customer | null): Action => ({
      title,
      icon: 'account-outline',
      selected: (service.relatedPersonCustomerId ?? null) === (person?.id ?? null),
      onPress: () => this.props.onChange(service, person),
    });
    const add = () => {
      // Remembered before leaving, because the event tells of the new customer but not of the
      // visit she was added for.
      this.waiting = service;
      navigate(this.props.navigation, Screens.PERSON_DETAIL, {});
    };
    this.sheet.current?.present({
      title: texts.order_whose_visit,
      actions: [
        choose(texts.order_who_me, null),
        ...this.state.people.map(person => choose(person.getFullName(), person)),
        { title: texts.person_add, icon: 'account-plus-outline', onPress: add },
      ],
    });
  };

  override render() {
    const { services, testID } = this.props;
    // An order of goods alone has nobody to ask about. From two visits on, the rows below also
    // carry the name of the visit, as the question would otherwise look the same in each.
    if (!services.length) return null;
    return (
      <>
        <Section title={texts.order_whose_visit}>
          {services.map(service => (
            <OptionRowComponent
              key={service.reference}
              icon="account-outline"
              title={service.relatedPersonCustomer?.getFullName() ?? texts.order_who_me}
              subtitle={services.length > 1 ? service.getDisplayName() : undefined}
              onPress={() => this.handleOnPress(service)}
              testID={testID}
            />
          ))}
        </Section>
        <ActionSheet ref={this.sheet} testID={`${testID}-choice`} />
      </>
    );
  }
}

export default withAppearance(PersonChoice);
