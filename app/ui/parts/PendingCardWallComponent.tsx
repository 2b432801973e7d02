import { type StyleProp, View, type ViewStyle } from 'react-native';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import ShortcutCardComponent, { type Shortcut } from './ShortcutCardComponent';

interface CardWallProps {
  data: readonly Shortcut[];
  style?: StyleProp<ViewStyle>;
}

const styles = () => ({
  wall: { flexDirection: 'row', flexWrap: 'wrap', paddingHorizontal: 16, paddingVertical: 8 },
  place: { width: '50%', padding: 8 },
});

/** What can be done, as cards two in a row. */
class PendingCardWallComponent extends BaseComponent<CardWallProps> {
  override render() {
    const { data, style } = this.props;
    return (
      <View style={[this.styles.wall, style]}>
        {data.map(card => (
          <View key={card.title} style={this.styles.place}>
            <ShortcutCardComponent {...card} />
          </View>
        ))}
      </View>
    );
  }
}

export default withAppearance(PendingCardWallComponent, styles);
