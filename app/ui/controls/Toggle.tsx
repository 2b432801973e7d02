import { View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { LitePalette } from '../base/LitePalette';

const track: ViewStyle = { width: 46, height: 26, borderRadius: 13, padding: 3 };
const thumb: ViewStyle = { width: 20, height: 20, borderRadius: 10, boxShadow: '0 1px 2px rgba(0, 0, 0, 0.25)' };
// The browser slides the thumb; devices know no transitions and show the new place at once.
const slide = { transitionProperty: 'transform, background-color', transitionDuration: '120ms' } as ViewStyle;

/** The drawing of a switch; the row around it is what can be pressed. */
export const Toggle = ({ active, colors, lite }: { active: boolean; colors: Palette; lite?: boolean }) => {
  const on = lite ? LitePalette.switchTrackOn : colors.primaryAccent;
  const off = lite ? LitePalette.switchTrackOff : colors.iconMuted;
  const knob = lite && active ? LitePalette.blue : colors.backgroundLight;
  return (
    <View style={[track, slide, { backgroundColor: active ? on : off }]}>
      <View style={[thumb, slide, { backgroundColor: knob, transform: [{ translateX: active ? 20 : 0 }] }]} />
    </View>
  );
};
