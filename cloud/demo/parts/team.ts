import { getTimeZone } from '@/foundation/format/clock';
import { WEEK_DAYS } from '@/models/schedules/WeeklyHours';
import { initialOptions } from '../../families/accounts';
import { countryOf } from '../../families/accounts/references';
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
  const { id: businessId } = records.insert('businesses', 'system', {
    name: shop.name,
    code: shop.code,
    type: 'registered',
    businessCategory: shop.category ?? null,
    businessDetail: {
      ...detail,
      currency: shop.currency,
      address: { ...address, country },
      phoneNumber: { country, digits: phone },
      createdAt,
    },
  });
  const owner: OwnerPath = `businesses/${businessId}`;
  records.insert('entity-options', owner, { ...initialOptions, ...shop.options, businessId });
  records.insert('entity-meta', owner, {
    businessId,
    entityMetaType: 'business',
    allowedCardPayment: true,
    allowedServiceTypeLocal: true,
    serviceProvider: true,
    scheduleInitialized: true,
    onboarded: true,
    allowedSubscriptions: !!shop.memberships,
  });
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
    records.insert('business-users', owner, {
      userId: user.id,
      businessId,
      role,
      status: 'active',
      businessPercent: 100,
      provider: true,
      seller: true,
      tip: true,
      commission: false,
      hasOperationPin: true,
    });
    pins.keep(owner, user.id, sealed[at]);
  });
  return owner;
}
