/*
 * Draws a wide button whose gradient runs from left to right, and which turns flat grey and
 * ignores presses when disabled. The look and the touch behaviour both hang on the same disabled
 * check, so they cannot drift apart.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet } from 'react-native';
import { LitePalette } from '@/ui/base/LitePalette';
import { Touchable } from '@/ui/controls/Touchable';
import { FitText } from '@/ui/parts/FitText';

const styles = StyleSheet.create({
  body: {
    height: 60,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 16,
    borderRadius: LitePalette.radiusButton,
    backgroundColor: LitePalette.disabled,
  },
  text: { fontFamily: LitePalette.fontBold, fontSize: 20, color: '#ffffff' },
});

interface LitePayButtonProps {
  title: string;
  /**
   * Compared strictly with true, so leaving it out means enabled.
   */
  disabled?: boolean;
  onPress: () => void;
  /**
   * Two buttons on one screen need their own ids, or both answer to the default.
   */
  testID?: string;
}

/** The one filled button of each step. */
export const LitePayButton = ({ title, disabled, onPress, testID = 'lite-pay-button-press' }: LitePayButtonProps) => (
  <Touchable activeOpacity={0.85} disabled={disabled === true} onPress={onPress} testID={testID}>
    <LinearGradient
      colors={disabled === true ? [LitePalette.disabled, LitePalette.disabled] : ['#006dff', '#258cff']}
      start={{ x: 0, y: 0 }}
      end={{ x: 1, y: 0 }}
      style={styles.body}
    >
      <FitText style={styles.text}>{title}</FitText>
    </LinearGradient>
  </Touchable>
);
