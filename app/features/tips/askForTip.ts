import { User } from '@/models/accounts/User';
import { type Order, SourceEntity } from '@/models/orders/Order';
import type { Currency } from '@/models/places/Currency';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { customerDisplayLink } from '@/shell/session/customerDisplayLink';

interface Asked {
  order: Order | null;
  currency: Currency | null;
  /** What the suggestions are a part of. */
  subtotal: number;
  /** What the tip comes on top of. */
  total: number;
}

/** Opens the question for a tip, which answers with the event `TIP_CHANGED`. False: nobody is signed in who could ask. */
export function askForTip(navigation: Navigation, { order, ...amounts }: Asked): boolean {
  const app = ApplicationManager.getInstance();
  // A display asks for whoever works at its till.
  const tipped = customerDisplayLink()?.tippedUser();
  const user = tipped ? new User().deserialize(tipped) : app.getUser();
  if (!user) return false;
  const business = app.getBusiness();
  const served = order?.getProfessionals() ?? [];
  const isByGuest = order?.sourceEntity === SourceEntity.KIOSK;
  navigate(navigation, Screens.TIP, {
    ...amounts,
    userSerialized: user.getSerialized(),
    multiple: !!business,
    preSelectedUsersSerialized: served.map(person => person.getSerialized()),
    // At a counter nobody in particular has served the customer.
    allowGeneralTip: app.isAllowBusinessGeneralTipEnabled() || (!!business && (isByGuest || !served.length)),
    isByGuest,
    businessName: business?.name ?? undefined,
  });
  return true;
}
