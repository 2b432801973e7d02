import { UserRole } from '@/models/accounts/User';
import type { Tools } from '../rest/call';

const PERSON = { firstName: 'Ada', lastName: 'Tandrel', email: 'ada@tandrel.example' };

/** Who answers for the platform itself, as its start tells. She belongs to no business, and no request gives her role. */
export const administrator = { ...PERSON, shop: 'the platform', role: UserRole.ADMIN, pin: '' };

/** Makes her where there is nobody yet. */
export async function ensureAdministrator(
  { records, identity }: Pick<Tools, 'records' | 'identity'>,
  password: string,
) {
  if (records.list('users', 'system', { role: UserRole.ADMIN }).length) return;
  const firebaseId = await identity.setPassword(PERSON.email, password);
  records.insert('users', 'system', {
    ...PERSON,
    firebaseId,
    code: 'ada-tandrel',
    emailVerified: true,
    type: 'professional',
    role: UserRole.ADMIN,
    status: 'active',
    state: 'normal',
    userDetail: { language: null },
    createdAt: new Date().toISOString(),
  });
}
