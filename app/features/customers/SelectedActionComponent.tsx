/*
 * Draws a single chip with an icon, a title and a cross, and hands a press on it to the parent.
 * The component keeps no state of its own: what it shows and whom it calls come in as props, and
 * its styles are built from the palette by the function that `withAppearance` receives.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { texts } from '@/foundation/texts/Localization';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';

interface SelectedActionProps {
  title: string;
  icon: string;
  /**
   * Called for a press anywhere on the chip, since one Touchable wraps the cross as well. The chip
   * does not vanish by itself: the parent has to stop rendering it.
   */
  onPressDelete: () => void;
  testID: string;
}

/**
 * Both the chip and its text may shrink, so a long title is cut to one line and the cross stays
 * visible.
 */
const styles = (colors: Palette) => ({
  container: { flexDirection: 'row', paddingHorizontal: 24, paddingVertical: 8 },
  chip: {
    flexShrink: 1,
    height: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 12,
    backgroundColor: colors.optionSelectedBackground,
    borderWidth: 1,
    borderColor: colors.optionSelectedBorder,
    borderRadius: 8,
  },
  title_text: { flexShrink: 1, fontFamily: FontFamily.regular, fontSize: 15, color: colors.primaryText },
});

/** Says to whom a list is limited. A press shows everybody again. */
class SelectedActionComponent extends BasePureComponent<SelectedActionProps> {
  override render() {
    const { title, icon, onPressDelete, testID } = this.props;
    return (
      <View style={this.styles.container}>
        <Touchable
          style={this.styles.chip}
          accessibilityLabel={`${texts.word_remove}: ${title}`}
          onPress={onPressDelete}
          testID={testID}
        >
          <Icon name={icon} size={20} color={this.colors.primaryText} />
          <Text style={this.styles.title_text} numberOfLines={1}>
            {title}
          </Text>
          <Icon name="close" size={18} color={this.colors.primaryText} />
        </Touchable>
      </View>
    );
  }
}

export default withAppearance(SelectedActionComponent, styles);
