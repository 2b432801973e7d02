/*
 * Holds the two ends of the onboarding: a welcome that lists the benefits, and a closing screen
 * that sums up what was set up. Both only display texts, built from the shared Seal and Ticks, and
 * change no answers. The closing screen reads just the mode, to pick one of its lines.
 */
import { Text, View } from 'react-native';
import { textsOf } from '@/foundation/texts/Localization';
import { liteOnboarding } from '@/foundation/texts/lites/liteOnboarding';
import { Icon } from '@/ui/parts/Icon';
import { Seal, styles, Ticks, Title } from './parts';
import type { StepProps } from './steps';

const texts = textsOf(liteOnboarding);

/** What a shop has of it. */
export const WelcomeStep = () => (
  <>
    <Seal />
    <Title title={texts.lite_onboarding_welcome} text={texts.lite_onboarding_welcome_text} />
    <Ticks
      lines={[
        texts.lite_onboarding_benefit_1,
        texts.lite_onboarding_benefit_2,
        texts.lite_onboarding_benefit_3,
        texts.lite_onboarding_benefit_4,
        texts.lite_onboarding_benefit_5,
      ]}
    />
  </>
);

/**
 * Only the certificate line depends on the answers: 'tandrel' gets its own text, and any other
 * value, null included, gets the business one. Ticks uses the texts as keys, so the three lines
 * must differ from each other.
 */
export const DoneStep = ({ said: { mode } }: StepProps) => (
  <>
    <View style={[styles.centred, { paddingTop: 24 }]}>
      <View style={styles.mark}>
        <Icon name="check-bold" size={56} color="#ffffff" />
      </View>
      <Text style={[styles.title, styles.centred_text]} accessibilityRole="header">
        {texts.lite_onboarding_done_ready}
      </Text>
      <Text style={[styles.text, styles.centred_text]}>{texts.lite_onboarding_done_text}</Text>
    </View>
    <Seal />
    <Ticks
      lines={[
        texts.lite_onboarding_done_fiscal,
        mode === 'tandrel'
          ? texts.lite_onboarding_done_certificate_tandrel
          : texts.lite_onboarding_done_certificate_business,
        texts.lite_onboarding_done_series,
      ]}
    />
  </>
);
