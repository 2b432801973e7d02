import { Text, View } from 'react-native';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { Touchable } from '../controls/Touchable';
import { FadeIn } from '../parts/FadeIn';
import { Icon } from '../parts/Icon';
import BottomSheetSafeAreaMarginComponent from '../sheets/BottomSheetSafeAreaMarginComponent';
import styles from './ToastComponent.styles';

export type ToastKind = 'positive' | 'negative' | 'normal';
const icons = { positive: 'check-circle-outline', negative: 'alert-circle-outline', normal: 'information-outline' };

interface ToastCardProps {
  text: string;
  kind: ToastKind;
  onPress: () => void;
}

/** A toast as it is seen; a press takes it away early. */
class ToastCard extends BaseComponent<ToastCardProps> {
  override render() {
    const { text, kind, onPress } = this.props;
    return (
      <View style={this.styles.container} pointerEvents="box-none">
        <FadeIn to={1} duration={150}>
          <Touchable style={[this.styles.toast, this.styles[kind]]} onPress={onPress} testID="toast">
            <Icon name={icons[kind]} color={this.colors.textOnDark} />
            <Text style={this.styles.text} role={kind === 'negative' ? 'alert' : 'status'} aria-live="polite">
              {text}
            </Text>
          </Touchable>
        </FadeIn>
        <BottomSheetSafeAreaMarginComponent type="bottom" />
      </View>
    );
  }
}

export default withAppearance(ToastCard, styles);
