import { section } from '../setting';

export const ecommerceOnlineOrderingSection = section(
  'ecommerce_online_ordering',
  'settings_ecommerce_online_ordering',
  'cart-outline',
  ['professional_mode'],
);
