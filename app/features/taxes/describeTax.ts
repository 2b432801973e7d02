import { formatAmount, formatPercent } from '@/foundation/format/money';
import { session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { order } from '@/foundation/texts/orders/order';
import { tax } from '@/foundation/texts/tax';
import { type TaxSetting, TaxSettingType } from '@/models/prices/TaxSetting';

const texts = textsOf(tax, order);

/** What it costs: "5.5% + $0.50", and "0%" where a sale must name a tax that is nothing. */
export function describeCharge({ rate, fixed }: TaxSetting) {
  const currency = session().getCurrency();
  const parts = [rate ? formatPercent(rate * 100) : '', fixed ? formatAmount(currency, fixed) : ''];
  return parts.filter(Boolean).join(' + ') || formatPercent(0);
}

export const describeType = ({ type }: TaxSetting) =>
  type === TaxSettingType.ORDER ? texts.tax_type_order : texts.tax_type_item;

/** The kinds of order that it is added to by itself, by the flag that each has. */
export const automatic = () =>
  [
    ['autoQuickOrder', texts.order_type_quick_order],
    ['autoDineIn', texts.order_type_dine_in],
    ['autoTakeOut', texts.order_type_take_out],
    ['autoDelivery', texts.order_type_delivery],
  ] as const;
