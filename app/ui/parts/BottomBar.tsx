import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { isLiteFocus, LitePalette } from '../base/LitePalette';
import { theme } from '../base/theme';
import BottomSheetSafeAreaMarginComponent from '../sheets/BottomSheetSafeAreaMarginComponent';

interface BottomBarProps {
  children: ReactNode;
  /** Of the column in which the controls stand. */
  style?: StyleProp<ViewStyle>;
}

const styles = (colors: Palette) => ({
  container: {
    paddingVertical: 12,
    backgroundColor: colors.secondaryContent,
    borderTopWidth: 1,
    borderTopColor: colors.borderContent,
  },
  lite: { backgroundColor: LitePalette.background, borderTopColor: LitePalette.headerLine },
  column: { ...theme(colors).tablet_center, paddingHorizontal: 24 },
});

/** The ground of what leads on, at the bottom edge of a screen: a thumb finds it blind, and no message moves it. */
class BottomBar extends BaseComponent<BottomBarProps> {
  override render() {
    const { children, style } = this.props;
    return (
      <View style={[this.styles.container, isLiteFocus() && this.styles.lite]}>
        <View style={[this.styles.column, style]}>{children}</View>
        <BottomSheetSafeAreaMarginComponent type="bottom" />
      </View>
    );
  }
}

export default withAppearance(BottomBar, styles);
