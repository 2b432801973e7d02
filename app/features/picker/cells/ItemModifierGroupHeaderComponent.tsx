/*
 * Shows the name of a modifier group next to a label that says whether a choice is required or
 * optional. The color of the label tells a second thing, namely whether enough is chosen, and is
 * worked out at each render from the quantity that the owner passes in. Nothing is counted here,
 * so the owner has to pass a new quantity after a change.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { texts } from '@/foundation/texts/Localization';
import { toAmount } from '@/models/amounts';
import type { ItemModifierGroup } from '@/models/catalog/ItemModifierGroup';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Icon } from '@/ui/parts/Icon';
import StatusComponent from '@/ui/parts/StatusComponent';

interface ItemModifierGroupHeaderProps {
  itemModifierGroup: ItemModifierGroup;
  /** How many of its modifiers are chosen. */
  quantity: number;
  style?: StyleProp<ViewStyle>;
}

/**
 * The border of the status is neutral by default. The satisfied entry replaces its color alone and
 * relies on the width set in the base entry.
 */
const styles = (colors: Palette) => ({
  container: { flexDirection: 'row', alignItems: 'center' },
  title_text: { flex: 1, marginHorizontal: 10, fontFamily: FontFamily.bold, fontSize: 20, color: colors.primaryText },
  status: { borderWidth: 1, borderColor: colors.borderPrimary },
  status_satisfied: { borderColor: colors.positive },
  status_text: { color: colors.secondaryText },
});

/** The name of a group of modifiers, and whether enough of it is chosen. */
class ItemModifierGroupHeaderComponent extends BasePureComponent<ItemModifierGroupHeaderProps> {
  override render() {
    const { itemModifierGroup: group, quantity, style } = this.props;
    // Zero makes the group optional, as the label below tests this number for truth.
    const required = toAmount(group.requiredQuantity);
    // An optional group counts as satisfied from the first modifier on, not from the start: with 0
    // required, a quantity of 0 stays neutral and 1 turns positive. With 2 required, 1 is still
    // too few.
    const isSatisfied = quantity >= Math.max(1, required);
    return (
      <View style={[this.styles.container, style]}>
        <Icon name="circle-slice-8" size={24} color={group.getColor()} />
        <Text style={this.styles.title_text} numberOfLines={1} accessibilityRole="header">
          {group.name}
        </Text>
        <StatusComponent
          status={required ? texts.word_required : texts.word_optional}
          color={isSatisfied ? this.colors.positive : this.colors.primaryContent}
          style={[this.styles.status, isSatisfied && this.styles.status_satisfied]}
          textStyle={!isSatisfied && this.styles.status_text}
        />
      </View>
    );
  }
}

export default withAppearance(ItemModifierGroupHeaderComponent, styles);
