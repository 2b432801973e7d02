/*
 * Draws a shade as high as the window, whose opacity follows the sheet from 0 at place -1 to 0.7
 * at place 0. It takes no touches itself.
 */
import { useContext } from 'react';
import { Dimensions, type StyleProp, type ViewStyle } from 'react-native';
import { AppearanceContext } from '../base/AppearanceContext';
import { theme } from '../base/theme';
import { Following, type SheetPlace } from './Following';

interface ShadowBackdropProps {
  animatedIndex: SheetPlace;
  style?: StyleProp<ViewStyle>;
}

/** Dims the screen as a sheet rises to its lowest snap point. */
export const ShadowBackdropComponent = ({ animatedIndex, style }: ShadowBackdropProps) => {
  const appearance = useContext(AppearanceContext);
  // The colours come from the appearance, so without one nothing is drawn.
  if (!appearance) return null;
  const { height } = Dimensions.get('window');
  return (
    <Following
      place={animatedIndex}
      at={[-1, 0]}
      opacity={[0, 0.7]}
      style={[theme(appearance.colors).shadow, { height, pointerEvents: 'none' }, style]}
    />
  );
};
