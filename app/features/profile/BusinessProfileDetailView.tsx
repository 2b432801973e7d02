/*
 * Shows the profile of the current business and leads to the screens where its parts are changed.
 * The session's copy is the shared state: begin shows it at once, fetch replaces it with the
 * server's answer, and changed reads it again after a BUSINESS_CHANGED event. Permission decides
 * twice, over which request is made and over what may be edited. ProfilePage draws the sections
 * and the picture and runs the upload, calling upload and then keepPicture here.
 */
import { AccountsApi } from '@/api/accounts';
import { BusinessApi } from '@/api/business';
import { ConnectionManager } from '@/api/ConnectionManager';
import type { Upload } from '@/api/core/forms';
import { getBusinessTaxIdField } from '@/foundation/captions/fiscalAttributes';
import { EventManager, EventType } from '@/foundation/EventManager';
import { writePhone } from '@/foundation/format/phones';
import { businessOpening } from '@/foundation/texts/businesses/businessOpening';
import { businessProfile } from '@/foundation/texts/businesses/businessProfile';
import { textsOf } from '@/foundation/texts/Localization';
import type { Business } from '@/models/business/Business';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { EntityType } from '@/shell/session/entity';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ProfilePage, type ProfileSection } from './ProfilePage';

const texts = textsOf(businessOpening, businessProfile);
const application = () => ApplicationManager.getInstance();

/** What the business says of itself. Members read it, managers change it. */
class BusinessProfileDetailView extends ProfilePage<Business> {
  about() {
    return {
      name: 'BusinessProfileDetailView',
      title: texts.business_profile,
      testID: 'business-profile-detail',
      event: EventType.BUSINESS_CHANGED,
    };
  }

  /**
   * What the session already holds, so that there is something to show before fetch has answered.
   */
  protected override begin() {
    return application().getBusiness();
  }

  private get hasAdminPermission() {
    return application().hasProfessionalPermission();
  }

  async fetch() {
    const id = application().getBusiness()?.id ?? null;
    const api = ConnectionManager.getInstance(BusinessApi);
    // Only those with the permission ask for the extended business; the others get the summary,
    // which may lack some of the facts below.
    const business = await (this.hasAdminPermission
      ? api.retrieveBusinessExtended(id)
      : api.retrieveBusinessSummary(id));
    // Stored in the session too, because changed and the edit screens read the business from
    // there.
    application().setBusiness(business);
    return business;
  }

  /**
   * Takes the business from the session without asking the server again, so whoever sends the
   * event has to update the session first.
   */
  protected override changed() {
    this.keep({ data: application().getBusiness() });
  }

  /**
   * Null takes the edit link away from a section. That happens without the permission, and also
   * for a business managed by a partner, whoever is looking. Otherwise the result is a handler
   * that navigates when pressed, not at once.
   */
  private open = (screen: Screens, params: object = {}) =>
    this.hasAdminPermission && !application().isEntityPartnerManaged()
      ? () => navigate(this.props.navigation, screen, params)
      : null;

  protected parts({ name, businessDetail, businessCategory }: Business): ProfileSection[] {
    // A business without details gives undefined for each of these, and ProfilePage then shows its
    // text for a missing value.
    const { taxId, url, phoneNumber, customerServicePhoneNumber, address } = businessDetail ?? {};
    // The sections appear in this order. Each one has its own edit screen, so a fact belongs in
    // the section whose screen can change it.
    return [
      {
        title: texts.business_header_basic,
        edit: this.open(Screens.BUSINESS_PROFILE_EDIT),
        testID: 'business-profile-detail-control-1',
        fields: [
          { label: texts.business_name, value: name },
          { label: getBusinessTaxIdField(address?.country?.isoCode2).name, value: taxId },
          { label: texts.business_phone_number, value: writePhone(phoneNumber) },
          { label: texts.business_service_phone, value: writePhone(customerServicePhoneNumber) },
          { label: texts.business_website, value: url },
        ],
      },
      {
        title: texts.business_header_category,
        edit: this.open(Screens.BUSINESS_CATEGORY_EDIT, {
          entityType: EntityType.BUSINESS,
          businessCategoryId: businessCategory?.id,
        }),
        testID: 'business-profile-detail-control-2',
        fields: [{ label: texts.business_header_category, value: businessCategory?.getName() }],
      },
      {
        title: texts.business_header_address,
        edit: this.open(Screens.BUSINESS_ADDRESS_EDIT),
        testID: 'business-profile-detail-control-3',
        fields: [{ label: texts.business_header_address, value: address?.getSanitizedText() }],
      },
    ];
  }

  /** It fills the head of the public page, too. */
  protected picture(business: Business) {
    const look = { source: business.getImage(), initials: business.getInitials(), isLogo: true, pixels: 1200 };
    // The picture depends on the permission alone; management by a partner, which closes the
    // sections in open, is not asked about here.
    return { ...look, title: texts.business_picture, canChange: this.hasAdminPermission };
  }

  protected upload(picture: Upload) {
    const id = application().getBusiness()?.id ?? null;
    return ConnectionManager.getInstance(AccountsApi).updateBusinessProfileImage(id, picture);
  }

  /**
   * The address is the uri of the picture as it was picked, handed over by ProfilePage after the
   * upload. It goes into the session before the event, so that listeners who read it there get the
   * new picture.
   */
  protected keepPicture(address: string) {
    application().setBusinessImage(address);
    EventManager.getInstance().dispatchEvent(EventType.BUSINESS_IMAGE_CHANGED);
  }
}

export default withAppearance(BusinessProfileDetailView);
