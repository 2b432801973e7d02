/*
 * Draws a circle around a remote picture, and hands the initials or an icon to RemoteImage as its
 * children. resourceAddress makes the picture's address from the source and the wanted size type.
 * Circle, letters and icon are all worked out from size, so they scale together.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { isLiteFocus, LitePalette } from '../base/LitePalette';
import styles from './AvatarComponent.styles';
import { Icon } from './Icon';
import { RemoteImage } from './RemoteImage';
import { type ResourceResizeType, type ResourceSource, resourceAddress } from './ResourceResizeType';

interface AvatarProps {
  /**
   * At 40 the radius is 20, the initials get a font size of 16 and the icon is 22.
   */
  size: number;
  source?: ResourceSource;
  /**
   * An empty string counts as none, so the icon is drawn.
   */
  initials?: string;
  resourceSizeType?: ResourceResizeType;
  /** Drawn when there are neither picture nor initials. */
  placeholderIcon?: string;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** The round picture of a person or business, else the initials. The name beside it is what readers say. */
class AvatarComponent extends BasePureComponent<AvatarProps> {
  override render() {
    const { size, source, initials, resourceSizeType, placeholderIcon = 'account', style, testID } = this.props;
    // Stands before style in the array, so a caller's style can still override it.
    const round = { width: size, height: size, borderRadius: size / 2 };
    return (
      <View
        style={[this.styles.container, isLiteFocus() && { backgroundColor: LitePalette.tint }, round, style]}
        aria-hidden
        testID={testID}
      >
        <RemoteImage address={resourceAddress(source, resourceSizeType)} style={this.styles.image}>
          {initials ? (
            <Text style={[this.styles.initials_text, { fontSize: Math.round(size * 0.4) }]}>{initials}</Text>
          ) : (
            <Icon name={placeholderIcon} size={Math.round(size * 0.55)} color={this.colors.iconSecondary} />
          )}
        </RemoteImage>
      </View>
    );
  }
}

export default withAppearance(AvatarComponent, styles);
