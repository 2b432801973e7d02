import React from 'react';
import { ScrollView, Text, View } from 'react-native';
import DeviceRoleRows from '@/features/access/DeviceRoleRows';
import { PaymentManager } from '@/features/payments/PaymentManager';
import { OrderManager } from '@/features/sale/order/OrderManager';
import { EventManager, EventType } from '@/foundation/EventManager';
import { home } from '@/foundation/texts/home';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { logout } from '@/foundation/texts/logout';
import type { User } from '@/models/accounts/User';
import { UserLanguage } from '@/models/accounts/UserDetail';
import type { Business } from '@/models/business/Business';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import { AppearanceManager, ApplicationTheme } from '@/ui/base/AppearanceManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent } from '@/ui/base/ScreenComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';
import SwitchTabComponent from '@/ui/controls/SwitchTabComponent';
import { Touchable } from '@/ui/controls/Touchable';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import { Icon } from '@/ui/parts/Icon';
import styles from './HomeView.styles';

const texts = textsOf(home, logout);

/** Everybody finds her own language by its own name. */
const languages: Record<UserLanguage, string> = {
  [UserLanguage.ENGLISH]: 'English',
  [UserLanguage.SPANISH]: 'Español',
  [UserLanguage.CATALAN]: 'Català',
  [UserLanguage.CHINESE]: '中文',
};

const greeting = () => {
  const hour = new Date().getHours();
  if (hour < 5 || hour >= 19) return texts.home_evening;
  return hour < 12 ? texts.home_morning : texts.home_afternoon;
};

/** The first screen after the sign-in: who works where, the way to work, and how this device looks and speaks. */
class HomeView extends ScreenComponent {
  private sheet = React.createRef<InstanceType<typeof ActionSheet>>();

  override componentDidMount() {
    // From here people are led back to card payments that were interrupted.
    PaymentManager.getInstance().registerNavigationForRecovery(this.props.navigation);
    this.listen(EventType.USER_LOAD_SOFT, () => this.forceUpdate());
  }

  handleOnPressSale = () => {
    const application = ApplicationManager.getInstance();
    OrderManager.getInstance().initializeForSale(application.getUser(), application.getBusiness());
    navigate(this.props.navigation, Screens.ORDER_SALE);
  };

  handleOnPressBusiness = () => {
    const application = ApplicationManager.getInstance();
    this.sheet.current?.present({
      title: texts.home_business,
      actions: (application.getUser()?.businesses ?? []).map(business => ({
        title: business.name ?? '',
        icon: 'storefront-outline',
        selected: business.id === application.getBusiness()?.id,
        onPress: () => this.changeBusiness(business),
      })),
    });
  };

  private changeBusiness = ({ id }: Business) =>
    this.act(
      'HomeView/changeBusiness',
      async () => {
        const application = ApplicationManager.getInstance();
        const left = application.getBusiness()?.id;
        try {
          await application.setDefaultBusinessId(id);
          await application.initializeSession();
        } catch (failure) {
          // What is sold next must not go to a business whose name is not on the screen.
          await application.setDefaultBusinessId(left);
          throw failure;
        }
      },
      () => EventManager.getInstance().dispatchEvent(EventType.NAVIGATION_STATE_REFRESHED),
    );

  handleOnPressLanguage = () =>
    this.sheet.current?.present({
      title: texts.home_language,
      actions: Object.values(UserLanguage).map(language => ({
        title: languages[language],
        selected: language === ApplicationManager.getInstance().getLanguage(),
        onPress: () => ApplicationManager.getInstance().setLanguage(language),
      })),
    });

  handleOnPressLogout = () =>
    this.dialogComponent.current?.present({
      title: texts.home_logout_question,
      buttonPositiveTitle: texts.logout_action,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: () => this.act('HomeView/handleOnPressLogout', ApplicationManager.getInstance().logout),
    });

  renderBusiness(user: User, business: Business) {
    const role = texts.getString(`home_role_${user.getBusinessUser(business.id)?.role}`);
    const several = (user.businesses?.length ?? 0) > 1;
    const content = (
      <>
        <AvatarComponent size={52} source={business.getImage()} initials={business.getInitials()} />
        <View style={this.styles.business_texts}>
          <Text style={this.styles.business_text} numberOfLines={2} testID="home-business-name">
            {business.name}
          </Text>
          {role && <Text style={this.styles.role_text}>{role}</Text>}
        </View>
        {several && <Icon name="unfold-more-horizontal" color={this.colors.iconSecondary} />}
      </>
    );
    if (!several) return <View style={this.styles.business}>{content}</View>;
    return (
      <Touchable
        style={this.styles.business}
        accessibilityLabel={`${texts.home_business}: ${business.name}`}
        onPress={this.handleOnPressBusiness}
        testID="home-business"
      >
        {content}
      </Touchable>
    );
  }

  renderWork(user: User) {
    const business = ApplicationManager.getInstance().getBusiness();
    return (
      <View style={this.styles.card}>
        {business ? (
          this.renderBusiness(user, business)
        ) : (
          <Text style={this.styles.alone_text}>{fillText(texts.home_no_business, { email: user.email ?? '' })}</Text>
        )}
        {business && canOpen(Screens.ORDER_SALE) && (
          <ButtonComponent
            title={texts.home_sale}
            onPress={this.handleOnPressSale}
            style={this.styles.sale}
            testID="home-sale"
          />
        )}
      </View>
    );
  }

  renderSettings() {
    return (
      <View style={this.styles.settings}>
        <SwitchTabComponent
          leftOption={{ label: texts.home_look_light, icon: 'white-balance-sunny', value: ApplicationTheme.LIGHT }}
          rightOption={{ label: texts.home_look_dark, icon: 'weather-night', value: ApplicationTheme.DARK }}
          value={AppearanceManager.getInstance().getApplicationTheme()}
          onChange={theme => AppearanceManager.getInstance().setApplicationTheme(theme)}
          style={this.styles.look}
          testID="home-look"
        />
        <OptionRowComponent
          icon="translate"
          title={texts.home_language}
          subtitle={languages[ApplicationManager.getInstance().getLanguage()]}
          onPress={this.handleOnPressLanguage}
          testID="home-language"
        />
        <DeviceRoleRows navigation={this.props.navigation} />
        <LinkButtonComponent
          title={texts.logout_action}
          onPress={this.handleOnPressLogout}
          style={this.styles.logout}
          titleStyle={this.styles.logout_text}
          testID="home-logout"
        />
      </View>
    );
  }

  override render() {
    const user = ApplicationManager.getInstance().getUser();
    return this.frame(
      { logo: 'current', testIDPrefix: 'home' },
      <ScrollView contentContainerStyle={this.styles.scroll_content}>
        {user && (
          <View style={this.styles.container} testID="home">
            <Text style={this.styles.greeting_text}>{greeting()}</Text>
            <Text style={this.styles.name_text} accessibilityRole="header" testID="home-name">
              {user.getFullName() || user.email?.split('@')[0]}
            </Text>
            {this.renderWork(user)}
            {this.renderSettings()}
          </View>
        )}
        <ActionSheet ref={this.sheet} testID="home-choice" />
      </ScrollView>,
    );
  }
}

export default withAppearance(HomeView, styles);
