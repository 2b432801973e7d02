/*
 * Offers a choice between ServiceType.LOCAL and ServiceType.ON_SITE as two rows in one panel. It
 * keeps no state and opens nothing itself: a press hands the matching type to the caller's
 * onPress, so what follows from the choice is up to the caller.
 */
import { finding } from '@/foundation/texts/consumers/finding';
import { textsOf } from '@/foundation/texts/Localization';
import { ServiceType } from '@/models/orders/Service';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Panel from '@/ui/parts/Panel';

const texts = textsOf(finding);

/** Whether she goes there, or somebody comes to her. */
export const HomeWhereComponent = ({ onPress }: { onPress: (type: ServiceType) => void }) => (
  <Panel lines>
    <OptionRowComponent
      title={texts.home_where_local}
      subtitle={texts.home_where_local_text}
      icon="storefront-outline"
      onPress={() => onPress(ServiceType.LOCAL)}
      testID="home-where-local"
    />
    <OptionRowComponent
      title={texts.home_where_onsite}
      subtitle={texts.home_where_onsite_text}
      icon="car-outline"
      onPress={() => onPress(ServiceType.ON_SITE)}
      testID="home-where-onsite"
    />
  </Panel>
);
