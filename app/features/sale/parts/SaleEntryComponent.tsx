/*
 * Draws one row of the cart: an icon with a title and perhaps a second text, then extra controls,
 * then a way to remove it. Which callbacks are given decides how the row behaves, and it keeps no
 * state itself.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import styles from './SaleEntryComponent.styles';

interface SaleEntryProps {
  /** Stands at the end, for another control. */
  children?: ReactNode;
  icon: string;
  title: string;
  /**
   * An empty text counts as none.
   */
  text?: string;
  /**
   * Left out, the row cannot be pressed and has no chevron.
   */
  onPress?: () => void;
  /**
   * Given, a close control stands at the end and the chevron goes.
   */
  onRemove?: () => void;
  /** What readers say of the remove control. */
  removeLabel?: string;
  /**
   * The remove control adds a suffix: `order-sale-customer` gives `order-sale-customer-remove`.
   */
  testID: string;
}

/** What goes with a sale besides its lines: the customer, a discount, a note. */
class SaleEntryComponent extends BasePureComponent<SaleEntryProps> {
  override render() {
    const { icon, title, text, onPress, onRemove, removeLabel, children, testID } = this.props;
    // Children and the remove control are siblings of the pressable area, so pressing them does
    // not also press the row.
    return (
      <View style={this.styles.container}>
        <Touchable style={this.styles.content} disabled={!onPress} onPress={onPress} testID={testID}>
          <Icon name={icon} size={20} color={this.colors.secondaryAccent} />
          <View style={this.styles.texts}>
            <Text style={this.styles.title_text} numberOfLines={text ? 1 : 3}>
              {title}
            </Text>
            {!!text && (
              <Text style={this.styles.text} numberOfLines={3}>
                {text}
              </Text>
            )}
          </View>
          {onPress && !onRemove && <Icon name="chevron-right" size={20} color={this.colors.iconMuted} />}
        </Touchable>
        {children}
        {onRemove && (
          <Touchable
            style={this.styles.remove}
            onPress={onRemove}
            accessibilityLabel={removeLabel}
            testID={`${testID}-remove`}
          >
            <Icon name="close" size={20} color={this.colors.iconMuted} />
          </Touchable>
        )}
      </View>
    );
  }
}

export default withAppearance(SaleEntryComponent, styles);
