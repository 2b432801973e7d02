import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import type { Item } from '@/models/catalog/Item';
import type { ItemCategory } from '@/models/catalog/ItemCategory';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';

type SelectionSummary = 'none' | 'partial' | 'all';

/** How much of a category is chosen. */
export function categorySelectionSummary(
  items: readonly Item[] | null,
  isSelected: (item: Item) => boolean,
): SelectionSummary {
  const count = (items ?? []).filter(isSelected).length;
  if (!count) return 'none';
  return count === items?.length ? 'all' : 'partial';
}

interface CategoryAccordionProps {
  itemCategory: ItemCategory;
  accordionExpanded: boolean;
  selectionSummary: SelectionSummary;
  onAccordionPress: () => void;
  /** Chooses the whole category, where items are chosen. */
  onCategoryPress?: () => void;
}

const CHECKS: Record<SelectionSummary, [icon: string, checked: boolean | 'mixed']> = {
  none: ['checkbox-blank-outline', false],
  partial: ['minus-box-outline', 'mixed'],
  all: ['checkbox-marked', true],
};
const HEIGHT = 56;

const styles = (colors: Palette) => ({
  container: { flex: 1, flexDirection: 'row', alignItems: 'center', backgroundColor: colors.secondaryContent },
  check: { height: HEIGHT, paddingLeft: 24, paddingRight: 8, justifyContent: 'center' },
  expander: { flex: 1, height: HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 24 },
  beside_check: { paddingLeft: 8 },
  name: { flex: 1, fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  count: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
});

/** Stands above the items of a category, which it shows and hides. */
class CategoryAccordionComponent extends RowComponent<CategoryAccordionProps> {
  getSize() {
    return HEIGHT;
  }

  override render() {
    const { itemCategory, accordionExpanded, selectionSummary, onAccordionPress, onCategoryPress } = this.props;
    const { secondaryAccent, iconMuted } = this.colors;
    const [icon, checked] = CHECKS[selectionSummary];
    const name = itemCategory.name ?? '';
    return (
      <View style={this.styles.container}>
        {onCategoryPress && (
          <Touchable
            style={this.styles.check}
            role="checkbox"
            aria-checked={checked}
            accessibilityLabel={name}
            onPress={onCategoryPress}
            testID={`category-accordion-check-${name}`}
          >
            <Icon name={icon} color={checked ? secondaryAccent : iconMuted} />
          </Touchable>
        )}
        <Touchable
          style={[this.styles.expander, !!onCategoryPress && this.styles.beside_check]}
          aria-expanded={accordionExpanded}
          onPress={onAccordionPress}
          testID={`category-accordion-${name}`}
        >
          <Text style={this.styles.name} numberOfLines={1}>
            {name}
          </Text>
          <Text style={this.styles.count}>{itemCategory.getItemsCount()}</Text>
          <Icon name={accordionExpanded ? 'chevron-up' : 'chevron-down'} color={iconMuted} />
        </Touchable>
      </View>
    );
  }
}

export default withAppearance(CategoryAccordionComponent, styles);
