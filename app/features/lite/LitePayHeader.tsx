import { StyleSheet, Text, View } from 'react-native';
import { textsOf } from '@/foundation/texts/Localization';
import { liteTill } from '@/foundation/texts/lites/liteTill';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { LitePalette } from '@/ui/base/LitePalette';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import BottomSheetSafeAreaMarginComponent from '@/ui/sheets/BottomSheetSafeAreaMarginComponent';

const texts = textsOf(liteTill);

const styles = StyleSheet.create({
  container: { height: 52, flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 16 },
  back: { width: 44, height: 44, marginLeft: -12, marginRight: -8, alignItems: 'center', justifyContent: 'center' },
  brand: { flex: 1, fontFamily: LitePalette.fontBold, fontSize: 20, color: LitePalette.brand },
  text: { fontFamily: LitePalette.fontMedium, fontSize: 14, color: LitePalette.muted },
});

/** Whose till it is, and that the tax office knows of each sale. */
export const LitePayHeader = ({
  onPressBack,
  backTestID = 'lite-pay-back',
}: {
  onPressBack?: () => void;
  backTestID?: string;
}) => (
  <>
    <BottomSheetSafeAreaMarginComponent type="top" />
    <View style={styles.container}>
      {onPressBack && (
        <Touchable style={styles.back} onPress={onPressBack} accessibilityLabel={texts.word_back} testID={backTestID}>
          <Icon name="chevron-left" size={28} color={LitePalette.icon} />
        </Touchable>
      )}
      <Text style={styles.brand}>{texts.lite_onboarding_brand}</Text>
      {ApplicationManager.getInstance().isLiteVerifactuReady() && (
        <>
          <Icon name="shield-check" size={18} color={LitePalette.positive} />
          <Text style={styles.text}>{texts.lite_pay_verifactu}</Text>
        </>
      )}
    </View>
  </>
);
