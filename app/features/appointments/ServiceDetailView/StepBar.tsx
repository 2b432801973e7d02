import type { Ref } from 'react';
import { nextServiceStep, type ServiceCommand } from '@/features/orders/serviceSteps';
import { textsOf } from '@/foundation/texts/Localization';
import { serviceRecords } from '@/foundation/texts/services/serviceRecords';
import type { Service } from '@/models/orders/Service';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import ButtonSwipeComponent from '@/ui/controls/ButtonSwipeComponent';
import BottomBar from '@/ui/parts/BottomBar';

const texts = textsOf(serviceRecords);

interface StepBarProps {
  service: Service;
  swipe: Ref<InstanceType<typeof ButtonSwipeComponent>>;
  onStep: (command: ServiceCommand) => void;
  /** For customers who have been served already and want to pay. */
  onPressCollect?: () => void;
}

const submitted = (): Partial<Record<ServiceCommand, string>> => ({
  updateOrderServiceOnTheWay: texts.service_swipe_on_my_way_submitted,
  updateOrderServiceStarted: texts.service_swipe_start_submitted,
  updateOrderServiceCompleted: texts.service_swipe_complete_submitted,
});

const styles = () => ({
  bar: { flexDirection: 'row', gap: 12 },
  swipe: { flex: 2 },
  collect: { flex: 1 },
});

/** The professional's next step, at the bottom edge: a customer in the chair is started by no stray touch. */
class StepBar extends BasePureComponent<StepBarProps> {
  override render() {
    const { service, swipe, onStep, onPressCollect } = this.props;
    const next = nextServiceStep(service);
    if (!next) return null;
    const { title, command } = next;
    return (
      <BottomBar style={this.styles.bar}>
        {onPressCollect && (
          <ButtonComponent
            title={texts.service_collect_title}
            inverse
            onPress={onPressCollect}
            style={this.styles.collect}
            testID="service-detail-finish"
          />
        )}
        <ButtonSwipeComponent
          // Each step has a knob of its own, at rest: one on its way back would be caught in the middle.
          key={command}
          ref={swipe}
          title={title}
          hint={command === 'updateOrderServiceStarted' ? texts.service_swipe_start_hint : texts.service_swipe_hint}
          submittedTitle={submitted()[command] ?? title}
          onSubmit={() => onStep(command)}
          style={this.styles.swipe}
          testID="service-detail-step"
        />
      </BottomBar>
    );
  }
}

export default withAppearance(StepBar, styles);
