/*
 * Offers suppliers and expense numbering to an administrator in `professional_mode`; the section
 * states both conditions, so a row added here is bound by them without repeating them.
 */
import { sequence } from '@/foundation/texts/sequence';
import { supplier } from '@/foundation/texts/supplier';
import { Screens } from '@/shell/navigation/Screens';
import { optionsWith, screen, section } from '../setting';

const option = optionsWith(sequence, supplier);

export const expensesSection = section(
  'expenses',
  'settings_expenses',
  'cart-arrow-down',
  ['professional_mode', 'administrator'],
  option('suppliers', 'suppliers_title', 'truck-outline', screen(Screens.SUPPLIER_MANAGER), {
    subtitleKey: 'suppliers_text',
  }),
  option('expense_numbering', 'sequence_expenses', 'numeric', screen(Screens.EXPENSE_SEQUENCE_SETTINGS)),
);
