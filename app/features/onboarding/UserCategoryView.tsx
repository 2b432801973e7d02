/*
 * Lets a professional set two things: whether she provides, sells or does both in her business,
 * and which trade is hers. The choices appear once the categories and her member record have
 * loaded. A role is saved at once, shown ahead of the answer and taken back on failure; a trade is
 * saved through act and then leads to the next screen. The member record is held in businessUser
 * and the shown role in the state, while applyBusinessUser carries a saved role into the session's
 * lists.
 */
import { ActivityIndicator, ScrollView, View } from 'react-native';
import { BusinessApi } from '@/api/business';
import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import { EventManager, EventType } from '@/foundation/EventManager';
import { sanitizeTerm } from '@/foundation/format/names';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import { themeColors } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { trade } from '@/foundation/texts/trade';
import type { BusinessCategory } from '@/models/business/BusinessCategory';
import { type BusinessUser, BusinessUserRole } from '@/models/team/BusinessUser';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import SearchHeaderComponent from '@/ui/headers/SearchHeaderComponent';
import { RemoteImage } from '@/ui/parts/RemoteImage';
import { ResourceResizeType, resourceAddress } from '@/ui/parts/ResourceResizeType';
import Section from '@/ui/parts/Section';
import PlateRow from './PlateRow';

const texts = textsOf(trade);
const application = () => ApplicationManager.getInstance();

type Role = 'both' | 'provider' | 'seller';
interface Work {
  seller: boolean;
  provider: boolean;
}

/**
 * The order here is the order on screen, since render walks the keys. A member with neither flag
 * matches no entry, so no plate is marked.
 */
const roles: Record<Role, { icon: string; color: string; work: Work }> = {
  both: { icon: 'account-star-outline', color: themeColors.launcherBlue, work: { seller: true, provider: true } },
  provider: {
    icon: 'calendar-account-outline',
    color: themeColors.launcherViolet,
    work: { seller: false, provider: true },
  },
  seller: { icon: 'cash-register', color: themeColors.launcherTeal, work: { seller: true, provider: false } },
};

/**
 * Anything but true, a missing member included, counts as false.
 */
const workOf = (member: BusinessUser | null): Work => ({
  seller: member?.seller === true,
  provider: member?.provider === true,
});
const isSame = (one: Work, other: Work) => one.seller === other.seller && one.provider === other.provider;

interface State extends Work {
  categories: BusinessCategory[];
  roleSaving: Role | null;
  query: string;
}

/** What a professional does in the business that she belongs to, and what her own trade is. */
class UserCategoryView extends ScreenComponent<ScreenProps<{ businessId?: number }>, State> {
  /**
   * The order of these fields matters: business is needed for businessUser, and that for the first
   * state. An id in the route that finds nothing falls back to the current business.
   */
  private business = application().getBusinessById(this.props.route.params?.businessId) ?? application().getBusiness();
  private businessUser =
    application()
      .getUser()
      ?.getBusinessUser(this.business?.id ?? null) ?? null;
  override state: State = { categories: [], roleSaving: null, query: '', ...workOf(this.businessUser) };

  override componentDidMount() {
    this.loadData();
  }

  /**
   * An arrow function, because it is passed bare to filter and find.
   */
  private isOfBusiness = ({ id }: BusinessCategory) => id === this.business?.businessCategory?.id;

  /** How she works follows from what the business does, until she says otherwise. */
  private readMember() {
    const api = ConnectionManager.getInstance(TeamApi);
    // Without a member no request goes out, and the null passes through Promise.all.
    return this.businessUser && api.retrieveCurrentBusinessUser(this.businessUser.userId, this.businessUser.businessId);
  }

  /** Most people do what their business does, so that comes first. */
  loadData = () =>
    this.load(
      'UserCategoryView/loadData',
      () => Promise.all([ConnectionManager.getInstance(BusinessApi).retrieveCategories(), this.readMember()]),
      ([categories, member]) => {
        // Both parts keep their inner order: if the business has category 4, then 2, 4, 7 becomes
        // 4, 2, 7.
        const others = categories.filter(one => !this.isOfBusiness(one));
        // Has to come before setState, as workOf below reads the record that this call renews.
        if (member) this.applyBusinessUser(member);
        this.setState({
          ...workOf(this.businessUser),
          categories: [...categories.filter(this.isOfBusiness), ...others],
        });
      },
    );

  // What people do -------------------------------------------------------------------------------------------------------

  /** A manager may have changed the rest of her terms since she signed in: they are read anew, and only these two change. */
  private async saveWork(work: Work) {
    const [userId, businessId] = [application().getUser()?.id ?? null, this.business?.id ?? null];
    const api = ConnectionManager.getInstance(TeamApi);
    const now = await api.retrieveCurrentBusinessUser(userId, businessId);
    // Takes the whole set of terms by position: provider is fourth, seller ninth. Tip and
    // commission, right after seller, are booleans too, so a slip in the order can pass the type
    // check unseen.
    return api.businessUserUpdate(
      businessId,
      userId,
      now.role,
      work.provider,
      now.depositDuty,
      now.businessPercent,
      now.status,
      now.customRoleId ?? null,
      work.seller,
      now.tip ?? false,
      now.commission ?? false,
      now.shiftId ?? null,
    );
  }

  handleOnPressRole = async (role: Role) => {
    const { roleSaving, seller, provider } = this.state;
    const { work } = roles[role];
    // One saving at a time, and a press on the role already shown costs no request.
    if (roleSaving || isSame(work, { seller, provider })) return;
    // With no member record to save to, the choice lives in the state alone.
    if (!this.business || !this.businessUser) return this.setState(work);
    // The new role shows before the server answers. From seller, a press on "both" sets both
    // flags; if a request then fails, the catch puts back seller alone, from the values read at
    // the top.
    this.setState({ ...work, roleSaving: role });
    try {
      this.applyBusinessUser(await this.saveWork(work));
      this.setState({ roleSaving: null });
    } catch (failure) {
      error('UserCategoryView/handleOnPressRole', failure);
      this.setState({ seller, provider, roleSaving: null });
      this.dialogComponent.current?.present({ title: connectionErrorTitle(failure) });
    }
  };

  private applyBusinessUser(saved: BusinessUser) {
    this.businessUser = saved;
    const user = application().getUser();
    // Both ids have to match: the same person in another business keeps the role she has there.
    const isHers = (one: BusinessUser) => one.userId === saved.userId && one.businessId === saved.businessId;
    // Copies only the two flags, so an entry's other values stay as they are even where saved
    // brings different ones. A missing list gives null.
    const renewed = (members: BusinessUser[] | null) =>
      members?.map(one => (isHers(one) ? one.copyWith({ ...workOf(saved) }) : one)) ?? null;
    const members = renewed(user?.businessUsers ?? null);
    if (members) application().setBusinessUsers(members);
    const business = application().getBusinessById(saved.businessId);
    if (business) business.businessUsers = renewed(business.businessUsers);
  }

  handleOnPressCategory = (category: BusinessCategory) =>
    this.act(
      'UserCategoryView/handleOnPressCategory',
      () =>
        ConnectionManager.getInstance(BusinessApi).updateUserCategory(application().getUser()?.id ?? null, category.id),
      () => {
        application().setUserCategory(category);
        EventManager.getInstance().dispatchEvent(EventType.BUSINESS_USER_CHANGED, undefined);
        // Looked up after the session has been changed, with the business from construction as a
        // fallback.
        const business = application().getBusinessById(this.business?.id) ?? this.business;
        const { navigation } = this.props;
        // Only an administrator with a business goes to the launcher. Her role is read from the
        // record that loadData and saveWork renew.
        if (!business || this.businessUser?.role !== BusinessUserRole.ADMINISTRATOR)
          navigate(navigation, Screens.ONBOARDING_RESOLUTION);
        else
          navigate(navigation, Screens.ONBOARDING_LAUNCHER, {
            businessId: business.id,
            vehicleRequired: business.businessCategory?.vehicleRequired === true,
          });
      },
    );

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderRole = (role: Role) => {
    const { roleSaving, seller, provider } = this.state;
    // While one role is being saved, all three plates are locked, and only that one shows a
    // spinner in place of its mark.
    const { icon, color, work } = roles[role];
    return (
      <PlateRow
        key={role}
        icon={icon}
        color={color}
        title={texts[`trade_role_${role}`]}
        text={texts[`trade_role_${role}_text`]}
        selected={isSame(work, { seller, provider })}
        card
        disabled={roleSaving !== null}
        onPress={() => this.handleOnPressRole(role)}
        end={roleSaving === role ? <ActivityIndicator color={color} /> : undefined}
        testID={`user-category-role-${role}`}
      />
    );
  };

  /**
   * PlateRow draws an arrow when selected is undefined but an empty circle when it is false, so
   * "|| undefined" keeps the other trades looking like ways onward. The place is the index from
   * map, and zero gives the first row shown its own testID.
   */
  private renderCategory = (category: BusinessCategory, place: number) => (
    <PlateRow
      key={category.id}
      picture={<RemoteImage address={resourceAddress(category.getImage(), ResourceResizeType.SMALL)} />}
      color={category.getColor()}
      title={category.getName() ?? ''}
      selected={this.isOfBusiness(category) || undefined}
      onPress={() => this.handleOnPressCategory(category)}
      testID={place ? 'user-category-category-5' : 'user-category-category'}
    />
  );

  /** Whoever has just said what her business does need not say it again. */
  private renderContinue() {
    // Looks in the full list, not the filtered one, so typing in the search does not take the
    // button away.
    const own = this.state.categories.find(this.isOfBusiness);
    if (!own) return null;
    const onPress = () => this.handleOnPressCategory(own);
    return <ActionBar main={{ title: texts.word_continue, onPress, testID: 'user-category-continue' }} />;
  }

  override render() {
    const { categories, query } = this.state;
    const wanted = sanitizeTerm(query);
    // Both sides go through sanitizeTerm, so they are compared in the same form. A term that comes
    // out empty is contained in each name and leaves the list whole.
    const found = categories.filter(category => sanitizeTerm(category.getName() ?? '').includes(wanted));
    return this.frame(
      { title: texts.trade_title, back: true, testIDPrefix: 'user-category', backTestID: 'user-category-back' },
      <>
        <ScrollView
          style={this.theme.flex_1}
          contentContainerStyle={[this.theme.tablet_center, this.theme.pb24]}
          keyboardShouldPersistTaps="handled"
        >
          {categories.length > 0 && (
            <>
              <Section title={texts.trade_role} bare>
                <View style={{ gap: 12 }}>{(Object.keys(roles) as Role[]).map(this.renderRole)}</View>
              </Section>
              <Section title={texts.trade_category} bare>
                <SearchHeaderComponent
                  placeholder={texts.trade_search}
                  onChangeText={text => this.setState({ query: text })}
                  style={this.theme.mb12}
                  testIDPrefix="user-category"
                />
              </Section>
              <Section>{found.map(this.renderCategory)}</Section>
            </>
          )}
        </ScrollView>
        {this.renderContinue()}
      </>,
    );
  }
}

export default withAppearance(UserCategoryView);
