import { textsOf } from '@/foundation/texts/Localization';
import { serviceRecords } from '@/foundation/texts/services/serviceRecords';
import { ServiceResourceType } from '@/models/orders/ServiceResource';

const texts = textsOf(serviceRecords);

/** What a photo of an appointment shows, in a word. */
export const photoKinds = (): Record<string, string> => ({
  [ServiceResourceType.BEFORE]: texts.service_photo_before,
  [ServiceResourceType.AFTER]: texts.service_photo_after,
  [ServiceResourceType.NONE]: texts.service_photo_none,
});
