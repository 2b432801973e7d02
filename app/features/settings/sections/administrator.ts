import { section } from '../setting';

export const administratorSection = section('administrator', 'settings_administrator', 'shield-account', [
  'administrator_role',
]);
