/*
 * Stacks a name over a quieter text, with room for optional children below. The children are drawn
 * as they are given, so any limit on their length is up to the caller.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { FitText } from '@/ui/parts/FitText';

interface TwoLinesProps {
  name: string;
  text: string;
  children?: ReactNode;
}

/**
 * The container takes the space its parent has left, so the parent's size decides how much room
 * the texts get.
 */
const styles = (colors: Palette) => ({
  container: { flex: 1 },
  name: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  text: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
});

/** What a row or card is about, and what else one should know. Both shrink before they are cut. */
class TwoLines extends BasePureComponent<TwoLinesProps> {
  /**
   * Both lines are drawn even when their string is empty; nothing is left out here.
   */
  override render() {
    const { name, text, children } = this.props;
    return (
      <View style={this.styles.container}>
        <FitText style={this.styles.name}>{name}</FitText>
        <FitText style={this.styles.text}>{text}</FitText>
        {children}
      </View>
    );
  }
}

export default withAppearance(TwoLines, styles);
