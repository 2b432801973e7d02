import { type StyleProp, View, type ViewStyle } from 'react-native';
import { withAppearance } from '../base/BaseComponent';
import { RowComponent } from '../lists/RowComponent';

/** Blank room that a screen may colour or inset. */
class SpaceComponent extends RowComponent<{ height: number; style?: StyleProp<ViewStyle> }> {
  getSize() {
    return this.props.height;
  }

  override render() {
    return <View style={[this.theme.stretch, { height: this.props.height }, this.props.style]} />;
  }
}

export default withAppearance(SpaceComponent);
