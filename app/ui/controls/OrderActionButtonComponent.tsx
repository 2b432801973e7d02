import type { StyleProp, ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { LitePalette } from '../base/LitePalette';
import { theme } from '../base/theme';
import { FitText } from '../parts/FitText';
import { Icon } from '../parts/Icon';
import { Touchable } from './Touchable';

interface ActionButtonProps {
  title: string;
  icon: string;
  onPress: () => void;
  lite?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

const styles = (colors: Palette) => ({
  container: {
    ...theme(colors).elevation2,
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    alignSelf: 'flex-start',
    gap: 8,
    paddingHorizontal: 16,
    paddingVertical: 8,
    backgroundColor: colors.primaryContent,
    borderRadius: 8,
  },
  text: { flexShrink: 1, fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  container_lite: {
    backgroundColor: LitePalette.secondary,
    borderWidth: 1,
    borderColor: LitePalette.secondaryBorder,
    borderRadius: LitePalette.radiusButton,
    boxShadow: 'none',
  },
  text_lite: { fontFamily: LitePalette.fontBold, fontSize: 15, color: LitePalette.secondaryText },
});

/** A small act that belongs to one part of a page, as wide as its words. */
class OrderActionButtonComponent extends BasePureComponent<ActionButtonProps> {
  override render() {
    const { title, icon, onPress, lite, style, testID } = this.props;
    return (
      <Touchable
        style={[this.styles.container, lite && this.styles.container_lite, style]}
        activeOpacity={0.8}
        onPress={onPress}
        testID={testID}
      >
        <Icon name={icon} color={lite ? LitePalette.secondaryText : this.colors.secondaryAccent} />
        <FitText style={[this.styles.text, lite && this.styles.text_lite]}>{title}</FitText>
      </Touchable>
    );
  }
}

export default withAppearance(OrderActionButtonComponent, styles);
