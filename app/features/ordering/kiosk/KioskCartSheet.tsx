/*
 * Wraps the cart in a full-height sheet and passes its own props on to it.
 */
import { kioskOrder } from '@/foundation/texts/kioskOrder';
import { textsOf } from '@/foundation/texts/Localization';
import { withAppearance } from '@/ui/base/BaseComponent';
import { SheetComponent } from '@/ui/sheets/SheetComponent';
import KioskCart, { type KioskCartProps } from './KioskCart';

const texts = textsOf(kioskOrder);

/** The cart over the menu from which it was filled. */
class KioskCartSheet extends SheetComponent<Omit<KioskCartProps, 'onClose'>> {
  protected override look() {
    return { snapPoints: ['100%' as const], label: texts.kiosk_your_cart, testID: 'kiosk-cart' };
  }

  protected override content() {
    // `onClose` is the one prop callers cannot give: closing here means dismissing the sheet. It
    // follows the spread, so it would win over a passed one.
    return <KioskCart {...this.props} onClose={this.dismiss} />;
  }
}

export default withAppearance(KioskCartSheet);
