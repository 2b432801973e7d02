import { memo, useContext } from 'react';
import { View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

/** Room for the system's bar at that edge. */
const BottomSheetSafeAreaMarginComponent = ({ type }: { type: 'top' | 'bottom' }) => (
  <View style={{ marginTop: useContext(SafeAreaInsetsContext)?.[type] }} />
);

export default memo(BottomSheetSafeAreaMarginComponent);
