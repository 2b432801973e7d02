import { ItemType } from '@/models/catalog/Item';
import type { ItemCategory } from '@/models/catalog/ItemCategory';
import { ServiceType } from '@/models/orders/Service';

/** What can be booked at the shop, or at the customer's; categories without anything of it are left out. */
export function bookableServices(categories: readonly ItemCategory[], place: ServiceType | null): ItemCategory[] {
  const isBookable = place === ServiceType.LOCAL ? 'allowedServiceTypeLocal' : 'allowedServiceTypeOnSite';
  return categories.flatMap(category => {
    const items = (category.items ?? []).filter(item => item.type === ItemType.SERVICE && item[isBookable] === true);
    return items.length ? [category.copyWith({ items })] : [];
  });
}
