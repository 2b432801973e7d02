/*
 * Lists what a person keeps in `customer_mode`: addresses, cards, vehicles, persons and a tax
 * receipt profile. The section carries the single condition, and the rows add none, so they appear
 * or vanish together as far as conditions go. Each opens its screen without parameters.
 */
import { belongings } from '@/foundation/texts/consumers/belongings';
import { savedCards } from '@/foundation/texts/payments/savedCards';
import { Screens } from '@/shell/navigation/Screens';
import { optionsWith, screen, section } from '../setting';

/**
 * Row keys may come from these two families or from `settings`, which `optionsWith` adds by
 * itself; that is why `settings_address_text` needs no import here.
 */
const option = optionsWith(belongings, savedCards);

/** What somebody keeps who orders and books for herself. */
export const customerSection = section(
  'customer',
  'settings_customer',
  'heart-outline',
  ['customer_mode'],
  option('addresses', 'address_manager_title', 'map-marker-outline', screen(Screens.CUSTOMER_ADDRESS_MANAGER), {
    subtitleKey: 'settings_address_text',
  }),
  option(
    'own_cards',
    'payment_method_manager',
    'credit-card-multiple-outline',
    screen(Screens.PAYMENT_METHOD_MANAGER),
    { subtitleKey: 'payment_method_manager_text' },
  ),
  option('vehicles', 'vehicle_manager_title', 'car-outline', screen(Screens.VEHICLE_MANAGER), {
    subtitleKey: 'settings_vehicle_text',
  }),
  option('persons', 'person_manager_title', 'account-multiple-outline', screen(Screens.PERSON_MANAGER), {
    subtitleKey: 'person_manager_text',
  }),
  option('tax_receipt', 'tax_receipt_profile', 'file-document-outline', screen(Screens.CUSTOMER_TAX_RECEIPT), {
    subtitleKey: 'tax_receipt_profile_text',
  }),
);
