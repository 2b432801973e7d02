/*
 * Draws one attendance as a row of fixed height: the person if given, the hours, a badge with the
 * outcome and the time worked. The wide layout sets these side by side in cells, the other stacks
 * them. getOutcome supplies the badge's text and colour and is exported, so that the summary
 * screen words the outcome the same way. The two height constants feed both getSize and the
 * styles, which keeps the measured and the drawn row equal.
 */
import { Text, View } from 'react-native';
import { getShiftRecordAttributes, getShiftRecordStatusAttributes } from '@/foundation/captions/teamAttributes';
import { formatDateHour, getPrettyTimeSpan } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import type { User } from '@/models/accounts/User';
import type { ShiftRecord } from '@/models/team/ShiftRecord';
import { isTabletHorizontal } from '@/shell/session/screen';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import StatusBadge from '@/ui/parts/StatusBadge';

interface ShiftRecordRowProps {
  shiftRecord: ShiftRecord;
  /** Whose it is, where the list is not about her alone. */
  professional?: User | null;
  /**
   * Without it the row is drawn but disabled.
   */
  onPress?: (shiftRecord: ShiftRecord) => void;
  testID?: string;
}

/**
 * Used by getSize and by the wide style alike; a height written straight into one of them would
 * make the two disagree.
 */
const WIDE_HEIGHT = 50;
const HEIGHT = 84;

const styles = (colors: Palette) => ({
  container: { height: HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24 },
  wide: { height: WIDE_HEIGHT },
  texts: { flex: 1, gap: 4 },
  cell: { flex: 1 },
  name: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  worked: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText, textAlign: 'right' },
});

/** What became of the hours: of one who is still at work that she is. */
export const getOutcome = (record: ShiftRecord) =>
  record.isOpen() ? getShiftRecordStatusAttributes(record.status) : getShiftRecordAttributes(record);

/** When somebody came and went. */
class ShiftRecordSimpleComponent extends RowComponent<ShiftRecordRowProps> {
  getSize() {
    // Has to pick the same height as render, which goes by this.wide. A list that relies on a
    // wrong size would place the following rows too high or too low.
    return isTabletHorizontal() ? WIDE_HEIGHT : HEIGHT;
  }

  override render() {
    const { shiftRecord, professional, onPress, testID } = this.props;
    const { clockInTime, clockOutTime, scheduledStartTime, scheduledEndTime } = shiftRecord;
    // For an open record the text comes from its status alone, for a closed one from the whole
    // record.
    const { text, color } = getOutcome(shiftRecord);
    // Three cases. Came at 09:02 and left at 17:10: the span between them. Came at 09:02 and still
    // there: that hour alone. Never came: the planned span, such as 09:00 to 17:00, so the row is
    // not left without hours.
    const hours = clockInTime
      ? clockOutTime
        ? getPrettyTimeSpan(inShop(clockInTime), inShop(clockOutTime))
        : formatDateHour(inShop(clockInTime))
      : getPrettyTimeSpan(inShop(scheduledStartTime), inShop(scheduledEndTime));
    // Without a clock-in the place stays blank, so that planned hours are not taken for worked
    // ones.
    const worked = clockInTime ? shiftRecord.getPrettyWorkedTime() : '';
    // Undefined when no professional is given. The narrow layout then moves the hours up into the
    // bold line and drops the second line; the wide one drops the name's cell.
    const name = professional?.getFullName();
    return (
      <Touchable
        style={[this.styles.container, this.wide && this.styles.wide]}
        disabled={!onPress}
        onPress={() => onPress?.(shiftRecord)}
        testID={testID}
      >
        {this.wide ? (
          <>
            {!!name && <Text style={[this.styles.name, this.styles.cell]}>{name}</Text>}
            <Text style={[this.styles.text, this.styles.cell]}>{hours}</Text>
            <StatusBadge text={text} color={color} style={this.styles.cell} />
          </>
        ) : (
          <View style={this.styles.texts}>
            <Text style={this.styles.name} numberOfLines={1}>
              {name ?? hours}
            </Text>
            {!!name && <Text style={this.styles.text}>{hours}</Text>}
            <StatusBadge text={text} color={color} />
          </View>
        )}
        <Text style={this.styles.worked}>{worked}</Text>
      </Touchable>
    );
  }
}

export default withAppearance(ShiftRecordSimpleComponent, styles);
