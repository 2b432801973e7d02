import { Text, type TextProps } from 'react-native';
import { smallestScale } from './smallestScale';

/** A text that shrinks until it fits its place. */
export const FitText = ({ numberOfLines = 1, ...rest }: TextProps) => (
  <Text adjustsFontSizeToFit minimumFontScale={smallestScale(rest.children)} {...rest} numberOfLines={numberOfLines} />
);
