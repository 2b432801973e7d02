/*
 * Puts an appointment into the shared OrderManager and opens the customer screen of the order
 * flow. Where one type of place is settled beforehand it goes straight there; otherwise the
 * selector is presented and calls the same begin function with what was chosen. Without a user
 * nothing happens.
 */
import { OrderFlow, OrderManager } from '@/features/draft/OrderManager';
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

/** Begins a new appointment. Who performs it is asked with its time; before that only where, if there are several places. */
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
    // The pressed time goes onto the order just initialised, before the next screen opens.
    if (wish) OrderManager.getInstance().setReservationDate(wish.date);
    navigate(navigation, Screens.ORDER_CUSTOMER, { flow: OrderFlow.APPOINTMENT });
  };
  const { hasMoreProfessionals } = application().resolveBusinessUser();
  const team = hasMoreProfessionals ? application().getProfessionalUsers() : [user];
  const able = wish?.professional ? [wish.professional] : team.filter(one => placesOf(one).length);
  // The Set drops repeats: types A, A leave A and an empty rest, so nothing is asked and the first
  // able person is taken. A, B leave a rest, and the selector decides.
  const [type, ...otherTypes] = new Set(able.flatMap(placesOf).map(place => place.type));
  if (type && !otherTypes.length) begin({ professional: able[0], type });
  else if (type || hasMoreProfessionals) selector?.present(able[0] ?? null, begin);
}
