/*
 * Edits the name, logo, phone number and address of somebody's own brand. The text fields are
 * bound to the draft, while a newly chosen picture waits beside it in the state until save() sends
 * both. The address is chosen on another page and comes back as an event, so this form has to stay
 * mounted meanwhile. After saving, the user is loaded again, because begin() reads the brand from
 * there.
 */
import { BusinessApi } from '@/api/business';
import { ConnectionManager } from '@/api/ConnectionManager';
import type { Upload } from '@/api/core/forms';
import { type EventAction, EventManager, EventType } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { independent } from '@/foundation/texts/independent';
import { textsOf } from '@/foundation/texts/Localization';
import { UserBrand } from '@/models/accounts/UserBrand';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import PhoneNumberComponent from '@/ui/controls/PhoneNumberComponent';
import PressField from '@/ui/controls/PressField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Section from '@/ui/parts/Section';
import PictureField from '../PictureField';

const texts = textsOf(independent);
/**
 * Asked for at each use, not once when the module is loaded.
 */
const application = () => ApplicationManager.getInstance();

/** The name under which somebody works alone. It heads her receipts. */
class BrandInformationView extends RecordForm<UserBrand, ScreenProps, { picture: Upload | null }> {
  about() {
    return { name: 'BrandInformationView', title: texts.independent_brand, testID: 'brand-information' };
  }

  /**
   * A copy, so that typing does not change the brand of the user before it is saved. Without a
   * user or a brand the form starts empty.
   */
  begin() {
    return application().getUser()?.userBrand?.copyWith() ?? new UserBrand();
  }

  /**
   * Null means that no new picture was chosen: fields() then shows the image of the draft, and
   * save() sends null in its place.
   */
  protected override extra() {
    return { picture: null };
  }

  override componentDidMount() {
    super.componentDidMount();
    // Puts the address into the draft like any other change, so it is sent only with the rest of
    // the form.
    this.listen(EventType.USER_BRAND_ADDRESS_CHANGED, ({ address }) => this.change({ address }));
  }

  /**
   * The phone has three cases. With digits it is sent. Without digits but with a number on the
   * record, the empty one is sent. Without either, null is sent.
   */
  async save(_: Owner, { name, address, customerServicePhoneNumber: phone }: UserBrand) {
    // A number that was there before is taken away by an empty one.
    const isTold = phone?.getDigits() || this.record.customerServicePhoneNumber;
    const saved = await ConnectionManager.getInstance(BusinessApi).createOrUpdateUserBrand(
      application().getUser()?.id ?? null,
      (name ?? '').trim(),
      this.state.picture,
      address,
      isTold ? phone : null,
    );
    // Awaited before returning, so that the application's user already has the new brand when the
    // save is over.
    await application().loadUser();
    return saved;
  }

  protected override announce(_: UserBrand, action: EventAction) {
    // Only the action goes out, not the brand.
    EventManager.getInstance().dispatchEvent(EventType.USER_BRAND_CHANGED, { action });
  }

  fields() {
    const { draft, picture } = this.state;
    // The phone field takes its value under the name phoneNumber, so value is renamed and the rest
    // of the binding is spread as it is.
    const { value: phoneNumber, ...phone } = this.bindValue('customerServicePhoneNumber');
    return (
      <Section fields>
        <PictureField
          title={texts.independent_logo}
          source={picture?.uri ?? draft.getImage()}
          placeholderIcon="storefront-outline"
          isLogo
          onChange={chosen => this.setState({ picture: chosen })}
          testID="brand-information-picture"
        />
        <TextInputComponent
          {...this.bind('name')}
          placeholder={texts.independent_name}
          autoCapitalize="words"
          maxLength={100}
          required
        />
        <PhoneNumberComponent {...phone} phoneNumber={phoneNumber} placeholder={texts.independent_phone} />
        <PressField
          text={draft.address?.getSanitizedText() ?? ''}
          placeholder={texts.independent_address}
          onPress={() => navigate(this.props.navigation, Screens.BRAND_ADDRESS)}
          testID="brand-information-address"
        />
      </Section>
    );
  }
}

export default withAppearance(BrandInformationView);
