import { bank } from '@/foundation/texts/bank';
import { ownership } from '@/foundation/texts/ownership';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { optionsWith, screen, section } from '../setting';

const option = optionsWith(bank, ownership);

const accountEnd = () => {
  const last4 = ApplicationManager.getInstance().getBusiness()?.businessDetail?.bankAccount?.last4;
  return last4 && `•••• ${last4}`;
};

export const businessSection = section(
  'business',
  'settings_business',
  'domain',
  ['professional_mode'],
  option('bank', 'bank_account_details', 'bank-outline', screen(Screens.BANK_ACCOUNT_BUSINESS_DETAIL, {}), {
    value: accountEnd,
    conditions: ['administrator'],
    notShared: true,
    wordsKey: 'bank_account_words',
  }),
  option('owners', 'ownership_title', 'account-tie-outline', screen(Screens.PERCENT_OWNER, {}), {
    conditions: ['administrator'],
    notShared: true,
  }),
);
