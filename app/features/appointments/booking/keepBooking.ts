import { OrderManager } from '@/features/draft/OrderManager';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { Booking } from './BookingForm';

/** The order in progress holds its current appointment as it was chosen, with the terms of who performs it. */
export function keepBooking({ professional, start, timezone, status, customer }: Booking, withCustomer = true) {
  const manager = OrderManager.getInstance();
  manager.setReservationDate(start, timezone);
  manager.setCurrentServiceProfessionalUser(professional);
  manager.setCurrentServiceStatus(status);
  if (withCustomer && ApplicationManager.getInstance().isApplicationModeProfessional())
    manager.setCurrentServiceCustomer(customer);
  const service = manager.getCurrentService();
  if (service) manager.applyProfessionalCustomization(service, professional.id);
  manager.addToOrder();
}
