import { type StyleProp, View, type ViewStyle } from 'react-native';
import { formatDateYear } from '@/foundation/format/dates';
import type { DateInput } from '@/foundation/format/readDate';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { LitePalette } from '../base/LitePalette';
import { NARROW_WIDTH } from '../base/theme';
import { Touchable } from '../controls/Touchable';
import { FitText } from '../parts/FitText';
import { Icon } from '../parts/Icon';
import styles, { liteStyles } from './FilterDateSelectorComponent.styles';

interface FilterDateSelectorProps {
  title: string;
  date: DateInput;
  onPress?: () => void;
  lite?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** One end of a range of days; a press leads to the calendar. */
class FilterDateSelectorComponent extends BasePureComponent<FilterDateSelectorProps> {
  override render() {
    const { title, date, onPress, lite, style, testID } = this.props;
    const day = formatDateYear(date);
    const narrow = this.theme.tablet_dimension_width.width < NARROW_WIDTH;
    return (
      <Touchable
        style={[this.styles.container, lite && liteStyles.container, style]}
        activeOpacity={0.8}
        accessibilityLabel={`${title}: ${day}`}
        onPress={onPress}
        testID={testID}
      >
        {!narrow && (
          <Icon
            name="calendar"
            size={lite ? 20 : 24}
            color={lite ? LitePalette.icon : this.colors.secondaryAccent}
            style={this.styles.icon}
          />
        )}
        <View style={[this.styles.text_container, narrow && { paddingHorizontal: 0 }]}>
          <FitText style={[this.styles.title_text, lite && liteStyles.title_text]}>{title}</FitText>
          <FitText style={[this.styles.date_text, lite && liteStyles.date_text]}>{day}</FitText>
        </View>
      </Touchable>
    );
  }
}

export default withAppearance(FilterDateSelectorComponent, styles);
