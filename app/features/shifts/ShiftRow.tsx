/*
 * Draws one shift as a row of fixed height, with its name above its week on a single line.
 * describeWeek has already joined neighbouring days with equal hours, so the row only strings the
 * groups together. A press anywhere on it hands the whole shift to onPress.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { shiftPlans } from '@/foundation/texts/shiftPlans';
import type { Shift } from '@/models/team/Shift';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';
import { describeWeek } from './weekHours';

const texts = textsOf(shiftPlans);

interface ShiftRowProps {
  shift: Shift;
  onPress: (shift: Shift) => void;
  testID: string;
}

/**
 * Shared by getSize and the container style, so that the height told to the list is the height
 * drawn.
 */
const HEIGHT = 76;

const styles = (colors: Palette) => ({
  container: { height: HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24 },
  texts: { flex: 1, gap: 4 },
  name: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  hours: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
});

/** A shift in a list, with its week. */
class ShiftRow extends RowComponent<ShiftRowProps> {
  getSize() {
    return HEIGHT;
  }

  override render() {
    const { shift, onPress, testID } = this.props;
    // Equal hours from Monday to Friday and others on Saturday make two parts, joined below as
    // "Monday – Friday 09:00 – 17:00 · Saturday 10:00 – 14:00" and cut to one line. A week without
    // hours joins to an empty string, which is falsy, so shift_no_hours is shown instead.
    const week = describeWeek(shift).map(({ days, hours }) => `${days} ${hours}`);
    return (
      <Touchable style={this.styles.container} onPress={() => onPress(shift)} testID={testID}>
        <View style={this.styles.texts}>
          <Text style={this.styles.name} numberOfLines={1}>
            {shift.name}
          </Text>
          <Text style={this.styles.hours} numberOfLines={1}>
            {week.join(' · ') || texts.shift_no_hours}
          </Text>
        </View>
        <Icon name="chevron-right" color={this.colors.iconSecondary} />
      </Touchable>
    );
  }
}

export default withAppearance(ShiftRow, styles);
