/*
 * Lists the next appointments of one customer and offers to book another. It asks the server once
 * when it appears and again at each SERVICE_CHANGED event, then keeps what is still pending in its
 * state. A press on a row opens that appointment. A press on the section prepares a new draft in
 * the shared OrderManager and goes on to the page that asks for the time.
 */
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderStatesApi } from '@/api/orderStates';
import { OrderManager } from '@/features/draft/OrderManager';
import { EventType } from '@/foundation/EventManager';
import { formatDateDayHour } from '@/foundation/format/dates';
import { error } from '@/foundation/logs/errors';
import { textsOf } from '@/foundation/texts/Localization';
import { serviceRecords } from '@/foundation/texts/services/serviceRecords';
import type { Customer } from '@/models/customers/Customer';
import type { Service } from '@/models/orders/Service';
import { OrderType } from '@/models/orders/values';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(serviceRecords);
const application = () => ApplicationManager.getInstance();

interface CustomerAppointmentsProps {
  customer: Customer;
  navigation: Navigation;
}

/**
 * The server counts to five before the pending ones are picked out, so fewer can be shown: of five
 * found with two no longer pending, three rows remain.
 */
const MOST = 5;

/** When a customer comes next. Shops without appointments see nothing of it. */
class CustomerAppointments extends ManagedComponent<CustomerAppointmentsProps, { next: Service[] }> {
  override state = { next: [] as Service[] };

  override componentDidMount() {
    this.loadData();
    // Can be handed over as it is, because loadData is an arrow function and keeps its own this.
    this.listen(EventType.SERVICE_CHANGED, this.loadData);
  }

  private loadData = async () => {
    const businessId = application().getBusiness()?.id;
    if (!businessId) return;
    // Taken before the request goes out. Two events close together start two requests, and the
    // older may be answered last; isCurrent keeps such an answer out of the state.
    const isCurrent = this.turn('next');
    // The time is taken anew at each load, so an appointment whose start has passed leaves the
    // list at the next load, not at the minute itself.
    const query = { customerId: this.props.customer.id, startReservedAt: new Date().toISOString(), limit: MOST };
    try {
      const next = await ConnectionManager.getInstance(OrderStatesApi).advancedSearchBusinessServices(
        businessId,
        query,
      );
      if (isCurrent()) this.setState({ next: next.filter(service => service.isPending()) });
    } catch (failure) {
      // The state is not touched here: after a failure the rows of the last good load stay.
      error('CustomerAppointments/loadData', failure);
    }
  };

  handleOnPressAdd = () => {
    const { customer, navigation } = this.props;
    const user = application().getUser();
    if (!user) return;
    const manager = OrderManager.getInstance();
    // The draft is set up first, with the person signed in as the professional, and gets its
    // customer after that. Both calls must be through before the next page opens.
    manager.initializeWithSelfProfessional(OrderType.LOCAL, user, application().getBusiness());
    manager.setRequestCustomer(customer);
    navigate(navigation, Screens.SERVICE_WHEN);
  };

  override render() {
    const { next } = this.state;
    // An empty list hides the whole section, unless assignationRequired is exactly true. Then the
    // title stays, without rows, so that a first appointment can be added. A missing entity option
    // counts as not required.
    if (!next.length && application().getEntityOption()?.assignationRequired !== true) return null;
    return (
      <Section
        title={texts.service_list_title}
        onPress={this.handleOnPressAdd}
        bare={!next.length}
        testID="customer-appointments-add"
      >
        {next.map(service => (
          <View key={service.id}>
            <OptionRowComponent
              icon="calendar-clock"
              title={formatDateDayHour(service.getReservationDate())}
              subtitle={[service.getDisplayName(), service.professionalUser?.getFullName()].filter(Boolean).join(' · ')}
              onPress={() =>
                navigate(this.props.navigation, Screens.SERVICE_DETAIL, { serviceSerialized: service.getSerialized() })
              }
              testID="customer-appointments-service"
            />
          </View>
        ))}
      </Section>
    );
  }
}

export default withAppearance(CustomerAppointments);
