/*
 * A round-the-clock stateless icon button whose type decides both what is drawn and what a screen
 * reader says. Both come from one test, so picture and label stay in step.
 */
import type { StyleProp, ViewStyle } from 'react-native';
import { texts } from '@/foundation/texts/Localization';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { Icon } from '../parts/Icon';
import { Touchable } from './Touchable';

/** The values are the names of the icons drawn. */
export const CloseType = {
  CLOSE: 'close',
  CIRCLE_CLOSE: 'close-circle',
  CHEVRON_LEFT: 'chevron-left',
} as const;
/**
 * The union of the values above, 'close' | 'close-circle' | 'chevron-left', under the same name as
 * the object; a new entry there widens it.
 */
export type CloseType = (typeof CloseType)[keyof typeof CloseType];

interface CloseButtonProps {
  type: CloseType;
  onPress?: () => void;
  color?: string;
  size?: number;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** Closes a sheet, or leads back from a screen. */
class CloseButtonComponent extends BasePureComponent<CloseButtonProps> {
  override render() {
    const { type, onPress, color, size = 28, style, testID } = this.props;
    // Anything but the two crosses counts as going back, and gets the chevron and the word for
    // back.
    const closes = type === CloseType.CLOSE || type === CloseType.CIRCLE_CLOSE;
    return (
      <Touchable
        style={[this.theme.icon_button, { padding: 4 }, style]}
        accessibilityLabel={closes ? texts.word_close : texts.word_back}
        onPress={onPress}
        testID={testID}
      >
        <Icon name={closes ? type : CloseType.CHEVRON_LEFT} size={size} color={color ?? this.colors.primaryText} />
      </Touchable>
    );
  }
}

export default withAppearance(CloseButtonComponent);
