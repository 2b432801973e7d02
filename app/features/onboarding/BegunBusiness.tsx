/*
 * The base of pages that show a business still being set up. Without a business the subclass's
 * choices are drawn; with one, its answers so far, a way to continue and, for those with manager
 * rights, ways to change an answer or discard it all. The business in the state is a copy of what
 * the application holds, and events bring it up to date. Continuing reads everything again and
 * goes to the next step; discarding deletes on the server first and then in the session.
 */
import type { ComponentProps, ReactNode } from 'react';
import { ScrollView, View } from 'react-native';
import { BusinessApi } from '@/api/business';
import { ConnectionManager } from '@/api/ConnectionManager';
import { supportButton } from '@/features/chats/supportButton';
import { getBusinessTaxIdField } from '@/foundation/captions/fiscalAttributes';
import { EventType } from '@/foundation/EventManager';
import { writePhone } from '@/foundation/format/phones';
import { hasManagerRights } from '@/foundation/permissions';
import { business as businessTexts } from '@/foundation/texts/businesses/business';
import { businessOpening } from '@/foundation/texts/businesses/businessOpening';
import { textsOf } from '@/foundation/texts/Localization';
import { trade } from '@/foundation/texts/trade';
import { type Business, BusinessType } from '@/models/business/Business';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';
import { informationScreenOf, moveOn, nextStepOf, readAgain } from './openingSteps';

const texts = textsOf(businessTexts, businessOpening, trade);
const application = () => ApplicationManager.getInstance();

interface State {
  business: Business | null;
}

/** The page around which a business is set up: what it has told so far, and the way on. Before there is one it asks. */
export abstract class BegunBusiness extends ScreenComponent<ScreenProps, State> {
  override state: State = { business: application().getBusiness() };
  /**
   * An ordinary field and not part of the state, so changing it draws nothing by itself.
   * handleOnBusinessChanges therefore sets it just before setState.
   */
  protected isAdministrator = this.readRole();

  /** The class, and what stands before the role in each test identifier. */
  abstract about(): { name: string; testID: string };
  /**
   * Drawn in place of the answers while there is no business.
   */
  abstract renderChoices(): ReactNode;
  /** Leaves it as it is for now, where there is something else to do. */
  protected elsewhere?(): ComponentProps<typeof ActionBar>['other'] | null;
  /** After a business was discarded. */
  protected discarded?(): unknown;

  private readRole() {
    return hasManagerRights(application().resolveEntity()?.role);
  }

  /**
   * Three events lead to the same handler, because the business, the role in it and the user's own
   * data all show on this page.
   */
  override componentDidMount() {
    this.listen(EventType.BUSINESS_CHANGED, this.handleOnBusinessChanges);
    this.listen(EventType.BUSINESS_USER_CHANGED, this.handleOnBusinessChanges);
    this.listen(EventType.USER_LOAD_SOFT, this.handleOnBusinessChanges);
  }

  /**
   * Takes nothing from the event and asks the application for the present role and business. The
   * role goes first, so that the rendering set off by setState already has it.
   */
  handleOnBusinessChanges = () => {
    this.isAdministrator = this.readRole();
    this.setState({ business: application().getBusiness() });
  };

  // What people do -------------------------------------------------------------------------------------------------------

  /** She may have gone on with it on another device since this one has read it. */
  handleOnPressContinue = () =>
    this.act(
      `${this.about().name}/handleOnPressContinue`,
      () => readAgain(),
      () => {
        // Taken from the application rather than the state, as readAgain has just refreshed it
        // there.
        const business = application().getBusiness();
        const { navigation } = this.props;
        // The business may be gone by now, and then there is no step to go to.
        if (!business) return;
        // With nothing pending the setup is done and the page is left. Otherwise a manager goes to
        // the next open step of the business, while anyone else has only their own category to
        // give.
        if (!business.getPendingOnboardings().length) moveOn();
        else navigate(navigation, this.isAdministrator ? nextStepOf(business) : Screens.USER_CATEGORY);
      },
    );

  handleOnPressCancel = () =>
    this.dialogComponent.current?.present({
      title: texts.business_cancel_text,
      buttonPositiveTitle: texts.word_delete,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: this.handleOnPressDelete,
    });

  /**
   * Reached from the dialog's positive button. The id is taken before the work starts, so the
   * calls below speak of the same business even if the state changes meanwhile.
   */
  handleOnPressDelete = () => {
    const id = this.state.business?.id;
    if (!id) return;
    this.act(
      `${this.about().name}/handleOnPressDelete`,
      async () => {
        // The order matters. A failure on the server leaves the session untouched; after success
        // the business is removed here, then the default that may point to it is cleared, and last
        // the user is loaded afresh.
        await ConnectionManager.getInstance(BusinessApi).deleteBusinessOnboarding(id);
        application().deleteBusiness(id);
        await application().setDefaultBusinessId(null);
        await application().loadUser();
      },
      () => {
        // Shows whatever business the application now names, or the choices when there is none.
        this.setState({ business: application().getBusiness() });
        this.discarded?.();
      },
    );
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  private getTitle() {
    // Without a business the title asks for a decision. With one it depends on the role and on
    // whether the business is registered or a team.
    const { business } = this.state;
    if (!business) return texts.business_decision;
    const isRegistered = business.type === BusinessType.REGISTERED;
    if (this.isAdministrator) return isRegistered ? texts.business_adding : texts.business_team_adding;
    return isRegistered ? texts.business_type_registed : texts.business_type_team;
  }

  /** Each answer, and the step at which it can be given anew. */
  private answersOf(business: Business): [title: string, value: string | null | undefined, step: Screens][] {
    // The details may be missing altogether; the empty object then makes each of these values
    // undefined instead of failing.
    const { phoneNumber, taxId, url, address, commercialAddress } = business.businessDetail ?? {};
    const information = informationScreenOf(business);
    // Both lists must keep the same order, name, phone, website, address, as they are taken apart
    // by position.
    const [name, phone, website, place] =
      business.type === BusinessType.REGISTERED
        ? [texts.business_name, texts.business_phone_number, texts.business_website, texts.business_address]
        : [
            texts.business_team_name,
            texts.business_team_phone_number,
            texts.business_team_website,
            texts.business_team_address,
          ];
    // The first entry has to remain the name, since renderBusiness keeps that row even without a
    // value. Several answers share the information screen, and the user's own trade stands at the
    // end.
    return [
      [name, business.name, information],
      [phone, writePhone(phoneNumber), information],
      [getBusinessTaxIdField(phoneNumber?.country?.isoCode2).name, taxId, information],
      [website, url, information],
      [place, address?.getSanitizedText(), Screens.BUSINESS_ADDRESS_DETAIL],
      [texts.business_dba_address, commercialAddress?.getSanitizedText(), Screens.BUSINESS_COMMERCIAL_ADDRESS],
      [texts.business_category, business.businessCategory?.getName(), Screens.BUSINESS_CATEGORY],
      [texts.trade_title, application().getUser()?.businessCategory?.getName(), Screens.USER_CATEGORY],
    ];
  }

  private renderBusiness(business: Business) {
    const { testID } = this.about();
    // Unanswered questions are left out, except the one at place 0: with neither name nor phone,
    // the name row stays, with an empty subtitle, and the phone row goes.
    const answers = this.answersOf(business).filter(([, value], place) => value || !place);
    // Makes the press handler for one step. It is given out only to managers; for others the rows
    // cannot be pressed.
    const change = (step: Screens) => () => {
      const information = { businessId: business.id, businessType: business.type };
      // Only the information screen is told which business and type it is about. The other steps
      // are opened with empty parameters.
      navigate(this.props.navigation, step, step === informationScreenOf(business) ? information : {});
    };
    return (
      <>
        <ScrollView style={this.theme.flex_1} contentContainerStyle={[this.theme.tablet_center, this.theme.pb24]}>
          <Section>
            {answers.map(([title, value, step]) => (
              <OptionRowComponent
                key={title}
                title={title}
                subtitle={value ?? ''}
                onPress={this.isAdministrator ? change(step) : undefined}
              />
            ))}
          </Section>
          {this.isAdministrator && (
            <View style={[this.theme.mt16, this.theme.mh24]}>
              <LinkButtonComponent
                title={texts.business_cancel}
                onPress={this.handleOnPressCancel}
                testID={`${testID}-cancel`}
              />
            </View>
          )}
        </ScrollView>
        <ActionBar
          main={{ title: texts.word_continue, onPress: this.handleOnPressContinue, testID: `${testID}-continue` }}
          other={this.elsewhere?.() ?? undefined}
        />
      </>
    );
  }

  /**
   * For subclasses to call from their render. The header given is spread after the title, so it
   * can add to or replace what stands before it, but not the support button or the test
   * identifiers.
   */
  protected renderPage(header: { back?: boolean }) {
    const { business } = this.state;
    const { testID } = this.about();
    return this.frame(
      {
        title: this.getTitle(),
        ...header,
        rightButton: supportButton(this.props.navigation),
        testIDPrefix: `${testID}-control-1`,
        backTestID: `${testID}-back`,
      },
      business ? this.renderBusiness(business) : this.renderChoices(),
    );
  }
}
