/*
 * Lays out a compact order line around the children it is given and adds the ways to act on it.
 * Which callbacks are passed decides what appears: edit and delete get buttons of their own, while
 * onPress makes the whole line pressable and puts a sign at its end. A canceled line cannot be
 * pressed as a whole and shows another sign.
 */
import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { texts } from '@/foundation/texts/Localization';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';

/** What a compact line of an order may be asked for. */
export interface MiniLineProps<Line> {
  onPress?: (line: Line) => void;
  onEdit?: (line: Line) => void;
  onDelete?: (line: Line) => void;
  /** No sign at the end that it can be pressed. */
  hideIcon?: boolean;
  /** The next line follows at once. */
  smallSeparator?: boolean;
  style?: StyleProp<ViewStyle>;
  testIDPrefix?: string;
}

/**
 * With void as the line type, the callbacks here are called without a line. A component that uses
 * the frame binds its own line to them first.
 */
interface FrameProps extends MiniLineProps<void> {
  minHeight: number;
  /** It stays to be seen, and nobody can change it. */
  canceled?: boolean;
  children: ReactNode;
}

const styles = (colors: Palette) => ({
  container: { flexDirection: 'row', alignItems: 'center' },
  content: { flex: 1 },
  actions: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingRight: 24 },
  button: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryAccent,
    borderRadius: 22,
  },
  delete: { backgroundColor: colors.destructive },
  sign: { width: 32, height: 26, alignItems: 'center', justifyContent: 'center' },
  space: { height: 20 },
});

/** Around a compact line: what can be done with it, by a press or by buttons of its own. */
class OrderMiniFrame extends BasePureComponent<FrameProps> {
  /**
   * The role becomes the end of the test id: the prefix "item" gives "item-edit" and
   * "item-delete". Without a prefix there is no test id.
   */
  private renderButton(icon: string, label: string, role: string, onPress: () => void, style?: object) {
    const { testIDPrefix } = this.props;
    return (
      <Touchable
        style={[this.styles.button, style]}
        onPress={onPress}
        accessibilityLabel={label}
        testID={testIDPrefix && `${testIDPrefix}-${role}`}
      >
        <Icon name={icon} size={22} color={this.colors.textOnDark} />
      </Touchable>
    );
  }

  private renderActions() {
    const { onPress, onEdit, onDelete, hideIcon, canceled } = this.props;
    // The sign stands for onPress, so it appears only when there is one and hideIcon is not set.
    // canceled changes its icon but does not remove it, and the edit and delete buttons depend on
    // their callbacks alone.
    const hasSign = onPress && !hideIcon;
    // Returns nothing rather than an empty box, whose right padding of 24 would otherwise narrow
    // the content.
    if (!onEdit && !onDelete && !hasSign) return null;
    return (
      <View style={this.styles.actions}>
        {onEdit && this.renderButton('pencil-outline', texts.word_edit, 'edit', onEdit)}
        {onDelete && this.renderButton('delete-outline', texts.word_delete, 'delete', onDelete, this.styles.delete)}
        {hasSign && (
          <View style={this.styles.sign}>
            <Icon name={canceled ? 'cancel' : 'dots-vertical'} color={this.colors.iconSecondary} />
          </View>
        )}
      </View>
    );
  }

  override render() {
    const { minHeight, canceled, onPress, smallSeparator, style, testIDPrefix, children } = this.props;
    // The given style comes after minHeight and can override it on the outside, but the inner row
    // keeps its own. A minHeight of 48 makes the whole line at least 68 high, as 20 of space
    // follow below, or 48 with smallSeparator.
    const look = [{ minHeight }, style];
    const content = (
      <>
        <View style={[this.styles.container, { minHeight }]}>
          <View style={this.styles.content}>{children}</View>
          {this.renderActions()}
        </View>
        {!smallSeparator && <View style={this.styles.space} />}
      </>
    );
    const testID = testIDPrefix && `${testIDPrefix}-line`;
    // A plain View takes no presses, so a canceled line does not react even when onPress is given.
    if (!onPress || canceled)
      return (
        <View style={look} testID={testID}>
          {content}
        </View>
      );
    // The arrow function keeps the press event from being passed on as the line. The space below
    // belongs to the touchable content, so a press there counts too.
    return (
      <Touchable style={look} activeOpacity={0.7} onPress={() => onPress()} testID={testID}>
        {content}
      </Touchable>
    );
  }
}

export default withAppearance(OrderMiniFrame, styles);
