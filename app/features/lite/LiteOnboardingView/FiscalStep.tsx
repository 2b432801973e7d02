import { Text, View } from 'react-native';
import { isSpanishNif } from '@/foundation/format/taxNumbers';
import { textsOf } from '@/foundation/texts/Localization';
import { liteOnboarding } from '@/foundation/texts/lites/liteOnboarding';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { LitePalette } from '@/ui/base/LitePalette';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import { Icon } from '@/ui/parts/Icon';
import { Choice, Fact, styles, Title } from './parts';
import { isPlaced, type StepProps, withSeller } from './steps';

const texts = textsOf(liteOnboarding);

const ownName = () => ApplicationManager.getInstance().getUser()?.getFullName() ?? '';

export type AddressTarget = 'address' | 'representativeAddress';

/** Who sells. A business that sends by itself is known by its certificate, and says only where it is. */
export function FiscalStep({
  said,
  change,
  pickAddress,
}: StepProps & { pickAddress: (target: AddressTarget) => void }) {
  const renderAddress = (target: AddressTarget, title: string) => (
    <Choice
      title={title}
      text={said[target]?.getSanitizedText() || texts.lite_onboarding_address_missing}
      problem={said[target]?.firstLine && !isPlaced(said[target]) ? texts.lite_onboarding_address_unplaced : undefined}
      sign={<Icon name="chevron-right" color={LitePalette.chevron} />}
      onPress={() => pickAddress(target)}
      testID={`lite-onboarding-${target === 'address' ? 'fiscal' : 'representative'}-address`}
    />
  );
  const renderName = (name: 'legalName' | 'representativeName', placeholder: string) => (
    <TextInputComponent
      value={said[name]}
      onChangeText={text => change({ [name]: text })}
      placeholder={placeholder}
      autoCapitalize="sentences"
      autoCorrect={false}
      maxLength={120}
      testID="lite-onboarding-input"
    />
  );
  const renderNumber = (name: 'taxId' | 'representativeTaxId') => (
    <TextInputComponent
      value={said[name]}
      onChangeText={text => change(name === 'taxId' ? withSeller(said, text, ownName()) : { [name]: text })}
      placeholder={texts.lite_onboarding_tax_id}
      autoCapitalize="characters"
      autoCorrect={false}
      maxLength={20}
      onValidate={text => ({ value: !isSpanishNif(text), text: texts.lite_onboarding_tax_id_wrong })}
      testID="lite-onboarding-input"
    />
  );

  const isOwn = said.mode === 'business';
  return (
    <>
      <Title title={texts.lite_onboarding_fiscal_title} text={texts.lite_onboarding_fiscal_text} />
      <View style={styles.pair}>
        <Fact label={texts.lite_onboarding_name} value={said.commercialName} />
        <Fact label={texts.lite_onboarding_phone} value={said.phone} />
      </View>
      {renderAddress('address', texts.lite_onboarding_address)}
      {!isOwn && (
        <>
          {renderNumber('taxId')}
          {renderName('legalName', texts.lite_onboarding_legal_name)}
          <Text style={[styles.strong, { marginTop: 8 }]} accessibilityRole="header">
            {texts.lite_onboarding_representative}
          </Text>
          {renderName('representativeName', texts.lite_onboarding_representative_name)}
          {renderNumber('representativeTaxId')}
          {renderAddress('representativeAddress', texts.lite_onboarding_representative_address)}
        </>
      )}
    </>
  );
}
