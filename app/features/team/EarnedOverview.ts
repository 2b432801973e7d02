import { PrinterManager } from '@/features/printing/PrinterManager';
import { daysFromShop } from '@/foundation/format/shopDays';
import { earnings } from '@/foundation/texts/earnings';
import { textsOf } from '@/foundation/texts/Localization';
import type { User } from '@/models/accounts/User';
import type { TransactionTransfer } from '@/models/payments/TransactionTransfer';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { PeriodOverview } from '@/ui/archetypes/PeriodOverview';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import type { Range } from '@/ui/controls/DateRange';

const texts = textsOf(earnings);

export interface Earned {
  /** The latest first. */
  shares: TransactionTransfer[];
  /** The days that they are of: a slip never puts them under others. */
  range: Range;
}

/** What payments gave to somebody in a period, which can be printed where there is a printer. */
export abstract class EarnedOverview<Data extends Earned, P extends ScreenProps> extends PeriodOverview<
  Data,
  P,
  { canPrint: boolean }
> {
  /** Whose slip it is; that of the house names nobody. */
  protected payee(): User | undefined {
    return undefined;
  }

  protected override extra() {
    return { ...super.extra(), canPrint: false };
  }

  override componentDidMount() {
    super.componentDidMount();
    void PrinterManager.getInstance()
      .hasPrinterCapabilities()
      .then(canPrint => this.setState({ canPrint }));
  }

  protected override menu() {
    const { data, canPrint } = this.state;
    if (!canPrint || !data?.shares.length) return [];
    const { from, to } = daysFromShop(data.range);
    const print = () => PrinterManager.getInstance().printProfessionalSummary(data.shares, from, to, this.payee());
    return [
      {
        title: texts.earnings_print,
        icon: 'printer-outline',
        onPress: () => this.act(`${this.about().name}/handleOnPressPrint`, print),
      },
    ];
  }

  protected openOrder = (orderId: number) => navigate(this.props.navigation, Screens.ORDER_DETAIL, { orderId });
}
