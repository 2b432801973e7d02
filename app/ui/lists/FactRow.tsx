import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { isLiteFocus, LitePalette } from '../base/LitePalette';
import { Icon } from '../parts/Icon';
import { RowComponent } from './RowComponent';

export interface FactRowProps {
  label: string;
  value: string;
  /** The figure that the section is about. */
  strong?: boolean;
  /** Sums up the rows below it. */
  lead?: boolean;
  icon?: string;
  /** Drawn before the label, which says the same. */
  mark?: ReactNode;
  testID?: string;
}

const HEIGHT = 48;

const styles = (colors: Palette) => ({
  container: {
    minHeight: HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    paddingHorizontal: 24,
    paddingVertical: 8,
  },
  label: { flex: 1, fontFamily: FontFamily.regular, fontSize: 16, color: colors.secondaryText },
  // A long address, or an e-mail in one long word, leaves room for its label.
  value: {
    flexShrink: 1,
    maxWidth: '70%',
    fontFamily: FontFamily.medium,
    fontSize: 16,
    color: colors.primaryText,
    textAlign: 'right',
  },
  strong: { fontFamily: FontFamily.bold, fontSize: 20 },
  lead: { fontFamily: FontFamily.bold, color: colors.primaryText },
  label_lite: { fontFamily: LitePalette.fontRegular, color: LitePalette.muted },
  value_lite: { fontFamily: LitePalette.fontMedium, color: LitePalette.ink },
});

/** A label and its value. Values stand in one line at the right edge, so that amounts can be compared. */
class FactRow extends RowComponent<FactRowProps> {
  getSize() {
    return HEIGHT;
  }

  override getKey() {
    return this.props.label;
  }

  override render() {
    const { label, value, strong, lead, icon, mark, testID } = this.props;
    const lite = isLiteFocus();
    return (
      <View style={this.styles.container}>
        {icon && <Icon name={icon} color={lite ? LitePalette.icon : this.colors.iconSecondary} />}
        {mark && <View aria-hidden>{mark}</View>}
        <Text style={[this.styles.label, lite && this.styles.label_lite, lead && this.styles.lead]}>{label}</Text>
        <Text
          style={[
            this.styles.value,
            lite && this.styles.value_lite,
            strong && this.styles.strong,
            lead && this.styles.lead,
          ]}
          selectable
          testID={testID}
        >
          {value}
        </Text>
      </View>
    );
  }
}

export default withAppearance(FactRow, styles);
