/*
 * Draws the button that shows how many units the picker holds. It counts them when it is made and
 * again whenever PickerLines reports a change, and keeps only the sum in its state. A press is
 * passed to the owner, who decides what follows.
 */
import { Text, View } from 'react-native';
import { formatNumberAbbreviate } from '@/foundation/format/money';
import { kiosk } from '@/foundation/texts/kiosk';
import { textsOf } from '@/foundation/texts/Localization';
import { sumOf } from '@/models/amounts';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import styles from './CartButton.styles';
import type { PickerLines } from './PickerLines';

const texts = textsOf(kiosk);

interface CartButtonProps {
  lines: PickerLines;
  singular?: string;
  plural?: string;
  onPress: () => void;
  testID?: string;
}

/** Says how much was chosen, and ends the choosing. */
class CartButton extends BaseComponent<CartButtonProps, { units: number }> {
  override state = { units: this.count() };
  private release?: () => void;

  override componentDidMount() {
    // The function that watch returns is kept, because unmounting must end the watching; otherwise
    // a later change would set the state of a button that is gone.
    this.release = this.props.lines.watch(() => this.setState({ units: this.count() }));
  }

  override componentWillUnmount() {
    this.release?.();
  }

  /**
   * Adds up quantities and not lines: three teas and one cake make 4.
   */
  private count() {
    return sumOf(this.props.lines.current, ({ quantity }) => quantity);
  }

  override render() {
    const { singular = texts.kiosk_item_in_cart, plural = texts.kiosk_items_in_cart, onPress, testID } = this.props;
    const { units } = this.state;
    const count = formatNumberAbbreviate(units);
    // Chosen by the number itself, not by its shortened text. Only exactly 1 takes the singular,
    // so 0 takes the plural.
    const label = units === 1 ? singular : plural;
    return (
      <Touchable
        style={this.styles.container}
        onPress={onPress}
        accessibilityLabel={`${count} ${label}`}
        testID={testID}
      >
        <View style={this.styles.count}>
          <Text style={this.styles.count_text}>{count}</Text>
        </View>
        <Text style={this.styles.label_text} numberOfLines={1}>
          {label}
        </Text>
        <Icon name="chevron-right" size={28} color={this.colors.textOnDark} />
      </Touchable>
    );
  }
}

export default withAppearance(CartButton, styles);
