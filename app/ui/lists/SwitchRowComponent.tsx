/*
 * Draws a title, an optional subtitle and a control as one press target. The row keeps no state: a
 * press calls onChange with the opposite of active, and the control changes once the caller passes
 * the new value. renderControl picks what stands at the end, and render matches the role to it, so
 * a ticked row is announced as a checkbox and not as a switch.
 */
import type { ReactNode } from 'react';
import { ActivityIndicator, type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { withAppearance } from '../base/BaseComponent';
import { isLiteFocus, LitePalette } from '../base/LitePalette';
import { Toggle } from '../controls/Toggle';
import { Touchable } from '../controls/Touchable';
import ChoiceMark from '../parts/ChoiceMark';
import { RowComponent } from './RowComponent';
import styles, { getContainerHeight, liteStyles } from './SwitchRowComponent.styles';

interface SwitchRowProps {
  title: string;
  subtitle?: string;
  /** Drawn before the title, which says the same. */
  mark?: ReactNode;
  active: boolean;
  /**
   * Without it the row shows its value but is disabled.
   */
  onChange?: (active: boolean) => void;
  /** One of several to be ticked, in place of the switch. */
  useChecks?: boolean;
  /** While the new value is being saved. */
  loading?: boolean;
  /** Exactly as high as the row announces, for lists. */
  fixedHeight?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** A setting that is on or off. The whole row switches it. */
class SwitchRowComponent extends RowComponent<SwitchRowProps> {
  getSize() {
    // Without fixedHeight the text decides the drawn height, which can then differ from this.
    return getContainerHeight();
  }

  renderControl(lite: boolean) {
    const { active, useChecks, loading } = this.props;
    // Goes first, so the spinner stands in for either control. The press is disabled meanwhile, so
    // no second change can be asked for before the first is saved.
    if (loading) return <ActivityIndicator color={lite ? LitePalette.icon : this.colors.primaryAccent} />;
    if (useChecks) return <ChoiceMark chosen={active} several />;
    return <Toggle active={active} colors={this.colors} lite={lite} />;
  }

  override render() {
    const { title, subtitle, mark, active, onChange, useChecks, loading, fixedHeight, style, testID } = this.props;
    // In a panel the side padding takes the place of the lite card, while the lite text styles
    // still apply.
    const lite = isLiteFocus();
    return (
      <Touchable
        style={[
          this.styles.container,
          this.inPanel ? this.theme.ph24 : lite && liteStyles.container,
          fixedHeight && { height: getContainerHeight(), overflow: 'hidden' },
          style,
        ]}
        role={useChecks ? 'checkbox' : 'switch'}
        aria-checked={active}
        aria-busy={loading}
        accessibilityLabel={title}
        disabled={loading || !onChange}
        onPress={() => onChange?.(!active)}
        testID={testID}
      >
        {mark && <View aria-hidden>{mark}</View>}
        <View style={this.styles.text_container}>
          <Text style={[this.styles.title_text, lite && liteStyles.title_text]}>{title}</Text>
          {!!subtitle && <Text style={[this.styles.subtitle_text, lite && liteStyles.subtitle_text]}>{subtitle}</Text>}
        </View>
        <View style={this.styles.control}>{this.renderControl(lite)}</View>
      </Touchable>
    );
  }
}

export default withAppearance(SwitchRowComponent, styles);
