/*
 * Adds somebody to the team with a name and, if known, a phone number and an email address. save()
 * creates the member and puts her on the returned copy of the form's model; announce() and leave()
 * read her from there. Her status decides what follows: an invited person gets a message and the
 * page closes, while one who was added at once is opened on her detail page to be set up further.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import { EventManager, EventType } from '@/foundation/EventManager';
import { inWords } from '@/foundation/logs/inWords';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { team } from '@/foundation/texts/team';
import { Model } from '@/models/Model';
import { PhoneNumber } from '@/models/places/PhoneNumber';
import { BusinessUser, BusinessUserRole, BusinessUserStatus } from '@/models/team/BusinessUser';
import { leaveFor } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import { emailProps } from '@/ui/controls/emailProps';
import PhoneNumberComponent from '@/ui/controls/PhoneNumberComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';

const texts = textsOf(team);

/** What is asked about somebody who may have no account yet. */
class Colleague extends Model {
  /**
   * Names the model class behind the two fields that hold models. As functions, the classes are
   * looked up when asked for.
   */
  static override nested = { phoneNumber: () => PhoneNumber, member: () => BusinessUser };

  id: number | null = null;
  firstName: string | null = null;
  lastName: string | null = null;
  email: string | null = null;
  phoneNumber: PhoneNumber | null = null;
  /** As she belongs to the team since. */
  member: BusinessUser | null = null;
}

/**
 * Also false while there is no member yet, since undefined does not equal the status.
 */
const isInvited = ({ member }: Colleague) => member?.status === BusinessUserStatus.INVITED;

/** Somebody new in the team. What she does and may do is said right after that, on her own page. */
class BusinessUserInformationView extends RecordForm<Colleague> {
  about() {
    return {
      name: 'BusinessUserInformationView',
      title: texts.team_add,
      testID: 'business-user-create',
      save: texts.team_add,
    };
  }
  begin() {
    return new Colleague();
  }

  async save({ businessId }: Owner, person: Colleague) {
    const { firstName, lastName, email: address, phoneNumber } = person;
    // Fields left blank are null in the form and go out as empty strings, and a missing phone
    // number as an empty PhoneNumber. The role is fixed to PROFESSIONAL here; it can be changed on
    // the detail page.
    const added = ConnectionManager.getInstance(TeamApi).createUserInBusiness(
      businessId,
      firstName ?? '',
      lastName ?? '',
      address ?? '',
      phoneNumber ?? new PhoneNumber(),
      BusinessUserRole.PROFESSIONAL,
      false,
    );
    // Somebody who already belongs to the team is reported with a text of its own.
    const member = await inWords(added, { 'business_user/exists': () => texts.team_member_already });
    // The member has to be on the returned person. Without her, announce() would take an invited
    // person for an added one, and leave() would just go back.
    return person.copyWith({ member });
  }

  protected override announce(person: Colleague) {
    // Carries no member, so listeners have to load what they need themselves, as the detail page
    // does.
    EventManager.getInstance().dispatchEvent(EventType.BUSINESS_USER_CHANGED, undefined);
    this.toastComponent.current?.present(isInvited(person) ? texts.team_invited : texts.team_added, 'positive');
  }

  protected override leave(person: Colleague) {
    const { navigation } = this.props;
    // For an invited person the detail page is not opened. The second test also assures that there
    // is a member to serialize below.
    if (isInvited(person) || !person.member) return navigation.goBack();
    leaveFor(navigation, Screens.BUSINESS_MEMBER_DETAIL, { businessUserSerialized: person.member.getSerialized() });
  }

  fields() {
    // The phone control takes its value as phoneNumber and not as value, so that one is renamed
    // and the rest of the binding is passed on unchanged.
    const { value: phoneNumber, ...phone } = this.bindValue('phoneNumber');
    // First and last name are marked as required; phone number and email are not. The last row has
    // no press handler and merely informs.
    return (
      <>
        <Section fields>
          <Pair>
            <TextInputComponent
              {...this.bind('firstName')}
              placeholder={texts.team_first_name}
              autoCapitalize="words"
              required
            />
            <TextInputComponent
              {...this.bind('lastName')}
              placeholder={texts.team_last_name}
              autoCapitalize="words"
              required
            />
          </Pair>
          <PhoneNumberComponent {...phone} phoneNumber={phoneNumber} />
          <TextInputComponent {...this.bind('email')} {...emailProps()} />
        </Section>
        <Section>
          <OptionRowComponent icon="account-key-outline" title={texts.team_entry} subtitle={texts.team_entry_text} />
        </Section>
      </>
    );
  }
}

export default withAppearance(BusinessUserInformationView);
