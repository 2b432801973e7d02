import { NavigationContainerRefContext } from '@react-navigation/native';
import React from 'react';
import { saleScreen } from '@/features/draft/saleScreen';
import { EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { sale } from '@/foundation/texts/sales/sale';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import ActionSheet, { type Action } from '@/ui/archetypes/ActionSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import DialogComponent from '@/ui/dialogs/DialogComponent';
import TroubleCard from '@/ui/dialogs/TroubleCard';
import { describeRefused } from './describeRefused';
import { LiteCheckoutManager, type LiteFailedCheckout } from './LiteCheckoutManager/LiteCheckoutManager';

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
  private list = React.createRef<InstanceType<typeof ActionSheet>>();
  private ways = React.createRef<InstanceType<typeof ActionSheet>>();
  private dialog = React.createRef<InstanceType<typeof DialogComponent>>();
  private navigation: Navigation;

  override componentDidMount() {
    this.releases.add(checkouts().watch(() => this.read()));
    this.listen(EventType.REFUSED_SALES_WANTED, () => this.setState({ aside: [] }));
    for (const event of [EventType.USER_LOGIN, EventType.USER_LOGOUT]) this.listen(event, () => this.read());
    this.read();
  }

  private read() {
    const isCurrent = this.turn('read');
    const isMeant = (one: LiteFailedCheckout) =>
      ApplicationManager.getInstance().isLogged() && checkouts().isOfHere(one);
    Promise.all([checkouts().loadFailed(), checkouts().getLostCount()]).then(
      ([refused, lost]) => isCurrent() && this.setState({ refused: refused.filter(isMeant), lost }),
      failure => error('RefusedSalesComponent/read', failure),
    );
  }

  /** If it fails, the card stays and can be pressed again. */
  private async settle(refused: LiteFailedCheckout, way: 'retryFailed' | 'dropFailed') {
    this.setState({ busy: refused.checkoutId });
    await checkouts()
      [way](refused)
      .catch(failure => error(`RefusedSalesComponent/${way}`, failure));
    this.setState({ busy: null });
  }

  /** What mostly puts it right. A card is charged once, whatever became of its sale. */
  private mainWay(refused: LiteFailedCheckout): Action {
    const { checkoutId, order, paymentPayload } = refused;
    if (order?.id)
      return {
        title: texts.sale_refused_order,
        icon: 'receipt-text-outline',
        onPress: () => navigate(this.navigation, Screens.ORDER_DETAIL, { orderId: order.id }),
      };
    if (paymentPayload) return this.retry(refused);
    return {
      title: texts.sale_refused_anew,
      icon: 'cart-outline',
      onPress: () => navigate(this.navigation, saleScreen(), { checkoutId }),
    };
  }

  private retry = (refused: LiteFailedCheckout): Action => ({
    title: texts.word_retry,
    icon: 'refresh',
    onPress: () => this.settle(refused, 'retryFailed'),
  });

  private cashToo(refused: LiteFailedCheckout) {
    const { inCash } = describeRefused(refused);
    return inCash ? ` ${fillText(texts.sale_refused_give_cash, { amount: inCash })}` : '';
  }

  /** Nobody but her can do it: the sale goes once she says that it is done. */
  private giveBackElsewhere = (refused: LiteFailedCheckout, amount: string) =>
    this.dialog.current?.present({
      title: fillText(texts.sale_refused_give_elsewhere, { amount }) + this.cashToo(refused),
      buttonPositiveTitle: texts.word_done,
      buttonPositiveOnPress: () => this.settle(refused, 'dropFailed'),
      buttonNegativeTitle: texts.word_cancel,
    });

  private giveBack = async (refused: LiteFailedCheckout) => {
    this.setState({ busy: refused.checkoutId });
    const isBack = await checkouts()
      .refundFailed(refused)
      .catch(failure => {
        error('RefusedSalesComponent/giveBack', failure);
        return false;
      });
    this.setState({ busy: null });
    const title = isBack
      ? texts.sale_refused_given_back + this.cashToo(refused)
      : isBack === null
        ? texts.sale_refused_unknown
        : texts.sale_refused_kept;
    this.dialog.current?.present({ title });
  };

  private offerWays = (refused: LiteFailedCheckout) => {
    const main = this.mainWay(refused);
    const { amount, receipt, onCard, elsewhere } = describeRefused(refused);
    const byCard = onCard ?? elsewhere;
    const giveBack = byCard && {
      title: fillText(texts.sale_refused_give_back, { amount: byCard }),
      icon: 'credit-card-refund-outline',
      onPress: () => (onCard ? this.giveBack(refused) : this.giveBackElsewhere(refused, byCard)),
    };
    this.ways.current?.present({
      title: `${amount} · ${receipt}`,
      actions: [
        main,
        ...(main.title === texts.word_retry ? [] : [this.retry(refused)]),
        ...(giveBack ? [giveBack] : []),
        {
          title: texts.sale_refused_settled,
          icon: 'trash-can-outline',
          destructive: true,
          onPress: () => this.settle(refused, 'dropFailed'),
        },
      ],
    });
  };

  private showAll = (all: readonly LiteFailedCheckout[]) =>
    this.list.current?.present({
      title: fillText(texts.sale_refused_several, { count: all.length }),
      actions: all.map(refused => {
        const { amount, receipt, sold } = describeRefused(refused);
        return { title: `${amount} · ${receipt}\n${sold}`, onPress: () => this.offerWays(refused) };
      }),
    });

  private putAside = (ids: readonly string[]) => this.setState(({ aside }) => ({ aside: [...aside, ...ids] }));

  private renderOne(refused: LiteFailedCheckout) {
    const { checkoutId } = refused;
    const { amount, receipt, sold, reason } = describeRefused(refused);
    const { title, onPress = () => {} } = this.mainWay(refused);
    return (
      <TroubleCard
        icon="cloud-alert"
        title={fillText(texts.sale_refused, { amount })}
        text={[receipt, sold, reason].filter(Boolean).join('\n')}
        ways={[
          { title: texts.sale_refused_other, onPress: () => this.offerWays(refused), testID: 'refused-sale-other' },
          { title, isMain: true, isBusy: this.state.busy === checkoutId, onPress, testID: 'refused-sale-main' },
        ]}
        onPressAside={() => this.putAside([checkoutId])}
        testID="refused-sale"
      />
    );
  }

  private renderSeveral(all: readonly LiteFailedCheckout[]) {
    const reasons = new Set(all.map(one => describeRefused(one).reason));
    return (
      <TroubleCard
        icon="cloud-alert"
        title={fillText(texts.sale_refused_several, { count: all.length })}
        text={[...reasons].join('\n')}
        ways={[
          {
            title: texts.sale_refused_show,
            isMain: true,
            onPress: () => this.showAll(all),
            testID: 'refused-sales-show',
          },
        ]}
        onPressAside={() => this.putAside(all.map(({ checkoutId }) => checkoutId))}
        testID="refused-sales"
      />
    );
  }

  private renderLost(count: number) {
    const settle = () => checkouts().settleLost();
    return (
      <TroubleCard
        icon="cloud-alert"
        title={fillText(texts.sale_lost, { count })}
        text={texts.sale_lost_text}
        ways={[{ title: texts.sale_lost_entered, isMain: true, onPress: settle, testID: 'lost-sales-entered' }]}
        onPressAside={() => this.putAside([LOST])}
        testID="lost-sales"
      />
    );
  }

  override render() {
    const { refused, lost, aside } = this.state;
    const open = refused.filter(({ checkoutId }) => !aside.includes(checkoutId));
    return (
      <>
        <NavigationContainerRefContext.Consumer>
          {navigation => {
            this.navigation = navigation as Navigation;
            return null;
          }}
        </NavigationContainerRefContext.Consumer>
        {lost > 0 && !aside.includes(LOST) && this.renderLost(lost)}
        {open.length === 1 && this.renderOne(open[0])}
        {open.length > 1 && this.renderSeveral(open)}
        <ActionSheet ref={this.list} testID="refused-sales-list" />
        <ActionSheet ref={this.ways} testID="refused-sale-ways" />
        <DialogComponent ref={this.dialog} />
      </>
    );
  }
}

export default withAppearance(RefusedSalesComponent);
