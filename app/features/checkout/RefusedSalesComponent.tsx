import { fromMinor } from '@/features/draft/liteCart';
import { EventType } from '@/foundation/EventManager';
import { formatDateHour } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { sale } from '@/foundation/texts/sales/sale';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import TroubleCard from '@/ui/dialogs/TroubleCard';
import {
  LiteCheckoutManager,
  type LiteFailedCheckout,
  liteCheckoutErrorMessage,
} from './LiteCheckoutManager/LiteCheckoutManager';

const texts = textsOf(sale);

interface State {
  refused: readonly LiteFailedCheckout[];
  /** How many this device has lost. */
  lost: number;
  /** Put aside by the person, until the application starts again. */
  aside: readonly string[];
  busy: string | null;
}

/** Their card, beside the ids of others. */
const LOST = 'lost';

const checkouts = () => LiteCheckoutManager.getInstance();

/** Says over any screen which sales have been paid and are not booked: their money lies in the drawer. */
class RefusedSalesComponent extends ManagedComponent<object, State> {
  override state: State = { refused: [], lost: 0, aside: [], busy: null };

  override componentDidMount() {
    this.releases.add(checkouts().watch(() => this.read()));
    this.listen(EventType.USER_LOGIN, () => this.read());
    this.read();
  }

  private read() {
    const isCurrent = this.turn('read');
    Promise.all([checkouts().loadFailed(), checkouts().getLostCount()]).then(
      ([refused, lost]) => isCurrent() && this.setState({ refused: refused.filter(checkouts().isOfHere), lost }),
      failure => error('RefusedSalesComponent/read', failure),
    );
  }

  /** If it fails, the card stays and can be pressed again. */
  private async settle(sale: LiteFailedCheckout, way: 'retryFailed' | 'dropFailed') {
    this.setState({ busy: way === 'retryFailed' ? sale.checkoutId : null });
    await checkouts()
      [way](sale)
      .catch(failure => error(`RefusedSalesComponent/${way}`, failure));
    this.setState({ busy: null });
  }

  private renderSale = (refused: LiteFailedCheckout) => {
    const { checkoutId, totals, createdAt, order, failure } = refused;
    const currency = order?.currency ?? ApplicationManager.getInstance().getCurrency();
    const amount = formatAmount(currency, fromMinor(totals.totalMinor));
    const explained = fillText(texts.sale_refused_text, { time: formatDateHour(createdAt) });
    return (
      <TroubleCard
        key={checkoutId}
        icon="cloud-alert"
        title={fillText(texts.sale_refused, { amount })}
        text={`${liteCheckoutErrorMessage(failure)} ${explained}`}
        ways={[
          {
            title: texts.sale_refused_entered,
            onPress: () => this.settle(refused, 'dropFailed'),
            testID: 'refused-sale-entered',
          },
          {
            title: texts.word_retry,
            isMain: true,
            isBusy: this.state.busy === checkoutId,
            onPress: () => this.settle(refused, 'retryFailed'),
            testID: 'refused-sale-retry',
          },
        ]}
        onPressAside={() => this.setState(({ aside }) => ({ aside: [...aside, checkoutId] }))}
        testID="refused-sale"
      />
    );
  };

  private renderLost(count: number) {
    const settle = () => checkouts().settleLost();
    return (
      <TroubleCard
        icon="cloud-alert"
        title={fillText(texts.sale_lost, { count })}
        text={texts.sale_lost_text}
        ways={[{ title: texts.sale_lost_entered, isMain: true, onPress: settle, testID: 'lost-sales-entered' }]}
        onPressAside={() => this.setState(({ aside }) => ({ aside: [...aside, LOST] }))}
        testID="lost-sales"
      />
    );
  }

  override render() {
    const { refused, lost, aside } = this.state;
    return (
      <>
        {lost > 0 && !aside.includes(LOST) && this.renderLost(lost)}
        {refused.filter(({ checkoutId }) => !aside.includes(checkoutId)).map(this.renderSale)}
      </>
    );
  }
}

export default withAppearance(RefusedSalesComponent);
