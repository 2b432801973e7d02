import type { OwnerPath, Records } from './records';

/** Where a business or a person is at home. */
export function countryAt(records: Records, owner: OwnerPath) {
  const [kind, id] = owner.split('/');
  const account = records.get(kind, Number(id));
  return (account?.businessDetail ?? account?.userDetail)?.address?.country ?? null;
}
