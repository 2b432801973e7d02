/*
 * Shows a quantity between a button for less and one for more. The count belongs to the owner: the
 * buttons call `onRemove` and `onAdd`, and the number changes when a new `quantity` comes in.
 * There is no upper limit here.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { texts } from '@/foundation/texts/Localization';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { Icon } from '../parts/Icon';
import { Touchable } from './Touchable';

interface StepperProps {
  quantity: number;
  /** Of what, for those who do not see it. */
  name: string;
  /**
   * Gets no number, as `onRemove` does not: the owner works out the new quantity.
   */
  onAdd: () => void;
  onRemove: () => void;
  /** The last one cannot be taken away here. */
  atLeastOne?: boolean;
  testID?: string;
}

const styles = (colors: Palette) => ({
  container: {
    flexDirection: 'row',
    alignItems: 'center',
    padding: 4,
    backgroundColor: colors.secondaryContent,
    borderRadius: 28,
    boxShadow: '0 2px 8px rgba(15, 23, 42, 0.16)',
  },
  button: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center', borderRadius: 22 },
  button_add: { backgroundColor: colors.primaryAccent },
  text: { minWidth: 36, fontFamily: FontFamily.black, fontSize: 22, color: colors.primaryText, textAlign: 'center' },
});

/** How many of it, for people who stand: the last one is thrown away, not counted down. */
class Stepper extends BasePureComponent<StepperProps> {
  override render() {
    const { quantity, name, onAdd, onRemove, atLeastOne, testID } = this.props;
    // At 1 or below, the next press on the left would leave nothing, so the button changes its
    // meaning there.
    const isLast = quantity <= 1;
    // At a quantity of 1 with `atLeastOne`, the left button is a muted minus that cannot be
    // pressed. Without it, the button is a bin that can be pressed, and still calls `onRemove`, so
    // the owner must take the item away itself. At 2 it is a plain minus in both cases.
    const isFixed = isLast && !!atLeastOne;
    return (
      <View style={this.styles.container}>
        <Touchable
          style={this.styles.button}
          disabled={isFixed}
          onPress={onRemove}
          accessibilityLabel={`${texts.word_less}: ${name}`}
          testID={testID && `${testID}-less`}
        >
          <Icon
            name={isLast && !atLeastOne ? 'trash-can-outline' : 'minus'}
            color={isFixed ? this.colors.iconMuted : this.colors.primaryText}
          />
        </Touchable>
        <Text style={this.styles.text} aria-live="polite">
          {quantity}
        </Text>
        <Touchable
          style={[this.styles.button, this.styles.button_add]}
          onPress={onAdd}
          accessibilityLabel={`${texts.word_more}: ${name}`}
          testID={testID && `${testID}-more`}
        >
          <Icon name="plus" size={28} color={this.colors.textOnDark} />
        </Touchable>
      </View>
    );
  }
}

export default withAppearance(Stepper, styles);
