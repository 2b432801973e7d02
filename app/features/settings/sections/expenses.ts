import { section } from '../setting';

export const expensesSection = section('expenses', 'settings_expenses', 'cart-arrow-down', [
  'professional_mode',
  'administrator',
]);
