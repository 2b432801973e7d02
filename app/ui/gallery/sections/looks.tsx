/*
 * Draws the gallery's specimens of colours, fonts and logos. The swatches follow a fixed list of
 * palette keys, the font samples follow whatever FontFamily holds, and each logo variant is drawn
 * on two palettes. No state is kept; a call of looks builds its elements anew.
 */
import { Text, View } from 'react-native';
import { darkColors, type Palette, themeColors } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';
import { getLogo } from '@/ui/parts/logos/getLogo';
import Specimen from '../Specimen';

/**
 * Typed as keys of Palette, so a colour renamed there no longer compiles here. A colour added to
 * the palette appears only once it is listed. The key serves as caption and as React key too, so
 * it may occur only once.
 */
const surfaces: (keyof Palette)[] = [
  'primaryBackground',
  'primaryContent',
  'secondaryContent',
  'primaryAccent',
  'secondaryAccent',
  'positive',
  'destructive',
  'primaryText',
  'secondaryText',
  'borderPrimary',
];

const swatch = { width: 104, height: 64, borderRadius: 8, borderWidth: 1 };
const wrap = { flexDirection: 'row', flexWrap: 'wrap', gap: 12, alignItems: 'center' } as const;

const Logos = ({ colors, variant }: { colors: Palette; variant: string }) => {
  const Logo = getLogo(colors, variant);
  // A variant without a logo leaves out its whole surface, not just the picture, so no empty box
  // remains.
  if (!Logo) return null;
  // The background comes from the same palette that chose the logo, so the dark sample stands on
  // dark even while a light theme is in force.
  const surface = { padding: 16, borderRadius: 8, backgroundColor: colors.primaryBackground };
  return (
    <View style={[wrap, surface]}>
      <Logo width={100} height={40} />
      <Logo width={56} height={56} />
    </View>
  );
};

export const looks = () => (
  <>
    <Specimen name="Palette: the colours used most">
      <View style={wrap}>
        {surfaces.map(key => (
          <View key={key}>
            <View style={[swatch, { backgroundColor: themeColors[key], borderColor: themeColors.borderPrimary }]} />
            <Text
              style={{ marginTop: 4, fontFamily: FontFamily.regular, fontSize: 11, color: themeColors.secondaryText }}
            >
              {key}
            </Text>
          </View>
        ))}
      </View>
    </Specimen>
    <Specimen name="FontFamily">
      {Object.entries(FontFamily).map(([key, fontFamily]) => (
        <Text key={key} style={{ fontFamily, fontSize: 20, lineHeight: 32, color: themeColors.primaryText }}>
          {`${key}  ·  Café 12,50 €`}
        </Text>
      ))}
    </Specimen>
    <Specimen name="getLogo: the surface in force, and one that is always dark">
      <View style={wrap}>
        {['tandrel', 'pemberlo'].map(variant => (
          <View key={variant} style={{ gap: 12 }}>
            <Logos colors={themeColors} variant={variant} />
            <Logos colors={darkColors} variant={variant} />
          </View>
        ))}
      </View>
    </Specimen>
  </>
);
