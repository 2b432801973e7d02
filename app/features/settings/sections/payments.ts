/*
 * Lists how payments are taken, from collectors to cash counts, and adds the payment batches. Six
 * rows are for an administrator in `professional_mode`, while `batches` follows a rule of its own,
 * so conditions stand on the rows and not on the section. All open a screen except `batches`,
 * which runs an action and names its screen in `needs`.
 */
import { cashCounts } from '@/foundation/texts/cash/cashCounts';
import { launcher } from '@/foundation/texts/launcher';
import { bankTransfers } from '@/foundation/texts/payments/bankTransfers';
import { collectors } from '@/foundation/texts/payments/collectors';
import { customPaymentTypes } from '@/foundation/texts/payments/customPaymentTypes';
import { merchants } from '@/foundation/texts/payments/merchants';
import { requirements } from '@/foundation/texts/payments/requirements';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { Screens } from '@/shell/navigation/Screens';
import { action, optionsWith, SettingsActionType, screen, section } from '../setting';

const option = optionsWith(
  bankTransfers,
  cashCounts,
  collectors,
  customPaymentTypes,
  launcher,
  merchants,
  requirements,
);

/**
 * The section's conditions stay empty because they would bind each row: with `administrator` here,
 * a member whose role has `LAUNCHER_BATCHES` would lose the `batches` row. A new row must
 * therefore bring its own conditions, or it has none.
 */
export const paymentsSection = section(
  'payments',
  'settings_payment_setup',
  'credit-card-outline',
  [],
  option('collectors', 'collectors_title', 'cash-register', screen(Screens.PAYMENT_COLLECTOR_MANAGE), {
    subtitleKey: 'collectors_subtitle',
    conditions: ['professional_mode', 'administrator'],
    // Each way of being paid has its switch on the collectors page and not a row here, so a search
    // for cash or card finds this row through these titles.
    inside: () => [
      'collectors_cash',
      'collectors_card',
      'collectors_card_external',
      'collectors_online',
      'collectors_transfer_on',
      'collectors_custom_on',
    ],
  }),
  option(
    'custom_payments',
    'custom_payment_type_manager_title',
    'wallet-outline',
    screen(Screens.CUSTOM_PAYMENT_TYPE_MANAGER),
    {
      subtitleKey: 'custom_payment_type_subtitle',
      wordsKey: 'custom_payment_type_words',
      conditions: ['professional_mode', 'administrator'],
    },
  ),
  option(
    'bank_transfers',
    'bank_transfer_information_title',
    'bank-transfer',
    screen(Screens.BANK_TRANSFER_INFORMATION_MANAGER),
    { subtitleKey: 'bank_transfer_information_subtitle', conditions: ['professional_mode', 'administrator'] },
  ),
  option('merchants', 'merchant_title', 'credit-card-outline', screen(Screens.MERCHANT_MANAGER), {
    subtitleKey: 'merchant_subtitle',
    wordsKey: 'merchant_words',
    conditions: ['professional_mode', 'administrator'],
  }),
  option('requirements', 'payment_requirements', 'clipboard-alert-outline', screen(Screens.PAYMENT_REQUERIMENT_LIST), {
    subtitleKey: 'payment_requirements_subtitle',
    conditions: ['professional_mode', 'administrator'],
    notShared: true,
  }),
  option('cash', 'cash_options', 'cash-multiple', screen(Screens.CASH_RECONCILIATION_SETTINGS), {
    subtitleKey: 'cash_counts_subtitle',
    conditions: ['professional_mode', 'administrator'],
    wordsKey: 'cash_counts_words',
    // Without these, the switches of the cash page could be found only through the row's own
    // title, subtitle and words.
    inside: () => ['cash_options_on', 'cash_options_fixed'],
  }),
  option('batches', 'launcher_batches', 'credit-card-outline', action(SettingsActionType.PAYMENT_BATCHES), {
    needs: Screens.BATCH_HISTORY_LIST,
    conditions: ['restrict_payments_to_batch'],
    permissions: [Permission.LAUNCHER_BATCHES],
    atStation: true,
  }),
);
