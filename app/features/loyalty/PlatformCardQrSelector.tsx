/*
 * Presents one card in a sheet, with its name, number, balance and a QR code, and offers to print
 * it or add it to a wallet. The card is handed in when the sheet is presented, and both its look
 * and its content are worked out from it. The wallet button fetches the address of a pass and
 * opens it. If that fails, the failure is logged and its title is kept in state, where the content
 * shows it below the buttons.
 */
import { Linking, Text, View } from 'react-native';
import QRCode from 'react-native-qrcode-svg';
import { BalancesApi } from '@/api/balances';
import { ConnectionManager } from '@/api/ConnectionManager';
import { formatAmount } from '@/foundation/format/money';
import { formatPlatformCardNumber } from '@/foundation/format/names';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { platformCards } from '@/foundation/texts/platformCards';
import { type PlatformCard, PlatformCardType } from '@/models/loyalty/PlatformCard';
import { handover } from '@/platform/handover';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import OrderActionButtonComponent from '@/ui/controls/OrderActionButtonComponent';
import { SheetComponent } from '@/ui/sheets/SheetComponent';

const texts = textsOf(platformCards);

const styles = (colors: Palette) => ({
  container: {
    ...theme(colors).tablet_center,
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 24,
    paddingBottom: 32,
  },
  name: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  number: { fontFamily: FontFamily.regular, fontSize: 24, color: colors.primaryText },
  label: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
  balance: { fontFamily: FontFamily.bold, fontSize: 24, color: colors.primaryText },
  code: { ...theme(colors).elevation4, padding: 20, backgroundColor: colors.backgroundLight, borderRadius: 24 },
  button: { alignSelf: 'center' },
});

/** A coupon says what it is for. */
export function getPlatformCardName({ type, label }: PlatformCard) {
  // Membership and gift cards have fixed names, whatever their label says. For other types the
  // label counts, and a null or empty one falls back to the general word for a coupon.
  if (type === PlatformCardType.LOYALTY) return texts.platform_card_member;
  return type === PlatformCardType.GIFT ? texts.platform_card_gift : label || texts.platform_card_coupon;
}

/**
 * Leaving out onPrint hides the print button.
 */
interface PlatformCardProps {
  /** Puts the card on paper, where there is a printer. */
  onPrint?: (card: PlatformCard) => void;
  /**
   * Falls back to platform-card for the sheet as well as for the content; the print button adds
   * -print to it.
   */
  testID?: string;
}

/** A card for somebody to scan. */
class PlatformCardQrSelector extends SheetComponent<PlatformCardProps, PlatformCard, { problem: string | null }> {
  override state = { problem: null };

  /**
   * Clears the message of an earlier attempt, which would otherwise still stand under the next
   * card.
   */
  protected override opened() {
    this.setState({ problem: null });
  }

  handleOnPressWallet = async ({ code }: PlatformCard) => {
    try {
      const client = ConnectionManager.getInstance(BalancesApi);
      // The Apple call gives its address at once, while the Google one has to be awaited. Any
      // wallet other than apple takes the Google branch, so a third kind would need a case of its
      // own.
      const pass =
        handover.wallet === 'apple'
          ? client.retrieveWalletApplePassDownload(code ?? '')
          : await client.retrieveWalletGooglePassDownload(code ?? '');
      // Awaited so that an address that can't be opened ends in the catch below, like a failed
      // request. Without it the rejection would go unhandled.
      await Linking.openURL(pass);
    } catch (failure) {
      error('PlatformCardQrSelector/handleOnPressWallet', failure);
      // The raw failure goes to the log, and the user reads a title made from it.
      this.setState({ problem: connectionErrorTitle(failure) });
    }
  };

  /**
   * The label is the same name that the content shows as its header.
   */
  protected override look(card: PlatformCard) {
    return { snapPoints: [600], label: getPlatformCardName(card), testID: this.props.testID ?? 'platform-card' };
  }

  protected override content(card: PlatformCard) {
    // Number, balance and code may each be missing, and their parts are then left out. The double
    // negation matters for the strings: an empty one would otherwise land in the View as bare
    // text, which React Native does not allow outside a Text.
    const { code, cardNumber, balance } = card;
    const { onPrint, testID = 'platform-card' } = this.props;
    // The amount comes from the card's own method and the currency from its balance. The code is
    // also given as the label of the picture, so that a screen reader has something to read.
    // Without a wallet on the device's platform, that button is left out.
    return (
      <View style={this.styles.container}>
        <Text style={this.styles.name} accessibilityRole="header">
          {getPlatformCardName(card)}
        </Text>
        {!!cardNumber && <Text style={this.styles.number}>{formatPlatformCardNumber(cardNumber)}</Text>}
        {balance && (
          <>
            <Text style={this.styles.label}>{texts.word_balance}</Text>
            <Text style={this.styles.balance}>{formatAmount(balance.currency, card.getBalanceAmount())}</Text>
          </>
        )}
        {!!code && (
          <View style={this.styles.code} role="img" aria-label={code}>
            <QRCode value={code} size={200} />
          </View>
        )}
        {onPrint && (
          <OrderActionButtonComponent
            title={texts.word_print}
            icon="printer-outline"
            onPress={() => onPrint(card)}
            style={this.styles.button}
            testID={`${testID}-print`}
          />
        )}
        {handover.wallet && (
          <OrderActionButtonComponent
            title={texts.platform_card_wallet}
            icon="wallet-plus-outline"
            onPress={() => this.handleOnPressWallet(card)}
            style={this.styles.button}
          />
        )}
        {this.state.problem && <Text style={this.styles.label}>{this.state.problem}</Text>}
      </View>
    );
  }
}

export default withAppearance(PlatformCardQrSelector, styles);
