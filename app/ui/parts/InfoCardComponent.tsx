import { RefreshControl, ScrollView, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { LitePalette } from '../base/LitePalette';
import ButtonComponent from '../controls/ButtonComponent';
import LinkButtonComponent from '../controls/LinkButtonComponent';
import { Icon } from './Icon';
import styles, { liteStyles } from './InfoCardComponent.styles';

interface InfoCardProps {
  icon: string;
  title: string;
  subtitle?: string;
  buttonTitle?: string;
  onPress?: () => void;
  secondaryButtonTitle?: string;
  onSecondaryPress?: () => void;
  onRefresh?: () => void;
  refreshing?: boolean;
  lite?: boolean;
  /** The round area that holds the icon; the icon follows its size. */
  resourceStyle?: StyleProp<ViewStyle>;
  contentStyle?: StyleProp<ViewStyle>;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  buttonTestID?: string;
}

/** Fills an empty screen: what would be here, and what to do next. */
class InfoCardComponent extends BasePureComponent<InfoCardProps> {
  renderCard() {
    const { icon, title, subtitle, buttonTitle, onPress, secondaryButtonTitle, onSecondaryPress, lite } = this.props;
    const { resourceStyle, contentStyle, style, testID, buttonTestID } = this.props;
    const area = StyleSheet.flatten([this.styles.resource, resourceStyle]);
    const size = typeof area.height === 'number' ? area.height : 120;
    return (
      <View style={[this.styles.container, style]} testID={testID}>
        <View style={[this.styles.resource, lite && liteStyles.resource, resourceStyle, { borderRadius: size / 2 }]}>
          <Icon name={icon} size={size * 0.45} color={lite ? LitePalette.icon : this.colors.secondaryAccent} />
        </View>
        <View style={[this.styles.content, contentStyle]}>
          <Text style={[this.styles.title_text, lite && liteStyles.title_text]} accessibilityRole="header">
            {title}
          </Text>
          {!!subtitle && <Text style={[this.styles.subtitle_text, lite && liteStyles.subtitle_text]}>{subtitle}</Text>}
          {!!buttonTitle && (
            <ButtonComponent title={buttonTitle} onPress={onPress} style={this.styles.button} testID={buttonTestID} />
          )}
          {!!secondaryButtonTitle && (
            <LinkButtonComponent
              title={secondaryButtonTitle}
              onPress={onSecondaryPress}
              lite={lite}
              style={this.styles.link}
            />
          )}
        </View>
      </View>
    );
  }

  override render() {
    const { onRefresh, refreshing = false } = this.props;
    if (!onRefresh) return this.renderCard();
    return (
      <ScrollView
        style={this.styles.scroll}
        contentContainerStyle={this.styles.scroll_content}
        refreshControl={<RefreshControl refreshing={refreshing} onRefresh={onRefresh} />}
      >
        {this.renderCard()}
      </ScrollView>
    );
  }
}

export default withAppearance(InfoCardComponent, styles);
