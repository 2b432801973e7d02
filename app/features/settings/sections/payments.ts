import { cashCounts } from '@/foundation/texts/cash/cashCounts';
import { launcher } from '@/foundation/texts/launcher';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { Screens } from '@/shell/navigation/Screens';
import { action, optionsWith, SettingsActionType, screen, section } from '../setting';

const option = optionsWith(cashCounts, launcher);

export const paymentsSection = section(
  'payments',
  'settings_payment_setup',
  'credit-card-outline',
  [],
  option('cash', 'cash_options', 'cash-register', screen(Screens.CASH_RECONCILIATION_SETTINGS), {
    subtitleKey: 'cash_counts_subtitle',
    conditions: ['professional_mode', 'administrator'],
    wordsKey: 'cash_counts_words',
    inside: () => ['cash_options_on', 'cash_options_fixed'],
  }),
  option('batches', 'launcher_batches', 'credit-card-outline', action(SettingsActionType.PAYMENT_BATCHES), {
    needs: Screens.BATCH_HISTORY_LIST,
    conditions: ['restrict_payments_to_batch'],
    permissions: [Permission.LAUNCHER_BATCHES],
    atStation: true,
  }),
);
