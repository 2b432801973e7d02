/*
 * Holds the form in which a business or a team is registered, or its details are changed. A known
 * business is turned into a small draft, the fields edit that draft, and saving sends it with the
 * picture and turns the answer into a draft again. Whether the draft has an id decides between
 * changing a record and making a new one. After saving, the form leads to the next step of the
 * opening and not back.
 */
import type { ReactNode } from 'react';
import { BusinessApi } from '@/api/business';
import { ConnectionManager } from '@/api/ConnectionManager';
import type { Upload } from '@/api/core/forms';
import type { Owner } from '@/foundation/session';
import { businessOpening } from '@/foundation/texts/businesses/businessOpening';
import { textsOf } from '@/foundation/texts/Localization';
import { type Business, BusinessType } from '@/models/business/Business';
import { Model } from '@/models/Model';
import { PhoneNumber } from '@/models/places/PhoneNumber';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { type FormAbout, RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import PhoneNumberComponent from '@/ui/controls/PhoneNumberComponent';
import TaxNumberField from '@/ui/controls/TaxNumberField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Section from '@/ui/parts/Section';
import { makeOnce } from './makeOnce';
import { openNextStep, readAgain } from './openingSteps';
import PictureField from './PictureField';

const texts = textsOf(businessOpening);
const application = () => ApplicationManager.getInstance();

/** What people write of their business before it opens. */
export class Profile extends Model {
  /**
   * The classes are given through functions, so they are looked up when asked for and not while
   * this class is being defined.
   */
  static override nested = { phoneNumber: () => PhoneNumber, customerServicePhoneNumber: () => PhoneNumber };

  /**
   * `null` marks a business that is not registered yet, and `save` chooses its way by it.
   */
  id: number | null = null;
  name: string | null = null;
  taxId: string | null = null;
  url: string | null = null;
  phoneNumber: PhoneNumber | null = null;
  customerServicePhoneNumber: PhoneNumber | null = null;
}

/**
 * Copies out of a business what the form may change. Without details each of their fields becomes
 * `null`. It is used both at the beginning and after saving, so both drafts have the same shape.
 */
export const profileOf = ({ id, name, businessDetail }: Business) => {
  const { taxId = null, url = null, phoneNumber = null, customerServicePhoneNumber = null } = businessDetail ?? {};
  return new Profile().copyWith({ id, name, taxId, url, phoneNumber, customerServicePhoneNumber });
};

interface Params {
  /**
   * A missing type is treated as a team.
   */
  businessType: BusinessType | null;
  /** One that is registered already. */
  businessId?: number | null;
}

/**
 * Scheme and path may be left out, but at least one dot is needed: "my-shop.example" fits, "shop"
 * does not, and neither does "shop.example:80", since only a slash may follow the name. `\p{L}`
 * with the `u` flag lets letters of other scripts through.
 */
const WEBSITE = /^(https?:\/\/)?[\p{L}\p{N}-]+(\.[\p{L}\p{N}-]+)+(\/\S*)?$/u;

/** Registers a business or a team, or changes what one says of itself. */
export class BusinessInformation extends RecordForm<Profile, ScreenProps<Params>, { picture: Upload | null }> {
  /**
   * Compares with REGISTERED alone, so absent parameters give a team as well. Titles, placeholders
   * and the type that is sent all hang on this one answer.
   */
  protected get isTeam() {
    return this.props.route.params?.businessType !== BusinessType.REGISTERED;
  }

  about(): FormAbout {
    return {
      name: 'BusinessInformationView',
      title: this.isTeam ? texts.business_team_adding : texts.business_adding,
      testID: 'business-information',
      save: texts.word_continue,
    };
  }

  begin() {
    // An unknown business leaves the id `null`, which later sends `save` down the path for new
    // ones.
    const known = application().getBusinessById(this.props.route.params?.businessId);
    // Most shops are called where their owner is called.
    return known
      ? profileOf(known)
      : new Profile().copyWith({ phoneNumber: application().getUser()?.userDetail?.phoneNumber });
  }

  /**
   * The picture lives beside the draft because it is an upload and no field of `Profile`. `null`
   * means that none was chosen in this form.
   */
  protected override extra() {
    return { picture: null };
  }

  /** Whoever presses twice, or whose answer is lost, has registered one business. */
  async save(_: Owner, draft: Profile) {
    const { picture } = this.state;
    const type = this.isTeam ? BusinessType.TEAM : BusinessType.REGISTERED;
    // Spaces at the ends go, and a text with nothing left becomes `null`: " Anna " is sent as
    // "Anna", "   " as `null`.
    const [name, taxId, url] = [draft.name, draft.taxId, draft.url].map(text => text?.trim() || null);
    // Both ways of saving share this call and differ only in the id. A missing main phone number
    // is sent as an empty `PhoneNumber`, whereas the one for customer service may be `null`.
    const send = (client: BusinessApi, id: number | null) =>
      client.createOrUpdateBusiness(
        type,
        application().getUser()?.id ?? null,
        name,
        taxId,
        url,
        draft.phoneNumber ?? new PhoneNumber(),
        draft.customerServicePhoneNumber,
        picture,
        id,
      );
    const client = ConnectionManager.getInstance(BusinessApi);
    // Tells `makeOnce` whether the application already knows a given business.
    const isSeen = ({ id }: Business) => !!application().getBusinessById(id);
    // With an id, sending again writes to the same record, so it goes out directly. Without one a
    // repetition could make a second business, hence the detour through `makeOnce`.
    const saved = await (draft.id ? send(client, draft.id) : makeOnce(client, 'registration', isSeen, send));
    // Uses the id from the answer, as a new draft has none. It is awaited, so a failed reading
    // makes the saving fail too.
    await readAgain(saved.id);
    // Made from the answer and not from the draft, so a new business now has its id.
    return profileOf(saved);
  }

  protected override leave() {
    openNextStep(this.props.navigation);
  }

  /** What nobody is asked before the business opens. */
  protected renderMore(): ReactNode {
    // A subclass can put fields here; they stand between the phone number and the tax number.
    return null;
  }

  /**
   * The country of the typed phone number is passed to the tax number field, so changing the one
   * affects the other. For the website `value: true` means that the text is wrong, which is why
   * the pattern is negated.
   */
  fields() {
    const { draft, picture } = this.state;
    // The value is split off because the phone component takes it as `phoneNumber`; the rest is
    // spread unchanged.
    const { value: phoneNumber, ...phone } = this.bindValue('phoneNumber');
    // Needed for the stored picture, which is shown until a new one is chosen.
    const known = application().getBusinessById(draft.id);
    return (
      <Section fields>
        <PictureField
          title={texts.business_picture}
          source={picture ?? known?.getImage()}
          placeholderIcon="storefront-outline"
          isLogo
          onChange={chosen => this.setState({ picture: chosen })}
          testID="business-information-picture"
        />
        <TextInputComponent
          {...this.bind('name')}
          placeholder={this.isTeam ? texts.business_team_name : texts.business_name}
          autoCapitalize="words"
          autoCorrect={false}
          maxLength={100}
          required
        />
        <PhoneNumberComponent
          {...phone}
          phoneNumber={phoneNumber}
          placeholder={this.isTeam ? texts.business_team_phone_number : texts.business_phone_number}
          required
        />
        {this.renderMore()}
        <TaxNumberField country={draft.phoneNumber?.country?.isoCode2} bound={this.bind('taxId')} />
        <TextInputComponent
          {...this.bind('url')}
          placeholder={this.isTeam ? texts.business_team_website : texts.business_website}
          keyboardType="url"
          autoCapitalize="none"
          autoCorrect={false}
          onValidate={text => ({ value: !WEBSITE.test(text.trim()), text: texts.business_website_wrong })}
        />
      </Section>
    );
  }
}

export default withAppearance(BusinessInformation);
