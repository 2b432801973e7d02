import { Text, type TextProps } from 'react-native';

/** A text that shrinks until it fits its place. */
export const FitText = ({ numberOfLines = 1, ...rest }: TextProps) => (
  <Text adjustsFontSizeToFit minimumFontScale={0.7} {...rest} numberOfLines={numberOfLines} />
);
