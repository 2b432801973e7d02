import { Text, View } from 'react-native';
import { textsOf } from '@/foundation/texts/Localization';
import { liteOnboarding } from '@/foundation/texts/lites/liteOnboarding';
import { LitePalette } from '@/ui/base/LitePalette';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import { Fact, styles, Title } from './parts';
import type { StepProps } from './steps';

const texts = textsOf(liteOnboarding);

/** Nothing is sent before somebody has said so. */
export function AuthorizeStep({ said, change }: StepProps) {
  const { mode, legalName, taxId, commercialName, externalReference, accepted } = said;
  const isTandrel = mode === 'tandrel';
  const holder = isTandrel ? 'tandrel' : 'business';
  return (
    <>
      <Title
        title={isTandrel ? texts.lite_onboarding_authorize_title : texts.lite_onboarding_authorize_holder_business}
        text={texts.lite_onboarding_authorize_text}
      />
      <View style={styles.pair}>
        <Fact
          label={texts.lite_onboarding_authorize_holder}
          value={texts[`lite_onboarding_authorize_holder_${holder}`]}
          text={texts[`lite_onboarding_authorize_holder_${holder}_text`]}
        />
      </View>
      {/* With the certificate of somebody else, she would sell in that name. */}
      <View style={styles.pair}>
        <Fact label={texts.lite_onboarding_legal_name} value={legalName} />
        <Fact label={texts.lite_onboarding_tax_id} value={taxId} lines={1} />
      </View>
      <View style={styles.pair}>
        <Fact label={texts.lite_onboarding_authorize_business} value={commercialName} />
        <Fact label={texts.lite_onboarding_external_reference} value={externalReference} lines={1} />
      </View>
      <Touchable
        style={[styles.row, { minHeight: 48 }]}
        role="checkbox"
        aria-checked={accepted}
        onPress={() => change({ accepted: !accepted })}
        testID="lite-onboarding-control-8"
      >
        <Icon
          name={accepted ? 'checkbox-marked' : 'checkbox-blank-outline'}
          size={28}
          color={accepted ? LitePalette.blue : LitePalette.chevron}
        />
        <Text style={styles.line}>
          {isTandrel ? texts.lite_onboarding_authorize_tandrel : texts.lite_onboarding_authorize_business_check}
        </Text>
      </Touchable>
    </>
  );
}
