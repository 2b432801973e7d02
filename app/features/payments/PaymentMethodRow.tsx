/*
 * Lays out one way to pay as a pressable row of fixed height: a small tile with a picture, a
 * title, a second line and a chevron. A subclass supplies just the content through the abstract
 * method, which render calls afresh at each draw, so props and colors read there are current. The
 * styles are registered on the abstract class itself, and the subclasses here wrap themselves
 * without styles of their own.
 */
import type { ReactNode } from 'react';
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { registerStylesFactory } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { isLiteFocus, LitePalette } from '@/ui/base/LitePalette';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';

export interface PaymentMethodRowProps {
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

interface Content {
  title: string;
  /**
   * An empty string leaves out the second line, and the title then stands alone in the middle of
   * the row.
   */
  text: string;
  /** On a tile of the size of a small card. */
  picture: ReactNode;
  tile?: StyleProp<ViewStyle>;
  onPress?: () => void;
}

/** A way to pay, with its card or sign. */
export abstract class PaymentMethodRow<P extends PaymentMethodRowProps> extends RowComponent<P> {
  protected abstract method(): Content;

  /**
   * Has to stay equal to the container height in the styles below, or the reported size and the
   * drawn one drift apart.
   */
  getSize() {
    return 60;
  }

  override render() {
    const { style, testID } = this.props;
    const { title, text, picture, tile, onPress } = this.method();
    // The lite style comes after the normal one, so it replaces font and color while the size of
    // 16 stays.
    const lite = isLiteFocus();
    return (
      <Touchable style={[this.styles.container, style]} disabled={!onPress} onPress={onPress} testID={testID}>
        <View style={[this.styles.tile, tile]}>{picture}</View>
        <View style={this.styles.texts}>
          <Text style={[this.styles.title, lite && this.styles.title_lite]} numberOfLines={1}>
            {title}
          </Text>
          {!!text && (
            <Text style={this.styles.text} numberOfLines={1}>
              {text}
            </Text>
          )}
        </View>
        {onPress && <Icon name="chevron-right" color={this.colors.iconMuted} />}
      </Touchable>
    );
  }
}

registerStylesFactory(PaymentMethodRow, (colors: Palette) => ({
  container: { height: 60, flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24 },
  tile: {
    width: 45,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryContent,
    borderRadius: 2,
    overflow: 'hidden',
  },
  texts: { flex: 1 },
  title: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  title_lite: { fontFamily: LitePalette.fontMedium, color: LitePalette.ink },
  text: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
}));
