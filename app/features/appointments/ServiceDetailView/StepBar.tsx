import type { Ref } from 'react';
import { View } from 'react-native';
import { nextServiceStep, type ServiceCommand } from '@/features/orders/serviceSteps';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { serviceRecords } from '@/foundation/texts/serviceRecords';
import type { Service } from '@/models/orders/Service';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { theme } from '@/ui/base/theme';
import ButtonSwipeComponent from '@/ui/controls/ButtonSwipeComponent';
import BottomSheetSafeAreaMarginComponent from '@/ui/sheets/BottomSheetSafeAreaMarginComponent';

const texts = textsOf(serviceRecords);

interface StepBarProps {
  service: Service;
  swipe: Ref<InstanceType<typeof ButtonSwipeComponent>>;
  onStep: (command: ServiceCommand) => void;
}

const submitted = (): Partial<Record<ServiceCommand, string>> => ({
  updateOrderServiceOnTheWay: texts.service_swipe_on_my_way_submitted,
  updateOrderServiceStarted: texts.service_swipe_start_submitted,
  updateOrderServiceCompleted: texts.service_swipe_complete_submitted,
});

const styles = (colors: Palette) => ({
  container: {
    paddingVertical: 12,
    backgroundColor: colors.secondaryContent,
    borderTopWidth: 1,
    borderTopColor: colors.borderContent,
  },
  column: { ...theme(colors).tablet_center, paddingHorizontal: 24 },
});

/** The professional's next step, at the bottom edge: a customer in the chair is started by no stray touch. */
class StepBar extends BasePureComponent<StepBarProps> {
  override render() {
    const { service, swipe, onStep } = this.props;
    const next = nextServiceStep(service);
    if (!next) return null;
    const { title, command } = next;
    return (
      <View style={this.styles.container}>
        <View style={this.styles.column}>
          <ButtonSwipeComponent
            ref={swipe}
            title={title}
            submittedTitle={submitted()[command] ?? title}
            onSubmit={() => onStep(command)}
            testID="service-detail-step"
          />
        </View>
        <BottomSheetSafeAreaMarginComponent type="bottom" />
      </View>
    );
  }
}

export default withAppearance(StepBar, styles);
