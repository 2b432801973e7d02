import { ActivityIndicator, Dimensions, Linking, Text, View } from 'react-native';
import QRCode from 'react-native-qrcode-svg';
import { textsOf } from '@/foundation/texts/Localization';
import { liteOnboarding } from '@/foundation/texts/lites/liteOnboarding';
import { LitePalette } from '@/ui/base/LitePalette';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import { styles, Title } from './parts';

const texts = textsOf(liteOnboarding);

/** What stands above and below the code. */
const AROUND = 380;

/** Leads to the page that takes the certificate: the file lies on a computer, or on this very device. */
export function CodeStep({ link, isOwn }: { link: string | null; isOwn: boolean }) {
  const { width, height } = Dimensions.get('window');
  const size = Math.min(width - 96, height - AROUND, 320);
  return (
    <>
      <Title title={texts.lite_onboarding_qr_title} text={texts.verifactu_onboarding_qr_text} />
      {isOwn && <Text style={styles.small}>{texts.lite_onboarding_cert_identity_note}</Text>}
      <View style={[styles.centred, { minHeight: size + 56 }]}>
        {link ? (
          <>
            <QRCode value={link} size={size} ecl="M" color={LitePalette.ink} />
            <Touchable
              style={styles.link}
              role="link"
              onPress={() => Linking.openURL(link)}
              testID="lite-onboarding-open"
            >
              <Icon name="open-in-new" size={20} color={LitePalette.secondaryText} />
              <Text style={styles.link_text}>{texts.lite_onboarding_qr_open}</Text>
            </Touchable>
          </>
        ) : (
          <ActivityIndicator size="large" color={LitePalette.blue} />
        )}
      </View>
    </>
  );
}
