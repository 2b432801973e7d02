/*
 * Gathers the sections into one ordered list and offers lookups by id. The options are flattened
 * from it once, when the module loads, so they follow the order of the sections and then their
 * order within each. Whether somebody may see an entry is not decided here; callers check that
 * separately.
 */
import { accountSection } from './sections/account';
import { administratorSection } from './sections/administrator';
import { businessSection } from './sections/business';
import { calendarSection } from './sections/calendar';
import { catalogSection } from './sections/catalog';
import { customerSection } from './sections/customer';
import { devicesSection } from './sections/devices';
import { ecommerceOnlineOrderingSection } from './sections/ecommerceOnlineOrdering';
import { employeesStaffSection } from './sections/employeesStaff';
import { expensesSection } from './sections/expenses';
import { financialSection } from './sections/financial';
import { generalSection } from './sections/general';
import { helpSection } from './sections/help';
import { loyaltiesSection } from './sections/loyalties';
import { paymentsSection } from './sections/payments';
import { restaurantSection } from './sections/restaurant';
import { salesSection } from './sections/sales';
import type { SettingsSection } from './setting';

/** In the order in which people see them. A section shows once it has something for the person who looks. */
export const SETTINGS_SECTIONS: readonly SettingsSection[] = [
  accountSection,
  customerSection,
  businessSection,
  employeesStaffSection,
  catalogSection,
  salesSection,
  expensesSection,
  loyaltiesSection,
  paymentsSection,
  financialSection,
  devicesSection,
  calendarSection,
  restaurantSection,
  ecommerceOnlineOrderingSection,
  generalSection,
  helpSection,
  administratorSection,
];
/**
 * The search sorts by rank alone, so equally good matches keep this order.
 */
export const SETTINGS_OPTIONS = SETTINGS_SECTIONS.flatMap(({ options }) => options);

/**
 * Both lookups return the first match, or undefined for an unknown id. Option ids must therefore
 * be unique across all sections, not just within one: a second "shift" elsewhere would never be
 * found.
 */
export const getSettingsSection = (id: string) => SETTINGS_SECTIONS.find(one => one.id === id);
export const getSettingsOption = (id: string) => SETTINGS_OPTIONS.find(one => one.id === id);
