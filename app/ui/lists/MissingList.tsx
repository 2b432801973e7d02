/*
 * Fills the place of a list with either an error card whose button calls onRetry, or a centred
 * spinner.
 */
import { useContext } from 'react';
import { ActivityIndicator, View } from 'react-native';
import { texts } from '@/foundation/texts/Localization';
import { AppearanceContext } from '../base/AppearanceContext';
import InfoCardComponent from '../parts/InfoCardComponent';

interface MissingListProps {
  failed: boolean;
  lite?: boolean;
  onRetry(): void;
}

/** Stands where a list will be, while it is fetched or after that has failed. */
export const MissingList = ({ failed, lite, onRetry }: MissingListProps) => {
  // Read before the branch, because hooks must run in the same order on each render.
  const appearance = useContext(AppearanceContext);
  if (failed)
    return (
      <InfoCardComponent
        icon="cloud-off-outline"
        title={texts.connection_error_title}
        subtitle={texts.connection_error_subtitle}
        buttonTitle={texts.word_retry}
        onPress={onRetry}
        lite={lite}
      />
    );
  // Reached only while nothing has failed. Without an appearance the colour is undefined and the
  // spinner takes its default.
  return (
    <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center' }}>
      <ActivityIndicator size="large" color={appearance?.colors.primaryAccent} />
    </View>
  );
};
