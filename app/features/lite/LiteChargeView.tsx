import { ActivityIndicator, Text, View } from 'react-native';
import { takesCardsElsewhere } from '@/features/checkout/charge/collected';
import {
  LiteCheckoutManager,
  liteCheckoutErrorMessage,
} from '@/features/checkout/LiteCheckoutManager/LiteCheckoutManager';
import { PaymentManager } from '@/features/payments/PaymentManager';
import { TerminalFailure } from '@/features/payments/terminal/TerminalFailure';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { letGoOfRefused } from '@/features/sale/sellAgain';
import { error } from '@/foundation/logs/errors';
import { textsOf } from '@/foundation/texts/Localization';
import { liteTill } from '@/foundation/texts/lites/liteTill';
import { replace } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { LitePalette } from '@/ui/base/LitePalette';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import BottomSheetSafeAreaMarginComponent from '@/ui/sheets/BottomSheetSafeAreaMarginComponent';
import styles from './LiteChargeView.styles';
import { LiteKeypad } from './LiteKeypad';
import { LitePayButton } from './LitePayButton';
import { LitePayHeader } from './LitePayHeader';
import { beginSale, hasTaxInPrices, readSale, totalsOf } from './liteSale';
import { deleteDigit, formatMinor, typeDigit } from './minor';
import { splitPayment, type Way } from './splitPayment';

const texts = textsOf(liteTill);

const ways: { way: Way; icon: string; title: 'lite_charge_card' | 'lite_charge_cash' | 'lite_charge_both' }[] = [
  { way: 'card', icon: 'credit-card-outline', title: 'lite_charge_card' },
  { way: 'cash', icon: 'cash', title: 'lite_charge_cash' },
  { way: 'both', icon: 'wallet-outline', title: 'lite_charge_both' },
];

interface State {
  way: Way;
  /** What was handed over, or the part of it that is paid in cash. None typed is the exact amount. */
  typedMinor: number;
  isCharging: boolean;
}

const hasTerminal = () => !!ApplicationManager.getInstance().getTerminal()?.id;
const takesCards = () => hasTerminal() || takesCardsElsewhere();

/** How it is paid. What goes back to the customer is there before the drawer opens. */
class LiteChargeView extends ScreenComponent<ScreenProps, State> {
  override state: State = { way: hasTerminal() ? 'card' : 'cash', typedMinor: 0, isCharging: false };
  private order = readSale();
  private totals = totalsOf(this.order);
  private isCharging = false;

  override componentDidMount() {
    // The customer stands at the terminal: only its answer leads on.
    this.releases.add(
      this.props.navigation.addListener('beforeRemove', event => this.isCharging && event.preventDefault()),
    );
  }

  /** Once at a time: whoever presses again is still being charged. */
  private handleCharge = async () => {
    const payment = splitPayment(this.state.way, this.totals.totalMinor, this.state.typedMinor);
    if (this.isCharging || payment.missingMinor > 0) return;
    this.isCharging = true;
    this.setState({ isCharging: true });
    const { cashMinor, tenderedMinor, changeMinor } = payment;
    try {
      const { order, ...result } = await LiteCheckoutManager.getInstance().charge(
        this.order.products ?? [],
        this.totals,
        hasTaxInPrices(),
        { cashMinor, tenderedMinor, isElsewhere: !hasTerminal() },
        this.order.requestCustomer,
      );
      letGoOfRefused();
      // It is sold: whoever goes back finds an empty cart.
      beginSale();
      if (cashMinor > 0)
        PrinterManager.getInstance()
          .openDrawer('cash taken')
          .catch(failure => error('LiteChargeView/openDrawer', failure));
      this.isCharging = false;
      await replace(this.props.navigation, Screens.LITE_RESULT, {
        ...result,
        order: order && JSON.parse(JSON.stringify(order)),
        totalMinor: this.totals.totalMinor,
        changeMinor,
      });
    } catch (failure) {
      error('LiteChargeView/handleCharge', failure);
      this.isCharging = false;
      this.setState({ isCharging: false });
      const isCard = failure instanceof TerminalFailure;
      const title = isCard ? texts.lite_charge_declined : liteCheckoutErrorMessage(failure);
      this.dialogComponent.current?.present({ title });
    }
  };

  private type = (typedMinor: number) => this.setState({ typedMinor });

  private renderWay = ({ way, icon, title }: (typeof ways)[number]) => {
    const isChosen = this.state.way === way;
    return (
      <Touchable
        key={way}
        style={[this.styles.way, isChosen && this.styles.way_chosen]}
        role="radio"
        aria-checked={isChosen}
        onPress={() => this.setState({ way, typedMinor: 0 })}
        testID={`lite-charge-${way}`}
      >
        <Icon name={icon} size={26} color={LitePalette.icon} />
        <Text style={this.styles.way_text}>{texts[title]}</Text>
      </Touchable>
    );
  };

  private renderFigure(label: string, minor: number, style?: object, testID?: string) {
    return (
      <View style={this.styles.figure}>
        <Text style={this.styles.label}>{label}</Text>
        <Text style={[this.styles.value, style]} numberOfLines={1} testID={testID}>
          {formatMinor(minor)}
        </Text>
      </View>
    );
  }

  private renderFigures({ cashMinor, tenderedMinor, changeMinor }: ReturnType<typeof splitPayment>) {
    if (this.state.way === 'both')
      return (
        <View style={this.styles.figures}>
          {this.renderFigure(texts.lite_charge_in_cash, cashMinor)}
          {this.renderFigure(
            hasTerminal() ? texts.lite_charge_on_card : texts.lite_charge_on_other,
            this.totals.totalMinor - cashMinor,
          )}
        </View>
      );
    return (
      <View style={this.styles.figures}>
        {this.renderFigure(texts.word_received, tenderedMinor)}
        {this.renderFigure(texts.lite_charge_change, changeMinor, this.styles.change, 'lite-charge-change')}
      </View>
    );
  }

  private renderCharging(cardMinor: number) {
    if (!cardMinor || !hasTerminal())
      return <ActivityIndicator style={this.theme.flex_1} size="large" color={LitePalette.blue} />;
    return (
      <View style={this.styles.present} role="status">
        <Icon name="contactless-payment" size={96} color={LitePalette.blue} />
        <Text style={this.styles.present_title}>{texts.lite_charge_present}</Text>
        <Text style={this.styles.label}>
          {texts.formatString(texts.lite_charge_present_text, formatMinor(cardMinor))}
        </Text>
        <ButtonComponent
          title={texts.word_cancel}
          inverse
          onPress={() => PaymentManager.getInstance().cancelTerminalTransaction()}
          testID="lite-charge-cancel"
        />
      </View>
    );
  }

  private renderChoice() {
    const { way, typedMinor } = this.state;
    const payment = splitPayment(way, this.totals.totalMinor, typedMinor);
    const { missingMinor, cashMinor } = payment;
    const total = formatMinor(this.totals.totalMinor);
    // Nobody hands over the goods before the terminal of the bank has had its part, too.
    const isElsewhere = cashMinor < this.totals.totalMinor && !hasTerminal();
    const usual = isElsewhere ? texts.lite_charge_charged : texts.formatString(texts.lite_charge_amount, total);
    const title = missingMinor ? texts.formatString(texts.lite_charge_missing, formatMinor(missingMinor)) : usual;
    return (
      <>
        <View style={this.styles.ways} role="radiogroup">
          {(takesCards() ? ways : ways.slice(1, 2)).map(this.renderWay)}
        </View>
        {way === 'card' ? (
          <View style={this.styles.present}>
            <Icon name="contactless-payment" size={96} color={LitePalette.secondaryBorder} />
            {isElsewhere && (
              <Text style={this.styles.present_title}>{texts.formatString(texts.lite_charge_elsewhere, total)}</Text>
            )}
          </View>
        ) : (
          <>
            {this.renderFigures(payment)}
            <LiteKeypad
              variant={way === 'both' ? 'mixed' : 'cash'}
              onDigit={digit => this.type(typeDigit(typedMinor, digit))}
              onClear={() => this.type(0)}
              onDelete={() => this.type(deleteDigit(typedMinor))}
            />
          </>
        )}
        <LitePayButton
          title={title}
          disabled={missingMinor > 0}
          onPress={this.handleCharge}
          testID="lite-charge-confirm"
        />
      </>
    );
  }

  override render() {
    const { way, typedMinor, isCharging } = this.state;
    const { totalMinor } = this.totals;
    const { cashMinor } = splitPayment(way, totalMinor, typedMinor);
    return this.frame(
      null,
      <View style={this.styles.page}>
        <LitePayHeader onPressBack={isCharging ? undefined : () => this.props.navigation.goBack()} />
        <View style={this.styles.content}>
          <Text style={this.styles.total} accessibilityRole="header">
            {formatMinor(totalMinor)}
          </Text>
          {isCharging ? this.renderCharging(totalMinor - cashMinor) : this.renderChoice()}
        </View>
        <BottomSheetSafeAreaMarginComponent type="bottom" />
      </View>,
    );
  }
}

export default withAppearance(LiteChargeView, styles);
