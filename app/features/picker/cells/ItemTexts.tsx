import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import AllergenChipComponent from '@/features/catalog/AllergenChipComponent';
import type { Item } from '@/models/catalog/Item';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import styles, { liteStyles } from './ItemProfessionalComponent.styles';

interface ItemTextsProps {
  item: Item;
  /** Where nothing else needs the second line. */
  titleLines: number;
  hidePrice?: boolean;
  taxLabel?: string | null;
  lite?: boolean;
  /** Leaves room beside the lower lines. */
  lowerStyle?: StyleProp<ViewStyle>;
}

/** What the cell of an item says of it. A tap changes the count beside it, and not this. */
class ItemTexts extends BasePureComponent<ItemTextsProps> {
  private look(entry: string) {
    return this.props.lite ? [this.styles[entry], liteStyles[entry]] : this.styles[entry];
  }

  renderPrice() {
    const { item, taxLabel, lowerStyle } = this.props;
    return (
      <View style={[this.styles.price_row, lowerStyle]}>
        <Text style={this.look('price_text')} numberOfLines={1}>
          {item.getAmount()}
        </Text>
        {!!taxLabel && (
          <Text style={this.look('tax_text')} numberOfLines={1}>
            {taxLabel}
          </Text>
        )}
      </View>
    );
  }

  override render() {
    const { item, titleLines, hidePrice, lowerStyle } = this.props;
    return (
      <>
        <Text style={this.look('title_text')} numberOfLines={titleLines}>
          {item.getName()}
        </Text>
        {item.hasDescription() && (
          <Text style={[this.look('description_text'), lowerStyle]} numberOfLines={1}>
            {item.description}
          </Text>
        )}
        {item.hasAllergens() && (
          <View style={this.styles.allergens}>
            {item.getAllergens().map(allergen => (
              <AllergenChipComponent key={allergen} allergen={allergen} compact />
            ))}
          </View>
        )}
        {!hidePrice && item.price !== null && this.renderPrice()}
      </>
    );
  }
}

export default withAppearance(ItemTexts, styles);
