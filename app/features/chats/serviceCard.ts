import type { ChatService } from '@/models/chats/ChatMessage';
import type { Service } from '@/models/orders/Service';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/** What a chat shows of an appointment. */
export const cardOf = (service: Service): ChatService => ({
  id: service.id,
  name: service.getDisplayName(),
  place: ApplicationManager.getInstance().getBusiness()?.name ?? null,
  minutes: service.getServiceItemsDurationMinutes(),
  reservationDate: service.reservationDate?.toISOString() ?? null,
  timezone: service.timezone,
  price: service.total,
  currency: service.currency,
});
