import { OrderFlow, OrderManager } from '@/features/sale/order/OrderManager';
import type { User } from '@/models/accounts/User';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type ServiceTypeSelectorComponent from './ServiceTypeSelectorComponent';
import { placesOf, type ServiceChoice } from './ServiceTypeSelectorComponent';

const application = () => ApplicationManager.getInstance();

/** A free time that somebody has pressed, and whose it is. */
interface Wish {
  date: Date;
  professional: User | null;
}

/** Begins a new appointment. What is not known and has several answers, who performs it and where, the sheet asks first. */
export function addAppointment(
  navigation: Navigation,
  selector: InstanceType<typeof ServiceTypeSelectorComponent> | null,
  wish?: Wish,
) {
  const user = application().getUser();
  if (!user) return;
  const begin = ({ professional, type }: ServiceChoice) => {
    const business = professional.hasBusinessUsers() ? application().getBusiness() : null;
    OrderManager.getInstance().initializeWithSelfProfessional(type, professional, business);
    if (wish) OrderManager.getInstance().setReservationDate(wish.date);
    navigate(navigation, Screens.ORDER_CUSTOMER, { flow: OrderFlow.APPOINTMENT });
  };
  const known = wish?.professional;
  const ways = known ? placesOf(known) : [];
  if (known && ways.length === 1) return begin({ professional: known, type: ways[0].type });
  const { businessUsers, hasMoreProfessionals } = application().resolveBusinessUser();
  const places = placesOf(user);
  if (hasMoreProfessionals || places.length > 1) {
    const performs = !hasMoreProfessionals || businessUsers.some(member => member.userId === user.id);
    selector?.present(known ?? (performs ? user : null), begin);
  } else if (places.length) begin({ professional: user, type: places[0].type });
}
