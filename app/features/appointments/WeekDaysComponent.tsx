import { Dimensions, type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { localizedFormat } from '@/foundation/format/dates';
import type { Palette } from '@/foundation/palette';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { RowComponent } from '@/ui/lists/RowComponent';

const WEEK_DAYS_HEIGHT = 24;

const styles = (colors: Palette) => ({
  container: { height: WEEK_DAYS_HEIGHT, alignSelf: 'stretch', flexDirection: 'row', alignItems: 'center' },
  text: {
    flex: 1,
    fontFamily: FontFamily.regular,
    fontSize: 13,
    color: colors.secondaryText,
    textAlign: 'center',
  },
});

/** The first of 2023 was a Sunday. */
const dayNames = (first: number) =>
  Array.from({ length: 7 }, (_, day) => localizedFormat(new Date(2023, 0, 1 + first + day), 'EEEEEE'));

/** The names of the days above a calendar, from the first day of the shop's week. */
class WeekDaysComponent extends RowComponent<{ style?: StyleProp<ViewStyle> }> {
  /** Its width: it stands in lists that scroll sideways. */
  getSize() {
    return Dimensions.get('window').width;
  }

  override render() {
    return (
      <View style={[this.styles.container, this.props.style]} aria-hidden>
        {dayNames(ApplicationManager.getInstance().isInitialMonday() ? 1 : 0).map(name => (
          <Text key={name} style={this.styles.text}>
            {name}
          </Text>
        ))}
      </View>
    );
  }
}

export default withAppearance(WeekDaysComponent, styles);
