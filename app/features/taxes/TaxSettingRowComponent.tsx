/*
 * Draws one tax or fee as a row of fixed height, with its name, its type and its charge. The props
 * decide how it reacts: a handler alone makes the whole row pressable, a handler with an icon
 * confines the press to a button at the end, and without a handler the row only displays. The
 * texts for type and charge come from describeTax, so they read the same as in the summary.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { texts } from '@/foundation/texts/Localization';
import type { TaxSetting } from '@/models/prices/TaxSetting';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { isLiteFocus, LitePalette } from '@/ui/base/LitePalette';
import IconButton from '@/ui/controls/IconButton';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';
import { describeCharge, describeType } from './describeTax';

interface TaxSettingRowProps {
  taxSetting: TaxSetting;
  /** An act of its own at the end, as taking the tax away; else a press opens the tax. */
  icon?: string;
  /**
   * Gets the tax of this row, so one handler can serve a whole list, as in the tax manager.
   */
  onPress?: (taxSetting: TaxSetting) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/**
 * Used by both the container style and getSize, so the size the row reports matches its styled
 * height. Change it here only.
 */
const HEIGHT = 72;

const styles = (colors: Palette) => ({
  container: { height: HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 24 },
  texts: { flex: 1 },
  name_text: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  type_text: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  charge_text: { fontFamily: FontFamily.bold, fontSize: 18, color: colors.primaryText },
});

/**
 * Only fonts and colors are replaced. Sizes and margins still come from the styles above, which
 * keeps the text within the fixed height.
 */
const liteStyles = {
  name_text: { fontFamily: LitePalette.fontBold, color: LitePalette.ink },
  type_text: { fontFamily: LitePalette.fontRegular, color: LitePalette.muted },
  charge_text: { fontFamily: LitePalette.fontBold, color: LitePalette.ink },
};

/** A tax or fee with what it costs. */
class TaxSettingRowComponent extends RowComponent<TaxSettingRowProps> {
  getSize() {
    return HEIGHT;
  }

  renderContent() {
    const { taxSetting } = this.props;
    // Later entries of a style array win, so the lite look lies over the usual one. Outside lite
    // focus the second entry is false, which React Native ignores. A name must exist in both style
    // objects.
    const looks = (name: keyof typeof liteStyles) => [this.styles[name], isLiteFocus() && liteStyles[name]];
    return (
      <>
        <View style={this.styles.texts}>
          <Text style={looks('name_text')} numberOfLines={1}>
            {taxSetting.name}
          </Text>
          <Text style={looks('type_text')} numberOfLines={1}>
            {describeType(taxSetting)}
          </Text>
        </View>
        <Text style={looks('charge_text')}>{describeCharge(taxSetting)}</Text>
      </>
    );
  }

  override render() {
    const { taxSetting, icon, onPress, style, testID } = this.props;
    // The style of the caller comes last and can override the container, its height included,
    // though getSize would still report 72.
    const look = [this.styles.container, style];
    const act = () => onPress?.(taxSetting);
    // Without an icon the press belongs to the whole row, and the chevron hints that it leads
    // somewhere.
    if (onPress && !icon)
      return (
        <Touchable style={look} onPress={act} testID={testID}>
          {this.renderContent()}
          <Icon name="chevron-right" color={this.colors.iconMuted} />
        </Touchable>
      );
    // Here the row itself takes no press. The button needs both handler and icon, so an icon alone
    // draws nothing. Its label includes the name of the tax, which tells the buttons of several
    // rows apart.
    return (
      <View style={look}>
        {this.renderContent()}
        {onPress && icon && (
          <IconButton icon={icon} label={`${texts.word_remove}: ${taxSetting.name}`} onPress={act} testID={testID} />
        )}
      </View>
    );
  }
}

export default withAppearance(TaxSettingRowComponent, styles);
