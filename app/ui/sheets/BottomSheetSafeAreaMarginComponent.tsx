import { View } from 'react-native';
import { BasePureComponent, withAppearance } from '../BaseComponent';
import { safeArea } from './safeArea';

/** Room for the system's bar at that edge. */
class BottomSheetSafeAreaMarginComponent extends BasePureComponent<{ type: 'top' | 'bottom' }> {
  override render() {
    return <View style={{ marginTop: safeArea()[this.props.type] }} />;
  }
}

export default withAppearance(BottomSheetSafeAreaMarginComponent);
