import { View } from 'react-native';
import { statusAttributes } from '@/foundation/captions/fulfillmentAttributes';
import type { Palette } from '@/foundation/palette';
import { fulfillment } from '@/foundation/texts/fulfillment';
import { textsOf } from '@/foundation/texts/Localization';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import StatusComponent from '@/ui/parts/StatusComponent';

const texts = textsOf(fulfillment);

interface StatusPillProps {
  status: string | null | undefined;
  /** Of what it is the status. */
  label: string;
  onPress: () => void;
  testID: string;
}

const styles = (_colors: Palette) => ({
  container: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 4 },
});

/** How something stands; a press changes it. */
class StatusPill extends BasePureComponent<StatusPillProps> {
  override render() {
    const { status, label, onPress, testID } = this.props;
    const { text, color } = statusAttributes(status);
    return (
      <Touchable
        onPress={onPress}
        accessibilityLabel={`${label}, ${texts.fulfillment_status}: ${text}`}
        testID={testID}
      >
        <View style={this.styles.container}>
          <StatusComponent status={text} color={color} />
          <Icon name="chevron-down" size={20} color={this.colors.secondaryAccent} />
        </View>
      </Touchable>
    );
  }
}

export default withAppearance(StatusPill, styles);
