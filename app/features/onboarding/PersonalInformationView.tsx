/*
 * Edits a newcomer's name, picture, birth date and tax document as one draft, sends it to the
 * profile and picks the next screen. The draft starts from the session's user, while a newly
 * chosen picture waits beside it in the state. Two facts fixed at construction steer the form:
 * whether the app runs in Lite, and which onboarding the user came in with. They decide which
 * fields appear, what save sends and where leave goes, so these have to agree.
 */
import { AccountsApi } from '@/api/accounts';
import { ConnectionManager } from '@/api/ConnectionManager';
import type { Upload } from '@/api/core/forms';
import { supportButton } from '@/features/chats/supportButton';
import { getUserTaxIdTypeAttributes } from '@/foundation/captions/fiscalAttributes';
import { getDateFromFormat, validateDateInput } from '@/foundation/format/dateFields';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { logout } from '@/foundation/texts/logout';
import { personal } from '@/foundation/texts/personal';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import {
  OnboardingDescriptorReference as Descriptor,
  OnboardingStatus,
  OnboardingTypeReference,
} from '@/models/accounts/Onboarding';
import { UserTaxIdType } from '@/models/accounts/UserDetail';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { type FormAbout, RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ChoiceField from '@/ui/controls/ChoiceField';
import DateField from '@/ui/controls/DateField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import type { HeaderProps } from '@/ui/headers/HeaderComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import { Particulars } from './Particulars';
import PictureField from './PictureField';

const texts = textsOf(logout, personal);
const application = () => ApplicationManager.getInstance();

/**
 * Keeps the present time of day. On 29 February, a target year without that day rolls over to 1
 * March.
 */
const yearsAgo = (years: number) => {
  const date = new Date();
  date.setFullYear(date.getFullYear() - years);
  return date;
};

/**
 * Keyed by lower-case country code; a code that is not here, or an upper-case one, ends up as
 * personal_id_other in getTaxIdLabel.
 */
const documentNames: Record<string, 'personal_id_ssn' | 'personal_id_nif' | 'personal_id_cedula'> = {
  us: 'personal_id_ssn',
  es: 'personal_id_nif',
  do: 'personal_id_cedula',
};

/** Asks a newcomer who she is: her name stands on appointments and receipts. */
export class PersonalInformation extends RecordForm<Particulars, ScreenProps, { picture: Upload | null }> {
  /**
   * Read once, so that fields, save and leave take the same side even if the focus changes while
   * the form is open.
   */
  private isLite = application().getApplicationFocus() === ApplicationFocus.LITE;
  /** Taken before the server calls it completed. */
  private onboarding = application().getUser()?.getOnboarding(application().getApplicationMode()) ?? null;

  about(): FormAbout {
    return {
      name: 'personalInformationView',
      title: texts.personal_information,
      testID: 'personal-information',
      save: texts.word_continue,
    };
  }

  begin() {
    return new Particulars().deserialize(application().getUser()?.toJSON() ?? {});
  }

  /**
   * Null means that no new picture was chosen; save passes it on as it stands.
   */
  protected override extra() {
    return { picture: null };
  }

  /** Before this page there is nothing but the way out of the account. */
  protected override header(): HeaderProps {
    return {
      onPressClose: this.isLite ? undefined : this.handleOnPressBack,
      rightButton: supportButton(this.props.navigation),
    };
  }

  handleOnPressBack = () =>
    this.dialogComponent.current?.present({
      title: texts.logout_account,
      buttonPositiveTitle: texts.logout_action,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: () => application().logout(),
    });

  async save(_: Owner, draft: Particulars) {
    // Hyphens and white space go, so "123-45 6789" is sent as "123456789". A number made of
    // nothing else becomes empty and then, through ||, null.
    const taxId = draft.taxId?.replace(/[-\s]/g, '') || null;
    const api = ConnectionManager.getInstance(AccountsApi);
    const user = await api.updateProfile(
      draft.id,
      draft.firstName?.trim() ?? null,
      draft.lastName?.trim() ?? null,
      taxId,
      draft.taxIdType,
      this.isLite ? null : draft.dateOfBirth,
      this.state.picture,
    );
    // The profile is saved by now, so the session takes the new user before the Lite step below,
    // whose failure would otherwise leave the old one in place.
    application().setUser(user);
    if (this.isLite) {
      // Of three generic customer rows, id 7 in progress, id 8 completed and one in progress
      // without an id, only 7 remains. The test on id is also what permits id! below.
      const pending = (user.onboardings ?? []).filter(
        ({ id, status, onboardingType }) =>
          id &&
          status === OnboardingStatus.IN_PROGRESS &&
          onboardingType?.type === OnboardingTypeReference.GENERIC_CUSTOMER,
      );
      if (pending.length) await api.updateBatchOnboardingComplete(pending.map(({ id }) => id!));
      // Reached only once the request above has succeeded. The rows are the same objects as in
      // user.onboardings, so their status is changed before toJSON is called.
      for (const onboarding of pending) onboarding.status = OnboardingStatus.COMPLETED;
    }
    return new Particulars().deserialize(user.toJSON());
  }

  protected override leave() {
    const { navigation } = this.props;
    // Lite is tested first and wins over the customer. isCustomer looks at the onboarding kept
    // since construction, so the user that save puts into the session cannot change the route.
    if (this.isLite) navigation.goBack();
    else if (this.isCustomer) navigate(navigation, Screens.ONBOARDING_RESOLUTION);
    else navigate(navigation, Screens.PERSONAL_ADDRESS_DETAIL);
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  private get country() {
    const { phoneNumber, address } = application().getUser()?.userDetail ?? {};
    // The address decides before the phone number: an address in "es" with a phone from "us" gives
    // "es". An address country without a code gives an empty string, not the phone's country.
    return (address?.country ?? phoneNumber?.country)?.isoCode2 ?? '';
  }

  private getTaxIdLabel() {
    const { taxIdType } = this.state.draft;
    // No kind chosen yet counts as the government's own document, which is named by country; other
    // kinds are named by the kind alone.
    const isOwnKind = !taxIdType || taxIdType === UserTaxIdType.GOVERNMENT_ID;
    const name = isOwnKind
      ? texts[documentNames[this.country] ?? 'personal_id_other']
      : getUserTaxIdTypeAttributes(taxIdType).text;
    return `${name} (${texts.word_optional})`;
  }

  private getTaxIdPlaceholder() {
    const { taxIdType } = this.state.draft;
    // The kind is tested before the country: a passport in "us" gets the passport hint, not that
    // country's.
    if (taxIdType === UserTaxIdType.PASSPORT) return texts.personal_tax_passport_placeholder;
    if (taxIdType === UserTaxIdType.DRIVER_LICENSE) return texts.personal_tax_license_placeholder;
    if (this.country === 'us') return texts.personal_tax_ssn_placeholder;
    return this.country === 'es' ? texts.personal_tax_nif_placeholder : texts.personal_tax_placeholder;
  }

  /** Nobody under 18 takes payments. A typed date is judged as one from the calendar. */
  private judgeBirth = (text: string) => {
    // In these answers a true value means that the input is wrong, and text says why.
    const judged = validateDateInput(text);
    if (judged.value) return judged;
    const date = getDateFromFormat(text);
    // A birth date seventeen years back is later than yearsAgo(18) and is refused; one thirty
    // years back lies between the limits and passes.
    return { value: date > yearsAgo(18) || date < yearsAgo(100), text: texts.personal_birth_young };
  };

  /**
   * The calendar has the same two limits as judgeBirth; change them together, or one way of entry
   * accepts what the other refuses.
   */
  private renderBirth() {
    return (
      <DateField
        {...this.bindValue('dateOfBirth')}
        placeholder={texts.personal_birth}
        minDate={yearsAgo(100)}
        maxDate={yearsAgo(18)}
        onValidate={this.judgeBirth}
        required={this.asksForBirth() === 'required'}
      />
    );
  }

  /** Null where nobody asks. */
  protected asksForBirth(): 'required' | 'optional' | null {
    // Lite never asks, in step with save, which sends null for the birth date there. Outside Lite,
    // a date that is not asked for still goes out as the draft holds it.
    return !this.isLite && this.onboarding?.hasReference(Descriptor.DATE_OF_BIRTH) ? 'required' : null;
  }

  fields() {
    const { picture } = this.state;
    const user = application().getUser();
    return (
      <>
        <Section fields>
          <PictureField
            title={texts.personal_picture}
            source={picture ?? user?.getImage()}
            initials={user?.getInitials()}
            onChange={chosen => this.setState({ picture: chosen })}
            testID="personal-information-picture"
          />
          <Pair>
            <TextInputComponent
              {...this.bind('firstName')}
              placeholder={texts.personal_first_name}
              autoCapitalize="words"
              autoComplete="given-name"
              autoCorrect={false}
              required
            />
            <TextInputComponent
              {...this.bind('lastName')}
              placeholder={texts.personal_last_name}
              autoCapitalize="words"
              autoComplete="family-name"
              autoCorrect={false}
              required
            />
          </Pair>
          {this.asksForBirth() && this.renderBirth()}
        </Section>
        {!this.isCustomer && this.renderDocument()}
      </>
    );
  }

  /** What a shop needs on its bills, a customer says when she asks for one. */
  private get isCustomer() {
    // False without an onboarding too, so such a user sees the document section and goes on to the
    // address.
    return this.onboarding?.onboardingType?.type === OnboardingTypeReference.GENERIC_CUSTOMER;
  }

  private renderDocument() {
    // An empty field shows the label with a hint after it; once a number is there, the label
    // stands alone.
    const { draft } = this.state;
    return (
      <Section title={texts.personal_document} fields>
        <ChoiceField
          {...this.bindValue('taxIdType')}
          placeholder={texts.personal_document_type}
          options={Object.values(UserTaxIdType).map(value => ({
            title: getUserTaxIdTypeAttributes(value).text,
            value,
          }))}
        />
        <TextInputComponent
          {...this.bind('taxId')}
          placeholder={draft.taxId ? this.getTaxIdLabel() : `${this.getTaxIdLabel()}: ${this.getTaxIdPlaceholder()}`}
          autoCapitalize="characters"
          autoCorrect={false}
        />
      </Section>
    );
  }
}

export default withAppearance(PersonalInformation);
