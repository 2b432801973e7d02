/*
 * Reuses the onboarding form for the business information, filled with what the session knows, and
 * goes back with a notice once it is left. The overrides swap the starting values, the title and
 * the way out, and add one field for the customer service phone; the rest of the form is
 * inherited.
 */
import { BusinessInformation, Profile, profileOf } from '@/features/onboarding/BusinessInformationView';
import { businessProfile } from '@/foundation/texts/businesses/businessProfile';
import { textsOf } from '@/foundation/texts/Localization';
import { settings } from '@/foundation/texts/settings';
import { BusinessType } from '@/models/business/Business';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import PhoneNumberComponent from '@/ui/controls/PhoneNumberComponent';

const texts = textsOf(businessProfile, settings);
/**
 * A function, so each call reads the business as the session holds it then, not as it was when the
 * module loaded.
 */
const business = () => ApplicationManager.getInstance().getBusiness();

/** What the business has said of itself, at any time after. */
class BusinessInformationEditView extends BusinessInformation {
  /**
   * Taken from the stored type of the business.
   */
  protected override get isTeam() {
    return business()?.type === BusinessType.TEAM;
  }

  override about() {
    return { name: 'BusinessInformationEditView', title: texts.business_profile, testID: 'business-edit' };
  }

  /**
   * An empty profile stands in when the session has no business, so the form still has something
   * to bind to.
   */
  override begin() {
    const known = business();
    return known ? profileOf(known) : new Profile();
  }

  protected override leave() {
    this.toastComponent.current?.present(texts.settings_updated, 'positive');
    this.props.navigation.goBack();
  }

  protected override renderMore() {
    // The phone control takes its text as phoneNumber, not as value, so that one is renamed and
    // the rest of the binding is passed on as it is.
    const { value: phoneNumber, ...phone } = this.bindValue('customerServicePhoneNumber');
    return <PhoneNumberComponent {...phone} phoneNumber={phoneNumber} placeholder={texts.business_service_phone} />;
  }
}

export default withAppearance(BusinessInformationEditView);
