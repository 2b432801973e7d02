/*
 * Edits one customer in a form built on RecordForm: begin supplies the starting record, fields
 * draws the draft, save passes a tidied copy to CustomerManager, and leave picks the next screen.
 * Credit profiles and catalog menus load separately into state, so the form is usable before they
 * arrive. A refused save comes back through presentFailure, which can offer the existing customer
 * or a repeat by saveAnyway; the isForced flag carries that consent into the repeated save. When a
 * flow waits for a customer, handOver closes the screen and passes the chosen one to
 * chooseCustomer.
 */
import { StackActions } from '@react-navigation/native';
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogMenusApi } from '@/api/catalogMenus';
import type { Upload } from '@/api/core/forms';
import { CustomerListsApi } from '@/api/customerLists';
import { OrderStatesApi } from '@/api/orderStates';
import { SubscriptionsApi } from '@/api/subscriptions';
import { CustomerManager } from '@/features/draft/caches/CustomerManager/CustomerManager';
import { OrderFlow } from '@/features/draft/OrderManager';
import { EventAction, EventType } from '@/foundation/EventManager';
import { looksWrong } from '@/foundation/format/taxNumbers';
import { error } from '@/foundation/logs/errors';
import { type Owner, session } from '@/foundation/session';
import { customer } from '@/foundation/texts/customers/customer';
import { customerRecords } from '@/foundation/texts/customers/customerRecords';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { ncf } from '@/foundation/texts/ncf';
import type { CatalogMenu } from '@/models/catalog/CatalogMenu';
import type { CreditProfile } from '@/models/customers/CreditProfile';
import { Customer, type CustomerSerialized, CustomerType } from '@/models/customers/Customer';
import { TaxReceiptType } from '@/models/fiscal/values';
import { SubscriptionSubscriberStatus } from '@/models/subscriptions/SubscriptionSubscriber';
import { leaveFor, navigate, replace } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { isDominican, isSpainBusiness } from '@/shell/session/entity';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ChoiceField from '@/ui/controls/ChoiceField';
import DateField from '@/ui/controls/DateField';
import { emailProps } from '@/ui/controls/emailProps';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';
import PhoneNumberComponent from '@/ui/controls/PhoneNumberComponent';
import SwitchTabComponent from '@/ui/controls/SwitchTabComponent';
import TaxNumberField from '@/ui/controls/TaxNumberField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import { Touchable } from '@/ui/controls/Touchable';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import { Icon } from '@/ui/parts/Icon';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import type { ComboOption } from '@/ui/sheets/ComboSelectorComponent';
import PickerSelectorComponent from '@/ui/sheets/PickerSelectorComponent/PickerSelectorComponent';
import { chooseCustomer } from './chooseCustomer';
import { askAboutDuplicate, resolveExistingDuplicatedCustomer } from './customerDuplication';
import { portraitOf } from './customerRow';
import DgiiRncSearchSelectorComponent, { type FoundTaxpayer } from './DgiiRncSearchSelectorComponent';
import { isCustomerInformationLimited } from './limitedInformation';
import { taxIdLabel } from './taxIdLabel';
import { receiptChoices } from './taxReceiptTypes';

const texts = textsOf(customer, customerRecords, ncf);

interface Params {
  /** Whom to edit, or what is known of somebody new. */
  customerSerialized?: CustomerSerialized;
  /** Somebody waits for a customer: the saved one is handed over. */
  flow?: OrderFlow;
  /** The list that has led here chooses who is saved. */
  isAwaited?: boolean;
}

interface Extra {
  /** A new one, which is sent with the rest. */
  picture: Upload | null;
  /** Null until they are known. */
  creditProfiles: CreditProfile[] | null;
  /**
   * Empty while loading and also when there are none. Unlike the credit profiles, nothing drawn
   * here has to tell these two apart, so null is not needed.
   */
  catalogMenus: CatalogMenu[];
}

/**
 * Blank text counts as no text: "  Ana " becomes "Ana", while "   ", "" and null all become null.
 */
const trimmed = (text: string | null) => text?.trim() || null;

/** A customer, new or known. It works without a network: what is saved then is sent later. */
class CustomerDetailView extends RecordForm<Customer, ScreenProps<Params>, Extra> {
  /**
   * The picture picker, the taxpayer search and the duplicate sheet are mounted in fields and
   * opened through these refs. A press before they are mounted does nothing, because of the
   * optional calls.
   */
  private picturePicker = React.createRef<InstanceType<typeof PickerSelectorComponent>>();
  private taxpayers = React.createRef<InstanceType<typeof DgiiRncSearchSelectorComponent>>();
  private duplicates = React.createRef<InstanceType<typeof ActionSheet>>();
  /**
   * Consent to save despite a doubtful tax number or a duplicate, good for one save. saveAnyway
   * sets it, consequence and save read it, and save clears it. It is no state because nothing
   * drawn depends on it.
   */
  private isForced = false;

  about() {
    return {
      name: 'CustomerDetailView',
      title: this.isNew ? texts.customer_new : texts.customer_edit,
      testID: 'customer-detail',
      event: 'CUSTOMER_CHANGED',
      key: 'customer',
    } as const;
  }

  /**
   * A customer handed over may be a known one or just a few details of a new one; both start here,
   * and isNew tells them apart by their ids. Only when nothing is handed over does the type start
   * as PERSON.
   */
  begin() {
    return (
      this.props.route.params?.customerSerialized?.deserialize() ??
      new Customer().copyWith({ type: CustomerType.PERSON })
    );
  }

  /** Whom only this device knows is edited, too. */
  override get isNew() {
    // One of the two ids is enough. With id null and localId set this is false, so save calls
    // updateCustomer instead of creating the same customer a second time.
    return !this.record.id && !this.record.localId;
  }

  protected override extra() {
    return { picture: null, creditProfiles: null, catalogMenus: [] };
  }

  protected override askBeforeLeaving() {
    return true;
  }

  override componentDidMount() {
    super.componentDidMount();
    this.loadSelectorOptions();
    this.listen(EventType.CREDIT_PROFILE_CHANGED, ({ creditProfile }) => {
      // The first terms were made for this customer.
      if (this.state.creditProfiles?.length === 0) this.change({ creditProfileId: creditProfile.id });
      // The reload comes after the check above because it replaces the empty list by which the
      // first profile is recognised. Null, before the first answer, is not taken for empty: then
      // the new profile is listed but not chosen.
      this.loadSelectorOptions();
    });
  }

  /** Without them there is nothing to choose, and the rest of the form works as ever. */
  private async loadSelectorOptions() {
    const { userId, businessId } = session().getOwner() ?? { userId: null, businessId: null };
    const api = ConnectionManager.getInstance(CatalogMenusApi, CustomerListsApi);
    // Loads can overlap, one from mounting and one from a changed credit profile. The check is
    // taken before the wait and asked after it, and an answer that is no longer current is
    // dropped.
    const isCurrent = this.turn('options');
    try {
      // Both lists arrive or neither does. If one request fails, the state stays as it was; on the
      // first load creditProfiles is then still null, and neither the credit choice nor the link
      // to add a profile is drawn.
      const [creditProfiles, catalogMenus] = await Promise.all([
        api.retrieveCreditProfiles(userId, businessId),
        api.retrieveCatalogMenus(userId, businessId),
      ]);
      if (isCurrent()) this.setState({ creditProfiles, catalogMenus });
    } catch (failure) {
      error('CustomerDetailView/loadSelectorOptions', failure);
    }
  }

  // What people do -------------------------------------------------------------------------------------------------------

  /** Below the field, a keyboard hides the doubt, and the customer is gone before the tax office refuses her invoice. */
  protected override async consequence(_owner: Owner, { taxId }: Customer) {
    // Only a number that was changed in this form is doubted. A customer stored with an odd number
    // can have her phone corrected without being asked about it.
    const isDoubted = isSpainBusiness() && taxId !== this.record.taxId && looksWrong('es', taxId);
    // Null raises no doubt. After saveAnyway the flag is set, so the same number does not stop the
    // save again.
    return isDoubted && !this.isForced ? fillText(texts.customer_tax_doubt, { number: taxId! }) : null;
  }

  /**
   * Texts are trimmed here and not while typing, so spaces do not vanish under the cursor. A phone
   * number without any digits is stored as null, not as an empty number. The draft itself stays as
   * typed, which matters when the save fails and the form remains open.
   */
  save(_owner: Owner, draft: Customer) {
    const saved = draft.copyWith({
      fullName: trimmed(draft.fullName),
      email: trimmed(draft.email),
      taxId: trimmed(draft.taxId),
      contact: trimmed(draft.contact),
      notes: trimmed(draft.notes),
      phoneNumber: draft.phoneNumber?.getDigits() ? draft.phoneNumber : null,
    });
    // Copied before the flag is cleared, and cleared before the call. However the save ends, the
    // consent does not carry over to a later attempt, which then meets the usual questions again.
    const { isForced } = this;
    const { picture } = this.state;
    this.isForced = false;
    const customers = CustomerManager.getInstance();
    // The picture travels beside the record, not in it; null means that none was picked in this
    // form.
    return this.isNew
      ? customers.createCustomer(saved, picture, isForced)
      : customers.updateCustomer(saved, picture, isForced);
  }

  protected override remove(_owner: Owner, known: Customer) {
    return CustomerManager.getInstance().deleteCustomer(known);
  }

  /**
   * Without the professional permission the menu is empty, including the entries that RecordForm
   * would put there.
   */
  protected override menu() {
    return ApplicationManager.getInstance().hasProfessionalPermission() ? super.menu() : [];
  }

  /** Her appointments and her membership stay, and nobody could call her any more. */
  protected override async removeQuestion() {
    const { id: customerId } = this.record;
    const businessId = ApplicationManager.getInstance().getBusiness()?.id;
    // Both lookups need the server's id of the customer and a business. If either is missing, the
    // usual question is asked at once, without a request.
    if (!customerId || !businessId) return super.removeQuestion();
    const client = ConnectionManager.getInstance(OrderStatesApi, SubscriptionsApi);
    // Without a network she can be deleted all the same.
    const known = <One,>(asked: Promise<One[]>) =>
      asked.catch(failure => {
        // Each request catches its own failure, so one can fail and the other still count. The
        // failed one yields an empty list, and its warning is simply left out of the question.
        error('CustomerDetailView/removeQuestion', failure);
        return [] as One[];
      });
    // Both are asked at the same time, so the question waits only for the slower one. The services
    // are asked for with the present moment as startReservedAt.
    const [services, members] = await Promise.all([
      known(
        client.advancedSearchBusinessServices(businessId, { customerId, startReservedAt: new Date().toISOString() }),
      ),
      known(client.advancedSearchBusinessSubscriptionSubscribers(businessId, { requestCustomerId: customerId })),
    ]);
    // Of the services found only the pending ones are counted, since the rest need no warning.
    const count = services.filter(service => service.isPending()).length;
    // Every status other than CANCELED counts as a membership, so a status added later brings the
    // warning too.
    const isMember = members.some(({ status }) => status !== SubscriptionSubscriberStatus.CANCELED);
    // Parts that do not apply are 0 or false and drop out in the filter. With 2 pending services
    // and no membership the result is the sentence about 2 bookings, a space and the usual
    // question; with neither it is the usual question alone.
    return [
      count && fillText(texts.customer_delete_booked, { count }),
      isMember && texts.customer_delete_member,
      await super.removeQuestion(),
    ]
      .filter(Boolean)
      .join(' ');
  }

  /**
   * The flag has to be set before the form continues, because consequence and save read it during
   * that run. An arrow function keeps its this when handed on as a callback.
   */
  private saveAnyway = () => {
    this.isForced = true;
    this.handleOnPressContinue();
  };

  /** Whoever needs a customer now mostly means the one who is there already. */
  protected override presentFailure(failure: unknown) {
    // The existing customer is looked for only when a flow waits for one; when somebody is edited
    // for her own sake, she could not be handed to anybody.
    const existing = this.props.route.params?.flow && resolveExistingDuplicatedCustomer(failure);
    // Three ways follow, in this order: the sheet with the existing customer, the plain question
    // about a duplicate, and the form's usual message for any other failure. Both of the first two
    // can lead to saveAnyway.
    const question = askAboutDuplicate(failure, this.saveAnyway, { isNew: this.isNew });
    if (existing)
      this.duplicates.current?.present({
        title: texts.customer_duplicated_alert_title,
        actions: [
          {
            title: fillText(texts.customer_use_existing, { name: existing.getFullName() }),
            icon: 'account-check-outline',
            // Nothing is saved on this way: what was typed is dropped, and the flow goes on with
            // the customer who was there already.
            onPress: () => this.handOver(existing),
          },
          { title: texts.customer_duplicated_create_anyway, icon: 'account-plus-outline', onPress: this.saveAnyway },
        ],
      });
    else if (question) this.dialogComponent.current?.present(question);
    else super.presentFailure(failure);
  }

  protected override leave(saved: Customer, action: EventAction) {
    const { navigation, route } = this.props;
    // After a deletion there is nobody to hand over, so even a waiting flow just goes back.
    // Otherwise a new customer opens her summary if she has a server id, no list awaits her and
    // information is not limited. One created without a network has no id yet, so the screen goes
    // back instead.
    if (route.params?.flow && action !== EventAction.DELETE) this.handOver(saved);
    else if (action === EventAction.CREATE && saved.id && !route.params?.isAwaited && !isCustomerInformationLimited())
      leaveFor(navigation, Screens.CUSTOMER_SUMMARY, { customerId: saved.id });
    else navigation.goBack();
  }

  /** Goes back past the list in which she was not found. */
  private handOver(chosen: Customer) {
    const { navigation, route } = this.props;
    // Set before any navigation, since this way out can be taken without a save while
    // askBeforeLeaving answers true.
    this.left = true;
    const flow = route.params?.flow;
    // The route directly under this one in the stack, or undefined when this screen is the only
    // one; the comparison below then fails and just one screen is left.
    const below = navigation.getState()?.routes.at(-2)?.name;
    // Two steps are needed when the list lies below. From [A, ORDER_CUSTOMER, detail] the first
    // pop leaves [A, ORDER_CUSTOMER], and the next one leaves [A]. For an appointment the second
    // step is a replace, so SERVICE_WHEN takes the place of the list. Without the list only the
    // second step runs.
    if (below === Screens.ORDER_CUSTOMER) navigation.dispatch(StackActions.pop());
    if (flow === OrderFlow.APPOINTMENT) replace(navigation, Screens.SERVICE_WHEN);
    else navigation.dispatch(StackActions.pop());
    // Comes last, once the navigation has been dispatched, and also without a flow, when undefined
    // is passed along.
    chooseCustomer(chosen, flow);
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  private choices(records: { id: number | null; name: string | null }[]): ComboOption[] {
    // The first entry has the value null, so a choice made earlier can be taken back. A record
    // without a name is still listed, with an empty title.
    return [
      { title: texts.customer_nothing_chosen, value: null },
      ...records.map(({ id, name }) => ({ title: name ?? '', value: id })),
    ];
  }

  private renderPicture() {
    const { draft, picture } = this.state;
    // Made from the draft, not from the stored record. A picture picked just now goes before the
    // one of the portrait, and source stands after the spread so that it wins.
    const portrait = portraitOf(draft);
    return (
      <Touchable
        style={{ alignSelf: 'center', flexDirection: 'row', alignItems: 'center', gap: 12 }}
        onPress={() => this.picturePicker.current?.present()}
        accessibilityLabel={texts.customer_picture}
        testID="customer-detail-picture"
      >
        <AvatarComponent size={72} {...portrait} source={picture ?? portrait.picture} />
        <Icon name="camera-outline" color={this.colors.secondaryAccent} />
      </Touchable>
    );
  }

  /** What the tax office knows of a company takes the place of what was typed, but nobody's notes are lost to it. */
  handleOnDgiiRncComplete = ({ company, taxReceiptType }: FoundTaxpayer) =>
    this.change({
      fullName: company.getDisplayName() || this.state.draft.fullName,
      taxId: company.rnc ?? '',
      type: CustomerType.BUSINESS,
      notes: trimmed(this.state.draft.notes) ?? company.economicActivity ?? '',
      taxReceiptType,
    });

  /** In Santo Domingo a company buys with a receipt that it can deduct. */
  private handleOnType = (type: CustomerType) => {
    const { taxReceiptType } = this.state.draft;
    // The receipt type is filled in only when a Dominican business switches to a company and none
    // is chosen yet. A choice already made is kept, and switching back to a person does not clear
    // it. Type and receipt go into one change, so the draft never holds one without the other.
    const isFirst = type === CustomerType.BUSINESS && !taxReceiptType && isDominican();
    this.change({ type, taxReceiptType: isFirst ? TaxReceiptType.DO_01 : taxReceiptType });
  };

  private renderPerson() {
    // A company is asked for a contact, a person for a birthday. Switching only hides the other
    // field: what was entered there stays in the draft and is saved with it.
    const isCompany = this.state.draft.type === CustomerType.BUSINESS;
    // The phone control takes its value as phoneNumber and not as value, so that one is renamed
    // and the rest of the binding is spread as it is.
    const { value: phoneNumber, ...phone } = this.bindValue('phoneNumber');
    return (
      <Section fields>
        {this.renderPicture()}
        <SwitchTabComponent
          {...this.bindChoice('type')}
          onChange={this.handleOnType}
          leftOption={{ label: texts.customer_person, icon: 'account-outline', value: CustomerType.PERSON }}
          rightOption={{ label: texts.customer_business, icon: 'domain', value: CustomerType.BUSINESS }}
          flush
        />
        <TextInputComponent
          {...this.bind('fullName')}
          placeholder={texts.customer_name}
          autoCapitalize="words"
          autoCorrect={false}
          required
        />
        {isCompany && <TextInputComponent {...this.bind('contact')} placeholder={texts.customer_contact} />}
        <Pair>
          <PhoneNumberComponent {...phone} phoneNumber={phoneNumber} />
          <TextInputComponent {...this.bind('email')} {...emailProps()} />
        </Pair>
        {!isCompany && (
          <DateField {...this.bindValue('dateOfBirth')} placeholder={texts.customer_birthday} maxDate={new Date()} />
        )}
        <TextInputComponent {...this.bind('notes')} placeholder={texts.word_notes} multiline numberOfLines={3} />
      </Section>
    );
  }

  private renderInvoicing() {
    // Credit profiles have three cases. Null, not loaded, draws nothing. An empty list offers a
    // link to create the first one, but only for a company, with the professional permission and
    // where that screen can be opened. A filled list draws the choice. A profile made through the
    // link comes back as CREDIT_PROFILE_CHANGED and is chosen for this customer by the listener in
    // componentDidMount.
    const { creditProfiles, draft } = this.state;
    return (
      <Section title={texts.customer_invoicing} fields>
        <TaxNumberField
          // No tax office but the Spanish one refuses a sale because of it.
          country={isSpainBusiness() ? 'es' : null}
          placeholder={taxIdLabel()}
          bound={this.bind('taxId')}
        />
        {isDominican() && (
          <LinkButtonComponent
            title={texts.ncf_search}
            onPress={() => this.taxpayers.current?.present(this.state.draft.taxId, this.handleOnDgiiRncComplete)}
            testID="customer-detail-rnc"
          />
        )}
        {isDominican() && (
          <ChoiceField
            {...this.bindValue('taxReceiptType')}
            placeholder={texts.customer_tax_receipt}
            options={[{ title: texts.customer_nothing_chosen, value: null }, ...receiptChoices()]}
          />
        )}
        {creditProfiles?.length === 0 &&
          draft.type === CustomerType.BUSINESS &&
          canOpen(Screens.CREDIT_PROFILE_DETAIL) &&
          ApplicationManager.getInstance().hasProfessionalPermission() && (
            <LinkButtonComponent
              title={texts.customer_credit_add}
              onPress={() => navigate(this.props.navigation, Screens.CREDIT_PROFILE_DETAIL, {})}
              testID="customer-detail-credit-add"
            />
          )}
        {!!creditProfiles?.length && (
          <ChoiceField
            {...this.bindValue('creditProfileId')}
            placeholder={texts.customer_credit_profile}
            options={this.choices(creditProfiles)}
          />
        )}
      </Section>
    );
  }

  private renderSelling() {
    const { catalogMenus } = this.state;
    // Brought into the shape that choices takes; the value stored as the seller is the userId. A
    // member without a loaded user is listed with an empty name.
    const team = ApplicationManager.getInstance()
      .getBusinessUsers()
      .map(({ userId, user }) => ({ id: userId, name: user?.getFullName() ?? '' }));
    // Each choice appears only if it has something to offer. No menus and three colleagues give a
    // section with the seller alone; with neither, the whole section goes, as its title would
    // stand over nothing. The switches below are there in either case.
    return (
      <>
        {catalogMenus.length + team.length > 0 && (
          <Section title={texts.customer_selling} fields>
            <Pair>
              {catalogMenus.length > 0 && (
                <ChoiceField
                  {...this.bindValue('catalogMenuId')}
                  placeholder={texts.customer_menu}
                  options={this.choices(catalogMenus)}
                />
              )}
              {team.length > 0 && (
                <ChoiceField
                  {...this.bindValue('sellerUserId')}
                  placeholder={texts.customer_seller}
                  options={this.choices(team)}
                />
              )}
            </Pair>
          </Section>
        )}
        <Section>
          <SwitchRowComponent {...this.bindSwitch('disableLoyalty')} title={texts.customer_no_loyalty} />
          <SwitchRowComponent
            {...this.bindSwitch('default')}
            title={texts.customer_default}
            subtitle={texts.customer_default_text}
          />
        </Section>
      </>
    );
  }

  /**
   * The sheets are mounted along with the fields, because the refs have nothing to open otherwise.
   * A picked picture only goes into the state, from where renderPicture shows it and save sends
   * it; until then it has not left the form.
   */
  fields() {
    return (
      <>
        {this.renderPerson()}
        {this.renderInvoicing()}
        {this.renderSelling()}
        <ActionSheet ref={this.duplicates} testID="customer-detail-duplicates" />
        <DgiiRncSearchSelectorComponent ref={this.taxpayers} />
        <PickerSelectorComponent
          ref={this.picturePicker}
          title={texts.customer_picture}
          cropWidth={400}
          cropHeight={400}
          cropperCircleOverlay
          onPickerResolved={picture => this.setState({ picture })}
          testID="customer-detail-picture-picker"
        />
      </>
    );
  }
}

export default withAppearance(CustomerDetailView);
