import { Text, View } from 'react-native';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import ButtonComponent from '../controls/ButtonComponent';
import CloseButtonComponent, { CloseType } from '../controls/CloseButtonComponent';
import { Icon } from '../parts/Icon';
import styles from './TroubleCard.styles';

interface Way {
  title: string;
  isMain?: boolean;
  isBusy?: boolean;
  onPress: () => void;
  testID: string;
}

interface TroubleCardProps {
  icon: string;
  title: string;
  text: string;
  /** What can be done about it, the likely one last. */
  ways: readonly Way[];
  /** Puts the card aside; the trouble stays. */
  onPressAside: () => void;
  testID: string;
}

/** Lies above every screen until somebody has dealt with what it tells; selling goes on below. */
class TroubleCard extends BaseComponent<TroubleCardProps> {
  override render() {
    const { icon, title, text, ways, onPressAside, testID } = this.props;
    const { button, button_surface, button_text } = this.styles;
    return (
      <View style={this.styles.card} role="alert" testID={testID}>
        <View style={this.styles.message}>
          <Icon name={icon} color={this.colors.aux07} />
          <View style={this.styles.texts}>
            <Text style={this.styles.title}>{title}</Text>
            <Text style={this.styles.text}>{text}</Text>
          </View>
          <CloseButtonComponent type={CloseType.CLOSE} size={22} onPress={onPressAside} testID={`${testID}-aside`} />
        </View>
        {ways.length > 0 && (
          <View style={this.styles.buttons}>
            {ways.map(way => (
              <ButtonComponent
                key={way.testID}
                style={button}
                buttonStyle={button_surface}
                textStyle={button_text}
                inverse={!way.isMain}
                title={way.title}
                loading={way.isBusy}
                onPress={way.onPress}
                testID={way.testID}
              />
            ))}
          </View>
        )}
      </View>
    );
  }
}

export default withAppearance(TroubleCard, styles);
