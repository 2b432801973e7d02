import { type StyleProp, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { theme } from '../base/theme';
import { Touchable } from '../controls/Touchable';
import { FitText } from '../parts/FitText';
import { Icon } from '../parts/Icon';

interface HighlightStatusProps {
  /** What the value counts. */
  status: string;
  value: string;
  icon: string;
  /** Of the icon. */
  color?: string;
  selected?: boolean;
  /** Leads to what the value counts. */
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

export const TILE_HEIGHT = 92;
/** With the room that its shadow needs. */
export const getContainerHeight = () => TILE_HEIGHT + 8;

const styles = (colors: Palette) => ({
  container: {
    ...theme(colors).elevation2,
    minWidth: 148,
    height: TILE_HEIGHT,
    justifyContent: 'center',
    paddingHorizontal: 16,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 8,
  },
  selected: { backgroundColor: colors.backgroundLight },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  value: { flexGrow: 1, flexShrink: 1, marginRight: 12 },
  value_text: { fontFamily: FontFamily.bold, fontSize: 24, color: colors.primaryText },
  status_text: { marginTop: 4, fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
  selected_text: { color: colors.textOnLight },
});

/** One figure that a glance from the other side of the counter takes in. */
class HighlightStatusComponent extends BasePureComponent<HighlightStatusProps> {
  override render() {
    const { status, value, icon, color, selected, onPress, style, testID } = this.props;
    const look = [this.styles.container, selected && this.styles.selected, style];
    const content = (
      <>
        <View style={this.styles.line}>
          <View style={this.styles.value}>
            <FitText style={[this.styles.value_text, selected && this.styles.selected_text]}>{value}</FitText>
          </View>
          <Icon name={icon} size={32} color={color ?? this.colors.secondaryAccent} />
        </View>
        <FitText style={[this.styles.status_text, selected && this.styles.selected_text]}>{status}</FitText>
      </>
    );
    return onPress ? (
      <Touchable style={look} accessibilityLabel={`${status}: ${value}`} onPress={onPress} testID={testID}>
        {content}
      </Touchable>
    ) : (
      <View style={look} testID={testID}>
        {content}
      </View>
    );
  }
}

export default withAppearance(HighlightStatusComponent, styles);
