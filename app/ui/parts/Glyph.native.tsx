import MaterialCommunityIcons from '@expo/vector-icons/MaterialCommunityIcons';
import type { IconProps } from './Icon';

const families = { community: MaterialCommunityIcons };

export const Glyph = ({ name, type, ...rest }: IconProps & Required<Pick<IconProps, 'type'>>) => {
  const Family = families[type];
  return <Family name={name as keyof typeof Family.glyphMap} {...rest} aria-hidden accessible={false} />;
};
