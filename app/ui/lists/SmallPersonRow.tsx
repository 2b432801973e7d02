/*
 * Draws an avatar beside a name cut to one line, for lists that place their rows by a height known
 * beforehand. Subclasses say whom to show through `person()`, which `render` asks at each drawing;
 * the name serves both as text and as the source of the initials.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { getInitialsFromName } from '@/foundation/format/names';
import type { Palette } from '@/foundation/palette';
import { registerStylesFactory } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { isLiteFocus, LitePalette } from '../base/LitePalette';
import AvatarComponent from '../parts/AvatarComponent';
import { ResourceResizeType, type ResourceSource } from '../parts/ResourceResizeType';
import { RowComponent } from './RowComponent';

export interface SmallPersonRowProps {
  /** It stands on a dark ground. */
  textOnDark?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** One line with a face and a name, where a record tells who has to do with it. */
export abstract class SmallPersonRow<P extends SmallPersonRowProps> extends RowComponent<P> {
  protected abstract person(): { name: string; picture?: ResourceSource };

  getSize() {
    // Has to agree with the container's height in the styles below, since the list makes room by
    // this number and does not measure.
    return 44;
  }

  override render() {
    const { textOnDark, style } = this.props;
    const { name, picture } = this.person();
    return (
      <View style={[this.styles.container, style]}>
        <AvatarComponent
          size={30}
          source={picture}
          initials={getInitialsFromName(name)}
          resourceSizeType={ResourceResizeType.SMALL}
        />
        <Text
          style={[this.styles.name, isLiteFocus() && this.styles.name_lite, textOnDark && this.styles.name_on_dark]}
          numberOfLines={1}
        >
          {name}
        </Text>
      </View>
    );
  }
}

// Later styles win in the name's list: on a dark ground in lite focus it keeps the lite font but
// takes `textOnDark` instead of the lite ink.
registerStylesFactory(SmallPersonRow, (colors: Palette) => ({
  container: { height: 44, flexDirection: 'row', alignItems: 'center', gap: 12 },
  name: { flex: 1, fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  name_lite: { fontFamily: LitePalette.fontRegular, color: LitePalette.ink },
  name_on_dark: { color: colors.textOnDark },
}));
