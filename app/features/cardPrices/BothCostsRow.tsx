import { formatAmount } from '@/foundation/format/money';
import { session } from '@/foundation/session';
import { cardPrices } from '@/foundation/texts/cardPrices';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import type { SurchargePolicy } from '@/models/prices/SurchargeSettings';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import { costByCreditCard } from './cardCosts';

const texts = textsOf(cardPrices);
const EXAMPLE = 100;

interface BothCosts {
  /** By which cards pay more than cash, as a fraction. */
  rate: number | null;
  surcharge: SurchargePolicy;
}

/** Warns whoever makes cards dearer in two ways at once, which few want. */
export function BothCostsRow({ rate, surcharge }: BothCosts) {
  const currency = session().getCurrency();
  return (
    <OptionRowComponent
      icon="alert-outline"
      title={texts.card_prices_both}
      subtitle={fillText(texts.card_prices_both_text, {
        cash: formatAmount(currency, EXAMPLE),
        card: formatAmount(currency, costByCreditCard(EXAMPLE, rate, surcharge)),
      })}
      testID="card-prices-both"
    />
  );
}
