import { View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { isLiteFocus, LitePalette } from '../base/LitePalette';
import { theme } from '../base/theme';
import BottomSheetSafeAreaMarginComponent from '../sheets/BottomSheetSafeAreaMarginComponent';
import ButtonComponent, { type ButtonProps } from './ButtonComponent';

export type Act = Pick<ButtonProps, 'title' | 'onPress' | 'disabled' | 'loading' | 'buttonStyle' | 'testID'>;

interface ActionBarProps {
  /** Names the next step. */
  main: Act;
  /** The one other way on. */
  other?: Act;
}

const styles = (colors: Palette) => ({
  container: {
    paddingVertical: 12,
    backgroundColor: colors.secondaryContent,
    borderTopWidth: 1,
    borderTopColor: colors.borderContent,
  },
  lite: { backgroundColor: LitePalette.background, borderTopColor: LitePalette.headerLine },
  column: { ...theme(colors).tablet_center, flexDirection: 'row', gap: 12, paddingHorizontal: 24 },
  main: { flex: 2 },
  other: { flex: 1 },
});

/** At the bottom edge of forms and steps, where a thumb finds it blind and no message moves it. */
class ActionBar extends BasePureComponent<ActionBarProps> {
  override render() {
    const { main, other } = this.props;
    const lite = isLiteFocus();
    return (
      <View style={[this.styles.container, lite && this.styles.lite]}>
        <View style={this.styles.column}>
          {other && <ButtonComponent {...other} inverse lite={lite} style={this.styles.other} />}
          <ButtonComponent {...main} lite={lite} style={this.styles.main} />
        </View>
        <BottomSheetSafeAreaMarginComponent type="bottom" />
      </View>
    );
  }
}

export default withAppearance(ActionBar, styles);
