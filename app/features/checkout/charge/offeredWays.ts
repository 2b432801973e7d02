/** What this device can offer at a payment. A sale finds it out, so that no way to pay moves when its payment opens. */

import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomerListsApi } from '@/api/customerLists';
import type { PaymentDeviceRecord } from '@/api/displays';
import { LoyaltyApi } from '@/api/loyalty';
import { PaymentManager } from '@/features/payments/PaymentManager';
import { error } from '@/foundation/logs/errors';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import type { CreditProfile } from '@/models/customers/CreditProfile';
import type { Denomination } from '@/models/payments/Denomination';
import type { TransactionTenderTypeCustom } from '@/models/payments/TransactionTenderTypeCustom';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { isKiosk } from '@/shell/session/station';
import { findCharger } from './cardCharger';

interface OfferedWays {
  denominations: readonly Denomination[];
  /** Elsewhere a card is one of the other ways, and the sheet tells where it can be charged. */
  hasTerminal: boolean;
  transactionTenderTypesCustom: readonly TransactionTenderTypeCustom[];
  paymentDevices: readonly PaymentDeviceRecord[];
  /** Customers collect points here, which they can spend. */
  hasPoints: boolean;
  /** The terms on which customers pay later, for whoever may give them. */
  creditProfiles: readonly CreditProfile[];
}

const { PAYMENT, CUSTOMER_DISPLAY } = ApplicationFocus;
const none: OfferedWays = {
  denominations: [],
  hasTerminal: false,
  transactionTenderTypesCustom: [],
  paymentDevices: [],
  hasPoints: false,
  creditProfiles: [],
};

let found: { businessId: number | null; ways: OfferedWays } = { businessId: null, ways: none };

const businessId = () => ApplicationManager.getInstance().getBusiness()?.id ?? null;

/** As they were found last. */
export const offeredWays = (): OfferedWays => (found.businessId === businessId() ? found.ways : none);

/** Asks for each anew and never fails: a way that cannot be found out stays as it was. */
export async function findWays(onFound: () => void = () => {}) {
  const application = ApplicationManager.getInstance();
  const payments = PaymentManager.getInstance();
  const id = businessId();
  const owner = application.getOwner();
  // A device that was sent the order does not send it on.
  const servesOthers = ([PAYMENT, CUSTOMER_DISPLAY] as string[]).includes(application.getApplicationFocus());
  const questions: { [Way in keyof OfferedWays]: () => Promise<OfferedWays[Way]> } = {
    denominations: async () => (await application.getDenominations()) ?? [],
    hasTerminal: async () => (await findCharger()).charger.isHere(),
    hasPoints: async () =>
      (await ConnectionManager.getInstance(LoyaltyApi).retrieveLoyalties(owner?.userId ?? null, id)).length > 0,
    creditProfiles: async () => {
      if (!application.hasProfessionalPermission()) return [];
      const client = ConnectionManager.getInstance(CustomerListsApi);
      const profiles = await client.retrieveCreditProfiles(owner?.userId ?? null, id);
      return profiles.filter(({ active }) => active !== false);
    },
    transactionTenderTypesCustom: () => payments.getTransactionTenderTypesCustom(application.getUser()?.id, id),
    paymentDevices: async () => {
      if (!id || servesOthers) return [];
      const display = await application.getCustomerDisplayBinded();
      const own =
        display?.id && display.terminalId ? [{ id: display.id, name: display.name ?? null, isDisplay: true }] : [];
      // The customer of a kiosk does not go to the devices of the team.
      return isKiosk() ? own : [...own, ...(await payments.getPaymentDevices(id))];
    },
  };
  const ask = async (way: keyof OfferedWays) => {
    try {
      const answer = await questions[way]();
      if (businessId() !== id) return;
      found = { businessId: id, ways: { ...offeredWays(), [way]: answer } };
      onFound();
    } catch (failure) {
      error(`offeredWays/${way}`, failure);
    }
  };
  await Promise.all((Object.keys(questions) as (keyof OfferedWays)[]).map(ask));
}
