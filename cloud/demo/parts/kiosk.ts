/*
 * Adds one inactive kiosk workstation, if the shop describes one, and shares it. Item names in the
 * extras and in the steps are turned into ids, so items and customers have to be created earlier.
 */
import { WorkstationStatus, WorkstationType } from '@/models/workstations/Workstation';
import { shareStation } from '../../families/workstations/live';
import type { OwnerPath, Records } from '../../rest/records';
import type { Shop } from '../Shop';
import { adder } from './adder';

/** A kiosk that no device works as yet: whoever turns hers into it finds it set up. */
export function createKiosk(records: Records, owner: OwnerPath, { kiosk, currency }: Shop) {
  if (!kiosk) return;
  const { add, find } = adder(records, owner);
  const { name, settings, extras = [], steps } = kiosk;
  const idOf = (item: string) => find('items', item).id;
  // The customer whom createCustomers adds with default set; the kiosk's orders need no name that
  // way. Without such a row the id stays undefined.
  const stranger = records.list('customers', owner).find(customer => customer.default === true);
  // Without steps this stays undefined and the kiosk has no flow of its own.
  const customFlowConfig = steps && {
    metadata: { currency },
    steps: steps.map(({ id, title, subtitle, several, answers }) => ({
      ...{ id, title, subtitle, multipleSelection: several === true, layout: several ? 'grid' : 'list' },
      options: Object.entries(answers).map(([item, features]) => ({
        type: 'contentCard',
        itemId: idOf(item),
        features,
      })),
    })),
  };
  const station = add('workstations', {
    name,
    type: WorkstationType.KIOSK_DISPLAY,
    status: WorkstationStatus.INACTIVE,
    kiosk: { ...settings, customerId: stranger?.id, additionalItems: extras.map(idOf), customFlowConfig },
  });
  // Adding returns just the id, so the stored row is read back for sharing.
  shareStation(records, records.get('workstations', station)!);
}
