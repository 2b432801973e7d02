/*
 * Describes a stored payment method as the content of a row: what it is called, its masked digits
 * with the expiry, and a brand picture or an icon. The base row calls the override here while
 * rendering and does all the drawing.
 */
import { Image } from 'react-native';
import { getBrandIcon } from '@/foundation/captions/cardMarks';
import { formatNameCapitalization, generateSymbolMask } from '@/foundation/format/names';
import { textsOf } from '@/foundation/texts/Localization';
import { paymentMethods } from '@/foundation/texts/payments/paymentMethods';
import { savedCards } from '@/foundation/texts/payments/savedCards';
import { type PaymentMethod, PaymentMethodType } from '@/models/payments/PaymentMethod';
import { withAppearance } from '@/ui/base/BaseComponent';
import { Icon } from '@/ui/parts/Icon';
import { brandOf, expiryOf, isExpired } from './describeCard';
import { PaymentMethodRow, type PaymentMethodRowProps } from './PaymentMethodRow';

const texts = textsOf(paymentMethods, savedCards);

interface PaymentMethodProps extends PaymentMethodRowProps {
  paymentMethod: PaymentMethod;
  onPress?: (paymentMethod: PaymentMethod) => void;
}

/** A stored card, account or wallet, by its brand and last digits. */
class PaymentMethodSimpleComponent extends PaymentMethodRow<PaymentMethodProps> {
  private getName(method: PaymentMethod) {
    const { type, wallet } = method;
    // The bank check comes first, so a bank account keeps this title even if a wallet is set. A
    // wallet such as 'some_pay-card' becomes 'some pay card' before its capitals are set.
    if (type === PaymentMethodType.BANK) return texts.payment_method_bank;
    return wallet ? formatNameCapitalization(wallet.replace(/[-_]+/g, ' ')) : brandOf(method);
  }

  private getDetails(method: PaymentMethod) {
    // Missing parts are filtered out before joining, so no separator dangles; with neither digits
    // nor expiry the text is empty and the row drops its second line.
    const number = method.last4 && generateSymbolMask(method.last4);
    return [number, isExpired(method) ? texts.payment_method_expired : expiryOf(method)].filter(Boolean).join(' · ');
  }

  protected override method() {
    const { paymentMethod, onPress } = this.props;
    const mark = getBrandIcon(paymentMethod.brand);
    const icon = paymentMethod.type === PaymentMethodType.BANK ? 'bank' : 'credit-card-outline';
    // The handler is wrapped only when there is one: an unconditional arrow function would make
    // the row look pressable and show a chevron.
    return {
      title: this.getName(paymentMethod),
      text: this.getDetails(paymentMethod),
      picture: mark ? (
        <Image source={mark} style={{ width: 45, height: 28 }} resizeMode="contain" />
      ) : (
        <Icon name={icon} size={20} color={this.colors.iconSecondary} />
      ),
      onPress: onPress && (() => onPress(paymentMethod)),
    };
  }
}

export default withAppearance(PaymentMethodSimpleComponent);
