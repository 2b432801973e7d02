import type { Workstation } from '@/models/workstations/Workstation';
import { ApiCore, type Id } from './core/ApiCore';
import { at } from './core/address';
import { url } from './urls/workstations';

/** Devices of a business with one job, as the screen of a kitchen. */
export class WorkstationsApi extends ApiCore {
  retrieveWorkstations(businessId: Id): Promise<Workstation[]> {
    return this.get(at(url.WORKSTATIONS_BUSINESS_RETRIEVE, { businessId }), ({ workstations }) => workstations);
  }
}
