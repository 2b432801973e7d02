/*
 * Shows a line of doubt when looksWrong objects to a tax number for the given country, and draws
 * nothing otherwise. It only informs: no result is handed to the form around it.
 */
import { Text } from 'react-native';
import { getBusinessTaxIdField } from '@/foundation/captions/fiscalAttributes';
import type { Palette } from '@/foundation/palette';
import { businessOpening } from '@/foundation/texts/businesses/businessOpening';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { looksWrong } from './taxNumbers';

const texts = textsOf(businessOpening);

/**
 * The negative margin draws the line up towards what stands above it.
 */
const styles = (colors: Palette) => ({
  doubt: { marginTop: -8, fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
});

/** Stands below a tax number that breaks the rules of its country. It can be saved all the same. */
class TaxNumberDoubt extends BaseComponent<{ country: string | null | undefined; taxId: string | null }> {
  override render() {
    const { country, taxId } = this.props;
    if (!looksWrong(country, taxId)) return null;
    // The label loses everything from its first " (" on: "NIF (optional)" becomes "NIF", and a
    // label without brackets stays whole.
    const name = getBusinessTaxIdField(country).label.replace(/ \(.*/, '');
    return (
      <Text style={this.styles.doubt} aria-live="polite">
        {fillText(texts.business_tax_unsure, { name })}
      </Text>
    );
  }
}

export default withAppearance(TaxNumberDoubt, styles);
