/*
 * Draws a round coloured mark with an icon for one allergen, at full or compact size, with its
 * name beside it on request. Caption, colour and icon come from one lookup on the allergen.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { getPrettyAllergenesAttributes } from '@/foundation/captions/catalogAttributes';
import { underWhite } from '@/foundation/format/colors';
import type { Allergen } from '@/models/catalog/Allergen';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { Icon } from '@/ui/parts/Icon';
import styles from './AllergenChipComponent.styles';

interface AllergenChipProps {
  allergen: Allergen;
  /** The small one of item cells. */
  compact?: boolean;
  /**
   * Writes the name beside the mark and hides the mark from screen readers, so that they do not
   * read the name twice.
   */
  showLabel?: boolean;
  /**
   * Goes on the outer row, not on the round mark.
   */
  style?: StyleProp<ViewStyle>;
}

/** The mark of one allergen. */
class AllergenChipComponent extends BasePureComponent<AllergenChipProps> {
  override render() {
    const { allergen, compact, showLabel, style } = this.props;
    const { text, color, icon } = getPrettyAllergenesAttributes(allergen);
    return (
      <View style={[this.styles.container, style]}>
        <View
          style={[
            this.styles.chip,
            compact && this.styles.chip_compact,
            { backgroundColor: underWhite(color, 'marks') },
          ]}
          role="img"
          aria-label={text}
          aria-hidden={showLabel}
        >
          <Icon name={icon} size={compact ? 12 : 16} color={this.colors.textOnDark} />
        </View>
        {showLabel && (
          <Text style={this.styles.label_text} numberOfLines={1}>
            {text}
          </Text>
        )}
      </View>
    );
  }
}

export default withAppearance(AllergenChipComponent, styles);
