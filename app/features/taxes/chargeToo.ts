import { TaxSetting } from '@/models/prices/TaxSetting';
import { isSpainBusiness } from '@/shell/session/entity';

/** The taxes and fees of one thing with one more. In Spain it has a single VAT: another one takes the place of the last. */
export function chargeToo(charged: TaxSetting[], added: TaxSetting) {
  const isReplaced = isSpainBusiness() && !TaxSetting.isFee(added);
  return [...charged.filter(tax => !isReplaced || TaxSetting.isFee(tax)), added];
}
