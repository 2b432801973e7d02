/*
 * Shows the open invitations, a card for joining an organization and one for founding one, and a
 * way to log out. The organizations and invitations are not in the state but are read from
 * `OrvaneOrganizationManager` at each render, so the view redraws itself when the membership event
 * arrives. As soon as there is a current organization, only a loading frame is drawn. The state
 * holds just the marked card and the refresh spinner.
 */
import { RefreshControl, ScrollView, Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { logout } from '@/foundation/texts/logout';
import { orvane } from '@/foundation/texts/orvanes/orvane';
import type { OrvaneOrganization } from '@/models/orvane/OrvaneOrganization';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { LoadingStatus } from '@/ui/dialogs/ContainerLoadingComponent';
import { getLogo } from '@/ui/parts/logos/getLogo';
import BottomSheetSafeAreaMarginComponent from '@/ui/sheets/BottomSheetSafeAreaMarginComponent';
import { explained } from './explained';
import InvitationCard from './InvitationCard';
import { OrvaneOrganizationManager } from './managers/OrvaneOrganizationManager';
import StartCard from './StartCard';

const texts = textsOf(logout, orvane);

/**
 * Narrows the screens to the two that a card can open, so the compiler refuses any other in
 * `chosen` or `renderCard`.
 */
type Way = typeof Screens.ORVANE_ORG_CREATE | typeof Screens.ORVANE_JOIN_ORGANIZATION;

/**
 * `flexGrow` lets short content fill the height while long content still scrolls. The cards stand
 * in a column by default, and `cards_wide` only turns that into a row.
 */
const styles = (colors: Palette) => ({
  content: { flexGrow: 1, alignItems: 'center', paddingVertical: 24 },
  title: {
    marginTop: 16,
    paddingHorizontal: 24,
    fontFamily: FontFamily.special_bold,
    fontSize: 22,
    textAlign: 'center',
    color: colors.primaryText,
  },
  subtitle: {
    marginTop: 4,
    marginBottom: 24,
    paddingHorizontal: 24,
    fontFamily: FontFamily.regular,
    fontSize: 15,
    lineHeight: 21,
    textAlign: 'center',
    color: colors.secondaryText,
  },
  cards: { gap: 12, paddingHorizontal: 24, paddingTop: 16 },
  cards_wide: { flexDirection: 'row' },
  leave: { height: 44, justifyContent: 'center', marginTop: 16, paddingHorizontal: 24 },
  leave_text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.secondaryAccent },
});

/** For whoever belongs to no organization yet: the invitations that wait for her, and the ways into one. */
class OrvaneGetStartedView extends ScreenComponent<ScreenProps, { chosen: Way | null; refreshing: boolean }> {
  /**
   * `chosen` is the card pressed last, or null if none is marked.
   */
  override state = { chosen: null as Way | null, refreshing: false };

  override componentDidMount() {
    // React does not notice a change inside the manager, so the redraw has to be forced; without
    // it an answered invitation could stay on the screen.
    this.listen('ORVANE_MEMBERSHIP_CHANGED', () => this.forceUpdate());
    // Clears the mark when she comes back from one of the two screens. `addListener` returns the
    // function that ends the subscription, and that is what goes into `releases`.
    this.releases.add(this.props.navigation.addListener('focus', () => this.setState({ chosen: null })));
  }

  /**
   * The new invitations are not passed on here: the last `setState` stops the spinner and causes
   * the render that reads them from the manager.
   */
  handleOnRefresh = async () => {
    this.setState({ refreshing: true });
    await OrvaneOrganizationManager.getInstance().renew();
    this.setState({ refreshing: false });
  };

  /**
   * Accepting and declining take the same path and differ only in `accepts`. Nothing navigates
   * from here; once the manager has a current organization, `render` changes to the loading frame
   * by itself.
   */
  handleOnAnswer = (organization: OrvaneOrganization, accepts: boolean) =>
    this.act('OrvaneGetStartedView/handleOnAnswer', () =>
      explained(OrvaneOrganizationManager.getInstance().answer(organization, accepts)),
    );

  /**
   * Only opens the question. The logout hangs on the positive button, so cancelling leaves the
   * session as it is.
   */
  handleOnPressLeave = () =>
    this.dialogComponent.current?.present({
      title: texts.logout_account,
      buttonPositiveTitle: texts.logout_action,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: () =>
        this.act('OrvaneGetStartedView/handleOnPressLeave', () => ApplicationManager.getInstance().logout()),
    });

  /**
   * `way` serves three ends: it is the mark to compare with, the screen to open and the source of
   * the test id, in which every underscore becomes a hyphen, so "a_b_c" gives "a-b-c". On a wide
   * screen each card gets an equal share of the row.
   */
  private renderCard(way: Way, icon: string, title: string, subtitle: string) {
    return (
      <View style={this.wide && this.theme.flex_1}>
        <StartCard
          icon={icon}
          title={title}
          subtitle={subtitle}
          selected={this.state.chosen === way}
          onPress={() => {
            // Marked before navigating, so the card shows the choice while the next screen opens.
            // The focus listener takes the mark away again.
            this.setState({ chosen: way });
            navigate(this.props.navigation, way, {});
          }}
          testID={way.replaceAll('_', '-')}
        />
      </View>
    );
  }

  override render() {
    // One instance serves the whole render, for the check of the current organization as well as
    // for the list of invitations.
    const organizations = OrvaneOrganizationManager.getInstance();
    // Her organization is about to open.
    if (organizations.getCurrentOrganization()) return this.frame(null, null, LoadingStatus.LOADING);
    // The colours decide which logo is used, and there may be none; then its place is simply left
    // out.
    const Logo = getLogo(this.colors);
    return this.frame(
      null,
      <ScrollView
        contentContainerStyle={this.styles.content}
        refreshControl={<RefreshControl refreshing={this.state.refreshing} onRefresh={this.handleOnRefresh} />}
      >
        <BottomSheetSafeAreaMarginComponent type="top" />
        {Logo && <Logo width={64} height={64} />}
        <Text style={this.styles.title} accessibilityRole="header">
          {texts.orvane_start_title}
        </Text>
        <Text style={this.styles.subtitle}>{texts.orvane_start_text}</Text>
        <View style={this.theme.tablet_center}>
          {organizations.getInvitations().map(organization => (
            <InvitationCard key={organization.id} organization={organization} onAnswer={this.handleOnAnswer} />
          ))}
          <View style={[this.styles.cards, this.wide && this.styles.cards_wide]}>
            {this.renderCard(
              Screens.ORVANE_JOIN_ORGANIZATION,
              'account-plus-outline',
              texts.orvane_join,
              texts.orvane_join_text,
            )}
            {this.renderCard(Screens.ORVANE_ORG_CREATE, 'sitemap', texts.orvane_found, texts.orvane_found_text)}
          </View>
        </View>
        <Touchable style={this.styles.leave} onPress={this.handleOnPressLeave} testID="orvane-get-started-logout">
          <Text style={this.styles.leave_text}>{texts.logout_action}</Text>
        </Touchable>
        <BottomSheetSafeAreaMarginComponent type="bottom" />
      </ScrollView>,
    );
  }
}

export default withAppearance(OrvaneGetStartedView, styles);
