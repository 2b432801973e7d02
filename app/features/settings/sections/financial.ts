/*
 * Lists the bank account and the money rows under `professional_mode`. The bank account asks for
 * `administrator`, the others for the permission in `trusted`, and three of those also for
 * `business_entity`.
 */
import { bank } from '@/foundation/texts/bank';
import { launcher } from '@/foundation/texts/launcher';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { optionsWith, screen, section } from '../setting';

const option = optionsWith(bank, launcher);

/**
 * Gives the masked end of the bank account for the `bank` row. When there is a business, only its
 * account counts: if it has none, the result is undefined and the user's own account is not shown
 * instead.
 */
const accountEnd = () => {
  const application = ApplicationManager.getInstance();
  const business = application.getBusiness();
  const account = business ? business.businessDetail?.bankAccount : application.getUser()?.bankAccount;
  // A missing or empty `last4` is passed on as it is, so dots never stand alone; '1234' becomes
  // '•••• 1234'.
  return account?.last4 && `•••• ${account.last4}`;
};
/**
 * One array shared by four rows, so changing it changes the permission of them all.
 */
const trusted = [Permission.LAUNCHER_FINANCIAL_ACCOUNTS];

export const financialSection = section(
  'financial',
  'settings_financial',
  'bank-outline',
  ['professional_mode'],
  option('bank', 'bank_account_details', 'bank-outline', screen(Screens.BANK_ACCOUNT_BUSINESS_DETAIL, {}), {
    subtitleKey: 'settings_bank_account_text',
    value: accountEnd,
    conditions: ['administrator'],
    notShared: true,
    wordsKey: 'bank_account_words',
  }),
  option('accounts', 'launcher_accounts', 'bank', screen(Screens.FINANCIAL_ACCOUNT_MANAGER), {
    subtitleKey: 'settings_accounts_text',
    permissions: trusted,
  }),
  option('banking', 'launcher_bank', 'bank-transfer', screen(Screens.DIZIZOV_CONNECTION), {
    subtitleKey: 'settings_banking_text',
    conditions: ['business_entity'],
    permissions: trusted,
  }),
  option('payouts', 'launcher_payouts', 'cash-check', screen(Screens.FINANCIAL_PAYOUT), {
    subtitleKey: 'settings_payouts_text',
    conditions: ['business_entity'],
    permissions: trusted,
  }),
  option('commissions', 'launcher_commissions', 'account-cash-outline', screen(Screens.COMMISSION_MANAGE_MEMBER), {
    subtitleKey: 'settings_commissions_text',
    conditions: ['business_entity'],
    permissions: trusted,
  }),
);
