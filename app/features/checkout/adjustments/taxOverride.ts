import { OrderType } from '@/models/orders/values';
import { type TaxConfigurationOverride, type TaxSetting, TaxSettingType } from '@/models/prices/TaxSetting';

const AUTOMATIC: { [Type in OrderType]?: 'autoQuickOrder' | 'autoDineIn' | 'autoTakeOut' | 'autoDelivery' } = {
  [OrderType.QUICK_ORDER]: 'autoQuickOrder',
  [OrderType.DINE_IN]: 'autoDineIn',
  [OrderType.TAKE_OUT]: 'autoTakeOut',
  [OrderType.DELIVERY]: 'autoDelivery',
};

/** What the account charges by itself: the taxes of items wherever they have them, those of orders by their type. */
export const usualTaxIds = (taxes: readonly TaxSetting[], type: OrderType | null): number[] =>
  taxes
    .filter(tax => {
      const automatic = AUTOMATIC[type ?? ''];
      return tax.enabled !== false && (tax.type !== TaxSettingType.ORDER || (!!automatic && tax[automatic] === true));
    })
    .flatMap(({ id }) => id ?? []);

export const isSameChoice = (some: readonly number[], others: readonly number[]) =>
  some.length === others.length && some.every(id => others.includes(id));

/** The taxes that an order is charged now. */
export const chosenTaxIds = (
  taxes: readonly TaxSetting[],
  type: OrderType | null,
  override: Partial<TaxConfigurationOverride> | null,
) => override?.taxIds ?? usualTaxIds(taxes, type);
