/*
 * Fills a payment row for paying in person, with a cash icon and the name of the currency as its
 * second line.
 */
import { getCurrencyAttributes } from '@/foundation/format/money';
import { textsOf } from '@/foundation/texts/Localization';
import { paymentMethods } from '@/foundation/texts/payments/paymentMethods';
import type { Currency } from '@/models/places/Currency';
import { withAppearance } from '@/ui/base/BaseComponent';
import { Icon } from '@/ui/parts/Icon';
import { PaymentMethodRow, type PaymentMethodRowProps } from './PaymentMethodRow';

const texts = textsOf(paymentMethods);

interface PaymentPresentProps extends PaymentMethodRowProps {
  /**
   * A null currency is handed on as it is to the lookup of its attributes, which provides the
   * second line.
   */
  currency: Currency | null;
  onPress?: () => void;
}

/** The customer pays in person, in whichever way. */
class PaymentPresentSimpleComponent extends PaymentMethodRow<PaymentPresentProps> {
  protected override method() {
    const { currency, onPress } = this.props;
    // The tile color given here wins over the default background, since the row applies it after
    // its own tile style.
    return {
      title: texts.payment_method_present,
      text: getCurrencyAttributes(currency).name,
      picture: <Icon name="cash" size={20} color={this.colors.textOnDark} />,
      tile: { backgroundColor: this.colors.positiveDark },
      onPress,
    };
  }
}

export default withAppearance(PaymentPresentSimpleComponent);
