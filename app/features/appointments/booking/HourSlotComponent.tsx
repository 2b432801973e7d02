/*
 * Draws one time of the day as a pill that can be pressed, with its state taken wholly from the
 * slot descriptor. The flags are reduced to a single look, which picks both the pill's style and
 * the text's. A press hands back the slot's place, and the parent decides what is chosen and
 * passes new descriptors down.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { serviceRecords } from '@/foundation/texts/services/serviceRecords';
import type { HourDescriptor } from '@/models/schedules/bookingSlots';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import { Touchable } from '@/ui/controls/Touchable';

const texts = textsOf(serviceRecords);

interface HourSlotProps {
  slot: HourDescriptor;
  /** By the clocks that people come by. */
  time: string;
  /**
   * Index in the parent's whole list of slots, gaps included, since the parent looks the slot up
   * by it. One handler can therefore serve all slots.
   */
  place: number;
  onPress: (place: number) => void;
  testID?: string;
}

/**
 * Each look needs a pair of entries here, its name and its name with _text, because render builds
 * both keys from it.
 */
const styles = (colors: Palette) => ({
  container: {
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    marginVertical: 4,
    backgroundColor: colors.primaryContent,
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 20,
  },
  short: { backgroundColor: 'transparent', borderColor: 'transparent' },
  taken: { backgroundColor: 'transparent', borderColor: 'transparent' },
  selected: { backgroundColor: colors.primaryAccent, borderColor: colors.primaryAccent },
  own: { borderColor: colors.secondaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  short_text: { color: colors.secondaryText },
  taken_text: { color: colors.secondaryText, textDecorationLine: 'line-through' },
  selected_text: { fontFamily: FontFamily.bold, color: colors.textOnDark },
  count: {
    ...theme(colors).elevation2,
    position: 'absolute',
    top: -6,
    right: -6,
    width: 20,
    height: 20,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.secondaryContent,
    borderRadius: 10,
  },
  count_text: { fontFamily: FontFamily.bold, fontSize: 13, color: colors.primaryText },
});

/** A quarter hour in which an appointment may begin, or which is taken. */
class HourSlotComponent extends BasePureComponent<HourSlotProps> {
  override render() {
    const { slot, time, place, onPress, testID } = this.props;
    const { disabled, cannotStart, selected, selectedCount } = slot;
    // The order decides where flags overlap: a slot that is selected and cannot be a start looks
    // selected, not short. With no flag set, look is null and the basic styles stand alone.
    const look = selected ? 'selected' : disabled ? 'taken' : cannotStart ? 'short' : null;
    // The look comes after own in the style list and sets its own border colour, so the own border
    // shows only on a slot without a look. A short slot can still be pressed, which lets the
    // parent answer that the time does not fit. The count is compared with 0 because a bare 0
    // would itself be rendered, outside a Text.
    return (
      <Touchable
        style={[this.styles.container, selectedCount > 0 && this.styles.own, look && this.styles[look]]}
        disabled={disabled}
        aria-pressed={selected}
        accessibilityLabel={disabled ? `${time}, ${texts.service_slot_taken}` : time}
        onPress={() => onPress(place)}
        testID={testID && (disabled ? `${testID}-taken` : cannotStart ? `${testID}-short` : testID)}
      >
        <Text style={[this.styles.text, look && this.styles[`${look}_text`]]}>{time}</Text>
        {selectedCount > 0 && (
          <View style={this.styles.count}>
            <Text style={this.styles.count_text}>{selectedCount}</Text>
          </View>
        )}
      </Touchable>
    );
  }
}

export default withAppearance(HourSlotComponent, styles);
