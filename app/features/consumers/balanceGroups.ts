import type { Balance } from '@/models/loyalty/Balance';

/** By the shop or the person who owes it; what nobody owns stands alone. */
function resolveBalanceGroupKey({ id, business, user }: Balance, place: number): string {
  if (business?.id) return `business-${business.id}`;
  if (user?.id) return `user-${user.id}`;
  return `balance-${id ?? place}`;
}

const resolveGroupLabel = ([{ business, user }]: Balance[]) => business?.name || user?.getDisplayName() || '';

/** In the order of their owners' names, as people read them; within a group by kind. */
export function groupBalancesByOwner(balances: readonly Balance[]): Balance[][] {
  const groups = new Map<string, Balance[]>();
  for (const [place, balance] of balances.entries()) {
    const key = resolveBalanceGroupKey(balance, place);
    groups.set(key, [...(groups.get(key) ?? []), balance]);
  }
  const byLabel = (one: Balance[], other: Balance[]) =>
    resolveGroupLabel(one).localeCompare(resolveGroupLabel(other), undefined, { sensitivity: 'base' });
  const byKind = (one: Balance, other: Balance) => (one.type ?? '').localeCompare(other.type ?? '');
  return [...groups.values()].sort(byLabel).map(group => group.sort(byKind));
}
