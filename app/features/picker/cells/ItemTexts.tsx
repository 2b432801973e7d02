import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import AllergenChipComponent from '@/features/catalog/AllergenChipComponent';
import type { Item } from '@/models/catalog/Item';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import styles, { liteStyles } from './ItemProfessionalComponent.styles';

interface ItemTextsProps {
  item: Item;
  /** Where nothing else needs the second line. */
  titleLines: number;
  /** Beside a stepper the name may need two lines, or two sizes of a cake look alike: the rest makes room for it. */
  narrow?: boolean;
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

  renderAllergens() {
    const { item } = this.props;
    return (
      item.hasAllergens() && (
        <View style={this.styles.allergens}>
          {item.getAllergens().map(allergen => (
            <AllergenChipComponent key={allergen} allergen={allergen} compact />
          ))}
        </View>
      )
    );
  }

  renderPrice() {
    const { item, taxLabel, narrow, lowerStyle } = this.props;
    return (
      <View style={[this.styles.price_row, lowerStyle]}>
        <Text style={this.look('price_text')} numberOfLines={1}>
          {item.getAmount()}
        </Text>
        {narrow && <View style={this.styles.beside_price}>{this.renderAllergens()}</View>}
        {!!taxLabel && (
          <Text style={this.look('tax_text')} numberOfLines={1}>
            {taxLabel}
          </Text>
        )}
      </View>
    );
  }

  override render() {
    const { item, titleLines, narrow, hidePrice, lowerStyle } = this.props;
    const hasPrice = !hidePrice && item.price !== null;
    // The lowest cells hold two lines of a name and its price only when these are small.
    const isLow = titleLines === 1 && !item.hasDescription() && !item.hasAllergens();
    return (
      <>
        <Text
          style={[this.look('title_text'), narrow && hasPrice && isLow && this.styles.title_low_text]}
          numberOfLines={narrow ? 2 : titleLines}
        >
          {item.getName()}
        </Text>
        {item.hasDescription() && !narrow && (
          <Text style={[this.look('description_text'), lowerStyle]} numberOfLines={1}>
            {item.description}
          </Text>
        )}
        {!(narrow && hasPrice) && this.renderAllergens()}
        {hasPrice && this.renderPrice()}
      </>
    );
  }
}

export default withAppearance(ItemTexts, styles);
