/*
 * Draws one modifier group as a tab with an icon in the group's color. It holds no selection of
 * its own: a press hands the group to the owner, and the row looks selected once the owner passes
 * selected back as true.
 */
import { type StyleProp, Text, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import type { ItemModifierGroup } from '@/models/catalog/ItemModifierGroup';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';

interface ItemModifierCellProps {
  itemModifierGroup: ItemModifierGroup;
  selected: boolean;
  /**
   * Receives the whole group, so one function can serve all cells of a column.
   */
  onPress: (group: ItemModifierGroup) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/**
 * The height is a minimum, so a name on two lines or a larger font can stretch the cell. The
 * selected entries hold just what differs and therefore have to follow the base entries in a style
 * array.
 */
const styles = (colors: Palette) => ({
  container: {
    minHeight: 90,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 16,
    borderBottomWidth: 1,
    borderBottomColor: colors.borderSecondary,
  },
  container_selected: { backgroundColor: colors.optionSelectedBackground },
  title_text: { flex: 1, marginLeft: 10, fontFamily: FontFamily.medium, fontSize: 18, color: colors.secondaryText },
  title_selected_text: { color: colors.primaryText },
});

/** One group of modifiers in the column that leads to them. */
class ItemModifierCellComponent extends BasePureComponent<ItemModifierCellProps> {
  /**
   * Kept as a field so that the function stays the same between renders, and reads the props at
   * the time of the press, so it passes the current group.
   */
  handleOnPress = () => this.props.onPress(this.props.itemModifierGroup);

  override render() {
    const { itemModifierGroup: group, selected, style, testID } = this.props;
    return (
      <Touchable
        style={[this.styles.container, selected && this.styles.container_selected, style]}
        onPress={this.handleOnPress}
        role="tab"
        aria-selected={selected}
        testID={testID}
      >
        <Icon name="circle-slice-8" size={24} color={group.getColor()} />
        <Text style={[this.styles.title_text, selected && this.styles.title_selected_text]} numberOfLines={2}>
          {group.name}
        </Text>
      </Touchable>
    );
  }
}

export default withAppearance(ItemModifierCellComponent, styles);
