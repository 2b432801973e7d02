/*
 * Offers a thank-you section with one row for each visit of the order that can take a tip, and
 * renders nothing until learnTips has answered yes. That question goes out on mount, and again
 * when another order object arrives while nothing is offered yet. A press asks for an amount and
 * hands the giving to the run prop.
 */
import { askVisitTip, giveVisitTip, learnTips, visitsToTip } from '@/features/tips/visitTip';
import { error } from '@/foundation/logs/errors';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { tip } from '@/foundation/texts/tips/tip';
import type { Order } from '@/models/orders/Order';
import type { Service } from '@/models/orders/Service';
import type { Navigation } from '@/shell/navigation/navigate';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(tip);

interface VisitTipsProps {
  order: Order;
  navigation: Navigation;
  /** Runs it under the overlay of the page, which shows the order anew. */
  run: (give: () => Promise<unknown>) => void;
}

/** After a visit its customer can thank whoever was there, where the shop takes tips. */
class VisitTips extends ManagedComponent<VisitTipsProps, { isOffered: boolean }> {
  override state = { isOffered: false };

  override componentDidMount() {
    this.learn();
  }
  override componentDidUpdate({ order }: VisitTipsProps) {
    // Orders are compared by identity, so a copy of the same order asks again. Once isOffered is
    // true it stays true, and a later order only changes the rows.
    if (order !== this.props.order && !this.state.isOffered) this.learn();
  }

  private async learn() {
    const { order } = this.props;
    // Without a visit to tip, learnTips is not called at all.
    if (!visitsToTip(order).length) return;
    const isCurrent = this.turn('learn');
    try {
      const isOffered = await learnTips(order);
      // The answer came after a wait, so it counts only while isCurrent() still holds.
      if (isCurrent() && isOffered) this.setState({ isOffered });
    } catch (failure) {
      // A failure is logged and nothing more: the section stays hidden.
      error('VisitTips/learn', failure);
    }
  }

  private handleOnPress = async (service: Service) => {
    const { order, navigation, run } = this.props;
    const amount = await askVisitTip(navigation, order, service);
    // An amount of 0 ends here, so run is never called for nothing.
    if (amount > 0) run(() => giveVisitTip(service, amount));
  };

  override render() {
    const visits = this.state.isOffered ? visitsToTip(this.props.order) : [];
    if (!visits.length) return null;
    return (
      <Section title={texts.tip_thanks}>
        {visits.map(service => (
          <OptionRowComponent
            key={service.id}
            icon="hand-coin-outline"
            title={fillText(texts.tip_thank, { name: service.professionalUser?.getDisplayName() ?? '' })}
            onPress={() => this.handleOnPress(service)}
            testID="order-detail-tip"
          />
        ))}
      </Section>
    );
  }
}

export default withAppearance(VisitTips);
