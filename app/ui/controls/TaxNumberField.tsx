import type { ComponentProps } from 'react';
import { Text } from 'react-native';
import { getBusinessTaxIdField } from '@/foundation/captions/fiscalAttributes';
import { looksWrong } from '@/foundation/format/taxNumbers';
import type { Palette } from '@/foundation/palette';
import { businessOpening } from '@/foundation/texts/businesses/businessOpening';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import TextInputComponent from './TextInputComponent';

const texts = textsOf(businessOpening);

const styles = (colors: Palette) => ({
  doubt: { marginTop: -8, fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
});

interface TaxNumberFieldProps {
  country: string | null | undefined;
  /** What the form calls it where it can be that of somebody in another country. */
  placeholder?: string;
  /** What ties the input to its form. */
  bound: ComponentProps<typeof TextInputComponent> & { value: string };
}

/** A tax number as its country calls it. One that breaks the rules there is doubted, and can be saved all the same. */
class TaxNumberField extends BaseComponent<TaxNumberFieldProps> {
  override render() {
    const { country, bound } = this.props;
    const { name, label, placeholder: example } = getBusinessTaxIdField(country);
    const { placeholder = bound.value ? label : `${label}: ${example}` } = this.props;
    return (
      <>
        <TextInputComponent {...bound} placeholder={placeholder} autoCapitalize="characters" autoCorrect={false} />
        {looksWrong(country, bound.value) && (
          <Text style={this.styles.doubt} aria-live="polite">
            {fillText(texts.business_tax_unsure, { name })}
          </Text>
        )}
      </>
    );
  }
}

export default withAppearance(TaxNumberField, styles);
