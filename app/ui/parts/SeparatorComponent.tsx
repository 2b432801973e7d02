import { View } from 'react-native';
import { withAppearance } from '../base/BaseComponent';
import { RowComponent } from '../lists/RowComponent';

/** Blank room between two rows. */
class SeparatorComponent extends RowComponent<{ height: number }> {
  getSize() {
    return this.props.height;
  }

  override render() {
    return <View style={{ height: this.props.height }} />;
  }
}

export default withAppearance(SeparatorComponent);
