import { Image, type ImageSourcePropType, type StyleProp, Text, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import type { Country } from '@/models/places/Country';
import { withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { Touchable } from '../controls/Touchable';
import { FitText } from '../parts/FitText';
import '../parts/flags';
import { RowComponent } from './RowComponent';

interface CountryFlagProps {
  country: Country;
  selected?: boolean;
  onPress?: (country: Country) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

export const getContainerHeight = () => 50;

const styles = (colors: Palette) => ({
  container: { height: getContainerHeight(), flexDirection: 'row', alignItems: 'center', gap: 8 },
  flag: { width: 24, height: 24 },
  name: { flex: 1 },
  name_text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.secondaryText },
  name_selected_text: { fontSize: 17, color: colors.primaryText },
  code_text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
});

/** A country by its flag and name, with the code that its phone numbers begin with. */
class CountryFlagComponent extends RowComponent<CountryFlagProps> {
  getSize() {
    return getContainerHeight();
  }

  getCountry() {
    return this.props.country;
  }

  override render() {
    const { country, selected, onPress, style, testID } = this.props;
    return (
      <Touchable
        style={[this.styles.container, style]}
        role="option"
        aria-selected={!!selected}
        onPress={() => onPress?.(country)}
        testID={testID}
      >
        <Image source={country.getFlag() as ImageSourcePropType} style={this.styles.flag} resizeMode="contain" />
        <View style={this.styles.name}>
          <FitText style={[this.styles.name_text, selected && this.styles.name_selected_text]}>
            {country.getName()}
          </FitText>
        </View>
        {!!country.phoneCode && <Text style={this.styles.code_text}>+{country.phoneCode}</Text>}
      </Touchable>
    );
  }
}

export default withAppearance(CountryFlagComponent, styles);
