import { getTimeZone } from '@/foundation/format/clock';
import { WEEK_DAYS } from '@/models/schedules/WeeklyHours';
import { countryOf } from '../../families/accounts/references';
import { categoryOf } from '../../families/business/categories';
import { admit, openBusiness } from '../../families/business/openBusiness';
import type { SealedPin } from '../../identity/pins';
import type { Tools } from '../../rest/call';
import type { OwnerPath } from '../../rest/records';
import type { Shop } from '../Shop';

/** In the shop's own time, which is that of this machine. */
function openingHours({ year: { opens, closes, closed } }: Shop) {
  const [start, end] = [opens, closes].map(hour => `${String(hour).padStart(2, '0')}:00`);
  const open = WEEK_DAYS.filter((_, place) => !closed.includes((place + 1) % 7));
  return Object.assign(
    { timezone: getTimeZone() },
    ...open.map(day => ({ [`${day}Start`]: start, [`${day}End`]: end })),
  );
}

/** The business with its settings, and everybody who works there. */
export function createTeam({ records, pins }: Tools, shop: Shop, accounts: string[], sealed: SealedPin[]): OwnerPath {
  const createdAt = new Date().toISOString();
  const country = countryOf(shop.country);
  const { address, phone, ...detail } = shop.detail;
  const owner = openBusiness(records, {
    name: shop.name,
    code: shop.code,
    category: categoryOf(shop.trade),
    detail: {
      ...detail,
      currency: shop.currency,
      address: { ...address, country },
      phoneNumber: { country, digits: phone },
    },
    options: shop.options,
    meta: {
      allowedCardPayment: true,
      allowedServiceTypeLocal: true,
      serviceProvider: true,
      scheduleInitialized: true,
      onboarded: true,
      allowedSubscriptions: !!shop.memberships,
    },
  });
  const businessId = Number(owner.split('/')[1]);
  records.insert('schedules', owner, { businessId, userId: null, ...openingHours(shop), createdAt });
  shop.team.forEach(({ pin, role, ...person }, at) => {
    const user = records.insert('users', 'system', {
      ...person,
      // ana@shop.example is known as ana-shop.
      code: person.email.replace(/\.example$/, '').replace('@', '-'),
      emailVerified: true,
      firebaseId: accounts[at],
      type: 'professional',
      role: 'client',
      status: 'active',
      state: 'normal',
      userDetail: { language: null },
      createdAt,
    });
    admit(records, owner, user.id, { role, status: 'active', hasOperationPin: true });
    pins.keep(owner, user.id, sealed[at]);
  });
  return owner;
}
