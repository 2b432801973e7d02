import { ActivityIndicator, type ImageProps, type StyleProp, View, type ViewStyle } from 'react-native';
import { texts } from '@/foundation/texts/Localization';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { Touchable } from '../controls/Touchable';
import { Icon } from './Icon';
import { RemoteImage } from './RemoteImage';
import styles from './ResourceImageComponent.styles';
import { type ResourceResizeType, type ResourceSource, resourceAddress } from './ResourceResizeType';

interface ResourceImageProps {
  source?: ResourceSource;
  placeholderIcon?: string;
  resourceSizeType?: ResourceResizeType;
  resizeMode?: ImageProps['resizeMode'];
  loading?: boolean;
  onPress?: () => void;
  /** A pencil on the corner: pressing changes the picture. */
  edit?: boolean;
  editStyle?: StyleProp<ViewStyle>;
  contentStyle?: StyleProp<ViewStyle>;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** A picture that the server keeps, with a place for the one that is missing. */
class ResourceImageComponent extends BasePureComponent<ResourceImageProps> {
  renderContent() {
    const { source, placeholderIcon = 'image-outline', resourceSizeType, resizeMode, loading, edit } = this.props;
    return (
      <>
        <View style={[this.styles.content, this.props.contentStyle]}>
          <RemoteImage address={resourceAddress(source, resourceSizeType)} resizeMode={resizeMode}>
            <Icon name={placeholderIcon} size={28} color={this.colors.iconMuted} />
          </RemoteImage>
          {loading && (
            <>
              <View style={this.styles.loading_shade} />
              <View style={this.styles.loading_container}>
                <ActivityIndicator color={this.colors.textOnDark} />
              </View>
            </>
          )}
        </View>
        {edit && (
          <View style={[this.styles.edit_container, this.props.editStyle]}>
            <Icon name="pencil" size={16} color={this.colors.textOnDark} />
          </View>
        )}
      </>
    );
  }

  override render() {
    const { onPress, loading, style, testID } = this.props;
    if (!onPress) {
      return (
        <View style={style} testID={testID}>
          {this.renderContent()}
        </View>
      );
    }
    return (
      <Touchable
        style={style}
        onPress={onPress}
        disabled={loading}
        accessibilityLabel={texts.word_edit}
        testID={testID}
      >
        {this.renderContent()}
      </Touchable>
    );
  }
}

export default withAppearance(ResourceImageComponent, styles);
