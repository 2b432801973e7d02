import { textsOf } from '@/foundation/texts/Localization';
import { phone } from '@/foundation/texts/phone';
import type { Country } from '@/models/places/Country';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { type PickerProps, PickerSheet } from '../archetypes/PickerSheet';
import CountryFlagComponent from '../lists/CountryFlagComponent';

const texts = textsOf(phone);

interface SelectorCountryProps extends PickerProps {
  /** Needs no more than its code: as soon as the list is known, its own record of that country is handed over. */
  country?: Country | null;
  onCountrySelected?: (country: Country) => void;
  testID?: string;
}

const codeOf = (country?: Country | null) => country?.isoCode2?.toLowerCase();

/** Asks for a country, found by its name, its letters or the code of its phone numbers. */
export default class SelectorCountryComponent extends PickerSheet<Country, SelectorCountryProps> {
  about() {
    return {
      name: 'SelectorCountryComponent',
      title: texts.phone_country,
      empty: texts.phone_no_countries,
      icon: 'earth',
      early: true,
      testID: this.props.testID ?? 'country',
    };
  }

  async fetch() {
    const countries = await ApplicationManager.getInstance().getCountries();
    const { country } = this.props;
    const own = country && countries.find(one => codeOf(one) === codeOf(country));
    if (own) this.props.onCountrySelected?.(own);
    return countries.sort((one, other) => one.getName().localeCompare(other.getName()));
  }

  override present() {
    const { country } = this.props;
    super.present(country ? [country] : [], ([chosen]) => this.props.onCountrySelected?.(chosen));
  }

  words(country: Country) {
    return `${country.getName()} ${country.isoCode2} +${country.phoneCode}`;
  }

  row(country: Country, { selected, onPress }: { selected: boolean; onPress: () => void }) {
    return new CountryFlagComponent({
      country,
      selected,
      onPress,
      style: { paddingHorizontal: 24 },
      testID: `${this.about().testID}-${country.isoCode2}`,
    });
  }
}
