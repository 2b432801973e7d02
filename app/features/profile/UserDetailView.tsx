/*
 * Builds the profile page of the current user by filling in the hooks of ProfilePage. The user
 * held by ApplicationManager is the shared state: begin takes it from there, fetch replaces it
 * with the extended record from the server, and changed reads it back. From that user parts makes
 * titled sections, some with an edit press that open may withhold. A new picture is sent by
 * upload, and keepPicture then writes its address to the same shared user.
 */
import { AccountsApi } from '@/api/accounts';
import { ConnectionManager } from '@/api/ConnectionManager';
import type { Upload } from '@/api/core/forms';
import { Particulars } from '@/features/onboarding/Particulars';
import { EventManager, EventType } from '@/foundation/EventManager';
import { getFormattedDate } from '@/foundation/format/dateFields';
import { writePhone } from '@/foundation/format/phones';
import { textsOf } from '@/foundation/texts/Localization';
import { leaving } from '@/foundation/texts/leaving';
import { personal } from '@/foundation/texts/personal';
import type { User } from '@/models/accounts/User';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { EntityType } from '@/shell/session/entity';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ProfilePage, type ProfileSection } from './ProfilePage';

const texts = textsOf(leaving, personal);
const application = () => ApplicationManager.getInstance();

/** What somebody has said of herself. */
class UserDetailView extends ProfilePage<User> {
  about() {
    return {
      name: 'UserDetailView',
      title: texts.personal_title,
      testID: 'user-detail',
      event: EventType.USER_CHANGED,
    };
  }

  protected override begin() {
    return application().getUser();
  }

  async fetch() {
    const user = await ConnectionManager.getInstance(AccountsApi).retrieveUserExtended();
    // The session is updated before the record is returned, because changed and upload read the
    // user from there and would otherwise work with the earlier one.
    application().setUser(user);
    return user;
  }

  /** Whoever has changed her has told the session already. */
  protected override changed() {
    // No request is made here, so an editor that raises the event without updating the session
    // first would leave the old values on the page.
    this.keep({ data: application().getUser() });
  }

  /**
   * Governs the section edits that go through open; the picture and the menu do not consult it.
   */
  private get canEditSections() {
    return !application().isEntityPartnerManaged();
  }

  /**
   * Gives null, not a handler that does nothing, both when editing is barred and when canOpen
   * turns the screen down, so that a section can tell that it has no edit.
   */
  private open = (screen: Screens, params: object = {}) =>
    this.canEditSections && canOpen(screen) ? () => navigate(this.props.navigation, screen, params) : null;

  protected parts(user: User): ProfileSection[] {
    // A user without details falls back to an empty object, which keeps the destructuring from
    // throwing; the address row is then still listed, with an undefined value.
    const { phoneNumber, address } = user.userDetail ?? {};
    const { taxId, dateOfBirth } = new Particulars().deserialize(user.toJSON());
    // Only a literal true counts. A flag that is absent, null or some other truthy value leaves
    // the field unverified.
    const isVerified = (name: string) => user.undeclared(name) === true;
    // The sections are returned in any case: outside professional mode the category one has its
    // fields emptied, but keeps its title and its edit.
    return [
      {
        title: texts.personal_header_verified,
        fields: [
          { label: texts.personal_email, value: user.email, verified: isVerified('emailVerified') },
          { label: texts.personal_phone, value: writePhone(phoneNumber), verified: isVerified('phoneVerified') },
        ],
      },
      {
        title: texts.personal_header_basic,
        edit: this.open(Screens.PERSONAL_INFORMATION_EDIT),
        testID: 'user-detail-basic-edit',
        fields: [
          { label: texts.personal_name, value: user.getFullName() },
          { label: texts.personal_birth, value: dateOfBirth && getFormattedDate(dateOfBirth) },
          { label: texts.personal_document, value: taxId },
        ],
      },
      {
        title: texts.personal_header_category,
        edit: this.open(Screens.USER_CATEGORY_EDIT, {
          entityType: EntityType.USER,
          businessCategoryId: user.businessCategory?.id,
        }),
        testID: 'user-detail-category-edit',
        fields: application().isApplicationModeProfessional()
          ? [{ label: texts.personal_header_category, value: user.getCategoryName() }]
          : [],
      },
      {
        title: texts.personal_header_address,
        edit: this.open(Screens.USER_ADDRESS_EDIT),
        testID: 'user-detail-address-edit',
        fields: [{ label: texts.personal_header_address, value: address?.getSanitizedText() }],
      },
    ];
  }

  protected picture(user: User) {
    const look = { title: texts.personal_picture, source: user.getImage(), initials: user.getInitials() };
    return { ...look, canChange: true };
  }

  protected upload(picture: Upload) {
    const userId = application().getUser()?.id ?? null;
    return ConnectionManager.getInstance(AccountsApi).updateProfileImage(userId, picture);
  }

  protected keepPicture(address: string) {
    // The session gets the new address before the event goes out, so that a listener that reads
    // the image from there finds the new one.
    application().setUserImage(address);
    EventManager.getInstance().dispatchEvent(EventType.USER_IMAGE_CHANGED);
  }

  protected override menu() {
    return [
      {
        title: texts.leaving_title,
        icon: 'account-remove-outline',
        destructive: true,
        onPress: () => navigate(this.props.navigation, Screens.DELETE_ACCOUNT),
      },
    ];
  }
}

export default withAppearance(UserDetailView);
