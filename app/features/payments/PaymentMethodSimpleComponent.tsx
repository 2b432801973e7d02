import { Image } from 'react-native';
import { getBrandIcon } from '@/foundation/captions/cardMarks';
import { getBrandPrettyName } from '@/foundation/format/cards';
import { formatNameCapitalization, generateSymbolMask } from '@/foundation/format/names';
import { textsOf } from '@/foundation/texts/Localization';
import { paymentMethods } from '@/foundation/texts/payments/paymentMethods';
import { type PaymentMethod, PaymentMethodType } from '@/models/payments/PaymentMethod';
import { withAppearance } from '@/ui/base/BaseComponent';
import { Icon } from '@/ui/parts/Icon';
import { PaymentMethodRow, type PaymentMethodRowProps } from './PaymentMethodRow';

const texts = textsOf(paymentMethods);

interface PaymentMethodProps extends PaymentMethodRowProps {
  paymentMethod: PaymentMethod;
  onPress?: (paymentMethod: PaymentMethod) => void;
}

/** A stored card, account or wallet, by its brand and last digits. */
class PaymentMethodSimpleComponent extends PaymentMethodRow<PaymentMethodProps> {
  private getName({ type, wallet, brand }: PaymentMethod) {
    if (type === PaymentMethodType.BANK) return texts.payment_method_bank;
    if (wallet) return formatNameCapitalization(wallet.replace(/[-_]+/g, ' '));
    return getBrandPrettyName(brand) ?? texts.word_card;
  }

  protected override method() {
    const { paymentMethod, onPress } = this.props;
    const mark = getBrandIcon(paymentMethod.brand);
    const icon = paymentMethod.type === PaymentMethodType.BANK ? 'bank' : 'credit-card-outline';
    return {
      title: this.getName(paymentMethod),
      text: paymentMethod.last4 ? generateSymbolMask(paymentMethod.last4) : '',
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
