/*
 * Shows the last page of onboarding: a greeting, setup rows for a manager with a business, and a
 * button that finishes. On mount it subscribes to change events and then loads the schedule and
 * the item categories, which fill the flags that choose subtitles and decide whether the items row
 * appears. Later events adjust those flags or force a redraw, without a second load. The business
 * read at creation serves loading and the greeting, while the rows look it up again by id at each
 * render.
 */
import { ScrollView, Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import { CatalogTemplatesApi } from '@/api/catalogTemplates';
import { findSchedule, openFirstSchedule } from '@/features/schedules/scheduleOwner';
import { EventAction, EventType } from '@/foundation/EventManager';
import type { Palette } from '@/foundation/palette';
import { hasManagerRights } from '@/foundation/permissions';
import { businessOpening } from '@/foundation/texts/businesses/businessOpening';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { onboardingResolution } from '@/foundation/texts/onboardings/onboardingResolution';
import { collectors } from '@/foundation/texts/payments/collectors';
import type { Business } from '@/models/business/Business';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { EntityType } from '@/shell/session/entity';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import { theme } from '@/ui/base/theme';
import ActionBar from '@/ui/controls/ActionBar';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import { Icon } from '@/ui/parts/Icon';
import Section from '@/ui/parts/Section';
import { completeOpening, moveOn } from './openingSteps';

const texts = textsOf(collectors, businessOpening, onboardingResolution);
/**
 * A function rather than a constant, so the manager is asked for at each use and not while the
 * module is being imported.
 */
const application = () => ApplicationManager.getInstance();

/**
 * In the page style, flexGrow lets short content fill the scroll view and be centred, while longer
 * content still scrolls. The plate sits in the halo with a rim of (132 - 88) / 2 = 22 on each
 * side.
 */
const styles = (colors: Palette) => ({
  page: { ...theme(colors).tablet_center, flexGrow: 1, justifyContent: 'center', paddingBottom: 24 },
  head: { alignItems: 'center', paddingHorizontal: 24, paddingTop: 32, paddingBottom: 16 },
  halo: {
    width: 132,
    height: 132,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: 28,
    backgroundColor: colors.primaryContent,
    borderRadius: 40,
  },
  plate: {
    width: 88,
    height: 88,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.positive,
    borderRadius: 26,
  },
  title: {
    fontFamily: FontFamily.special_bold,
    fontSize: 34,
    lineHeight: 40,
    textAlign: 'center',
    color: colors.primaryText,
  },
  welcome: {
    marginTop: 16,
    fontFamily: FontFamily.medium,
    fontSize: 18,
    lineHeight: 24,
    textAlign: 'center',
    color: colors.primaryText,
  },
  subtitle: {
    maxWidth: 280,
    marginTop: 8,
    fontFamily: FontFamily.regular,
    fontSize: 16,
    lineHeight: 22,
    textAlign: 'center',
    color: colors.secondaryText,
  },
});

interface State {
  /**
   * Becomes true when a schedule is found or SCHEDULE_CHANGED arrives. It chooses both the
   * subtitle of the hours row and where a press on it leads.
   */
  hasHours: boolean;
  /** There is a list for its trade, and it has not taken anything from it yet. */
  canChooseItems: boolean;
  /**
   * Not simply the opposite of canChooseItems: both are false when there are no categories and no
   * templates for the trade either. While it is false, a manager sees the extra line under the
   * greeting.
   */
  hasItems: boolean;
}

/** What a new business sells, and whether a list of its trade would help. */
async function findItems({ id, businessCategory }: Business) {
  const client = ConnectionManager.getInstance(CatalogApi, CatalogTemplatesApi);
  // Neither request needs the other's answer, so they run side by side. If one fails, the whole
  // result is rejected and no flag is derived from half of the data.
  const [categories, hasTemplates] = await Promise.all([
    client.retrieveItemsCategories(null, id),
    client.verifyTemplateItemsCategories(businessCategory?.id ?? null),
  ]);
  // With 0 categories and templates at hand the result is hasItems false and canChooseItems true.
  // With 3 categories it is true and false, whatever the templates say.
  const hasItems = categories.length > 0;
  return { hasItems, canChooseItems: hasTemplates && !hasItems };
}

/** The end of every onboarding: says so, offers what can wait, and opens the application. */
class OnboardingResolutionView extends ScreenComponent<ScreenProps, State> {
  override state: State = { hasHours: false, canChooseItems: false, hasItems: false };
  /**
   * Read once at creation. Owners, address and bank account shown in the rows are not taken from
   * this reference; renderMore uses only its id.
   */
  private business = application().getBusiness();
  /**
   * Worked out once and shared by loadData, renderMore and render, so that the three agree on who
   * counts as a manager.
   */
  private isManager = hasManagerRights(application().resolveEntity()?.role);

  override componentDidMount() {
    // Neither event touches the state. The rows read bank account, address and owners from the
    // application while rendering, so a redraw is enough to show new values.
    for (const event of [EventType.BANK_ACCOUNT_CHANGED, EventType.BUSINESS_CHANGED] as const)
      this.listen(event, () => this.forceUpdate());
    // The event itself counts as proof that there are hours; the schedule is not fetched again.
    this.listen(EventType.SCHEDULE_CHANGED, () => this.setState({ hasHours: true }));
    // Both flags change together, which keeps the rule from findItems that canChooseItems is not
    // true while hasItems is.
    this.listen(EventType.CATEGORY_CHANGED, () => this.setState({ hasItems: true, canChooseItems: false }));
    this.loadData();
  }

  loadData = () => {
    const { business } = this;
    // Without a business or manager rights no request goes out and the flags keep their initial
    // false.
    if (!business || !this.isManager) return;
    // Both answers arrive together and go into the state in one step. A schedule that was not
    // found is turned into false by the double negation.
    this.load(
      'OnboardingResolutionView/loadData',
      () => Promise.all([findSchedule(business), findItems(business)]),
      ([schedule, items]) => this.setState({ hasHours: !!schedule, ...items }),
      { quiet: true },
    );
  };

  /**
   * The business is handed over even when there is none, because this page also ends the
   * onboarding of somebody without a business.
   */
  handleOnPressBegin = () =>
    this.act('OnboardingResolutionView/handleOnPressBegin', () => completeOpening(this.business), moveOn);

  private handleOnPressHours = () => {
    const { business } = this;
    if (!business) return;
    // A business with hours goes to the schedule screen, one without goes through
    // openFirstSchedule. Once SCHEDULE_CHANGED has set hasHours, the next press takes the first
    // way.
    if (this.state.hasHours) navigate(this.props.navigation, Screens.SCHEDULE, { entityType: EntityType.BUSINESS });
    else openFirstSchedule(this.props.navigation, business);
  };

  private renderMore() {
    // Looked up afresh so that a redraw after BUSINESS_CHANGED shows what the application holds
    // now.
    const business = application().getBusinessById(this.business?.id);
    if (!business || !this.isManager) return null;
    const { navigation } = this.props;
    // A business without details gives an empty object here, so both values are undefined and
    // their rows show the fallback subtitles.
    const { bankAccount, commercialAddress } = business.businessDetail ?? {};
    const last4 = bankAccount?.last4;
    // Two owners read like "Ann Lee, Bo Kim". Without owners the join gives an empty string, which
    // is falsy and lets the row fall back to the missing text.
    const owners = (business.owners ?? []).map(owner => owner.getFullName()).join(', ');
    const missing = texts.onboarding_resolution_missing;
    const bank = { businessId: business.id, entityType: EntityType.BUSINESS, action: EventAction.UPDATE };
    return (
      <Section title={texts.onboarding_resolution_more}>
        {this.state.canChooseItems && (
          <OptionRowComponent
            icon="tag-outline"
            title={texts.onboarding_resolution_items}
            subtitle={missing}
            onPress={() => navigate(navigation, Screens.SHOP_DECISION)}
            testID="onboarding-resolution-items"
          />
        )}
        <OptionRowComponent
          icon="clock-outline"
          title={texts.onboarding_resolution_hours}
          subtitle={this.state.hasHours ? texts.onboarding_resolution_given : missing}
          onPress={this.handleOnPressHours}
          testID="onboarding-resolution-hours"
        />
        <OptionRowComponent
          icon="map-marker-outline"
          title={texts.business_dba_address}
          subtitle={commercialAddress?.getSanitizedText() ?? texts.onboarding_resolution_same}
          onPress={() => navigate(navigation, Screens.BUSINESS_COMMERCIAL_ADDRESS)}
          testID="onboarding-resolution-dba"
        />
        <OptionRowComponent
          icon="bank-outline"
          title={texts.onboarding_resolution_bank}
          subtitle={last4 ? `•••• ${last4}` : missing}
          onPress={() => navigate(navigation, Screens.BANK_ACCOUNT_BUSINESS_DETAIL, bank)}
          testID="onboarding-resolution-bank"
        />
        <OptionRowComponent
          icon="cash-register"
          title={texts.collectors_title}
          subtitle={texts.collectors_subtitle}
          onPress={() => navigate(navigation, Screens.PAYMENT_COLLECTOR_MANAGE)}
          testID="onboarding-resolution-collectors"
        />
        <OptionRowComponent
          icon="account-tie-outline"
          title={texts.onboarding_resolution_owners}
          subtitle={owners || missing}
          onPress={() => navigate(navigation, Screens.PERCENT_OWNER, { businessId: business.id! })}
          testID="onboarding-resolution-owners"
        />
      </Section>
    );
  }

  override render() {
    const { business, isManager } = this;
    // Decides the greeting, the icon and whether the subtitle may appear. Anybody who is not a
    // manager with a business is greeted by first name and sees a check mark.
    const opens = business && isManager;
    // Both branches put the text first and the name second, so the rendering below needs no
    // further choice. A name that is absent is filled in as an empty string.
    const [welcome, name] = opens
      ? [texts.onboarding_resolution_business, business.name]
      : [texts.onboarding_resolution_person, application().getUser()?.firstName];
    return this.frame(
      { title: '', back: true, testIDPrefix: 'onboarding-resolution', backTestID: 'onboarding-resolution-back' },
      <>
        <ScrollView style={this.theme.flex_1} contentContainerStyle={this.styles.page}>
          <View style={this.styles.head}>
            <View style={this.styles.halo}>
              <View style={this.styles.plate}>
                <Icon name={opens ? 'storefront-outline' : 'check'} size={44} color={this.colors.textOnDark} />
              </View>
            </View>
            <Text style={this.styles.title} accessibilityRole="header">
              {texts.onboarding_resolution_title}
            </Text>
            <Text style={this.styles.welcome}>{fillText(welcome, { name: name ?? '' })}</Text>
            {opens && !this.state.hasItems && (
              <Text style={this.styles.subtitle}>{texts.onboarding_resolution_text}</Text>
            )}
          </View>
          {this.renderMore()}
        </ScrollView>
        <ActionBar
          main={{
            title: texts.onboarding_resolution_begin,
            onPress: this.handleOnPressBegin,
            testID: 'onboarding-resolution-begin',
          }}
        />
      </>,
    );
  }
}

export default withAppearance(OnboardingResolutionView, styles);
