/*
 * Draws a card for each kind of document, with one field for the series code and one for the next
 * number. The entries live in the parent's answers: each keystroke builds a new array and hands it
 * to change, and the fields show what comes back. Both values stay strings while they are typed,
 * and isSeriesFree compares a code with those of the other kinds.
 */
import { Text, View } from 'react-native';
import { textsOf } from '@/foundation/texts/Localization';
import { liteOnboarding } from '@/foundation/texts/lites/liteOnboarding';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import { styles, Title } from './parts';
import { isSeriesFree, type SeriesEntry, type StepProps } from './steps';

const texts = textsOf(liteOnboarding);

/** How its documents are numbered. A shop that has sold before goes on from there. */
export function SeriesStep({ said: { series }, change }: StepProps) {
  // Finds the entry by reference, so it has to be the very object from the current series; a copy
  // would match nothing and the edit would be lost. The array and the edited entry are new
  // objects, the other entries are passed on as they are.
  const edit = (entry: SeriesEntry, changes: Partial<SeriesEntry>) =>
    change({ series: series.map(one => (one === entry ? { ...one, ...changes } : one)) });
  // Non-digits are dropped from the number as it is typed, so "12a" is stored as "12". A cleared
  // field is stored as an empty string, which areSeriesValid rejects because Number('') is 0.
  return (
    <>
      <Title title={texts.lite_onboarding_series_title} text={texts.lite_onboarding_series_text} />
      {series.map(entry => (
        <View key={entry.kind} style={styles.card}>
          <View>
            <Text style={styles.strong}>{texts[`lite_onboarding_series_${entry.kind}`]}</Text>
            <Text style={styles.small}>{texts[`lite_onboarding_series_${entry.kind}_kind`]}</Text>
          </View>
          <View style={styles.pair}>
            <View style={{ flex: 1 }}>
              <TextInputComponent
                value={entry.series}
                onChangeText={text => edit(entry, { series: text })}
                placeholder={texts.lite_onboarding_series_code}
                autoCapitalize="characters"
                autoCorrect={false}
                maxLength={20}
                required
                onValidate={text => ({
                  value: !isSeriesFree(series, entry, text),
                  text: texts.lite_onboarding_series_taken,
                })}
                testID="lite-onboarding-input-9"
              />
            </View>
            <View style={{ flex: 1 }}>
              <TextInputComponent
                value={entry.nextNumber}
                onChangeText={text => edit(entry, { nextNumber: text.replace(/\D/g, '') })}
                placeholder={texts.lite_onboarding_series_next}
                keyboardType="number-pad"
                maxLength={9}
                required
                testID="lite-onboarding-input-10"
              />
            </View>
          </View>
        </View>
      ))}
    </>
  );
}
