import { OrderFlow, OrderManager } from '@/features/sale/order/OrderManager';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type ServiceTypeSelectorComponent from './ServiceTypeSelectorComponent';
import { placesOf, type ServiceChoice } from './ServiceTypeSelectorComponent';

const application = () => ApplicationManager.getInstance();

/** Begins a new appointment. Where several people or places are possible, the sheet asks for them first. */
export function addAppointment(
  navigation: Navigation,
  selector: InstanceType<typeof ServiceTypeSelectorComponent> | null,
) {
  const user = application().getUser();
  if (!user) return;
  const begin = ({ professional, type }: ServiceChoice) => {
    const business = professional.hasBusinessUsers() ? application().getBusiness() : null;
    OrderManager.getInstance().initializeWithSelfProfessional(type, professional, business);
    navigate(navigation, Screens.ORDER_CUSTOMER, { flow: OrderFlow.APPOINTMENT });
  };
  const { businessUsers, hasMoreProfessionals } = application().resolveBusinessUser();
  const places = placesOf(user);
  if (hasMoreProfessionals || places.length > 1) {
    const performs = !hasMoreProfessionals || businessUsers.some(member => member.userId === user.id);
    selector?.present(performs ? user : null, begin);
  } else if (places.length) begin({ professional: user, type: places[0].type });
}
