/*
 * Puts the two ways into the application before a newcomer: opening a business or joining one.
 * Invitations that wait for her stand above the two cards, and the user is read again on arrival
 * so that new ones can turn up. Accepting an invitation answers it and moves on; opening one leads
 * to the waiting screen. The base class brings the page around the choices, while this class
 * supplies its name, its cards and its handlers.
 */
import React from 'react';
import { ScrollView, Text, View } from 'react-native';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import { themeColors } from '@/foundation/palette';
import { businessOpening } from '@/foundation/texts/businesses/businessOpening';
import { home } from '@/foundation/texts/home';
import { textsOf } from '@/foundation/texts/Localization';
import { BusinessType } from '@/models/business/Business';
import { type BusinessUser, BusinessUserStatus } from '@/models/team/BusinessUser';
import { device } from '@/platform/device';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import Section from '@/ui/parts/Section';
import { BegunBusiness } from './BegunBusiness';
import { answerInvitation, invitationRows } from './join/invitations';
import { moveOn, readAgain } from './openingSteps';

const texts = textsOf(businessOpening, home);

/**
 * The numbers depend on each other. The content is 880 wide with a padding of 24 on either side,
 * which leaves 880 - 48 = 832 for the cards, hence the width of the invitations. The dot is 8 high
 * in a line of 22, so a top margin of (22 - 8) / 2 = 7 centres it on the first line of its point.
 * Change one and the other has to follow.
 */
const styles = (colors: Palette) => ({
  /** Its panel is as wide as the cards below. */
  invitations: { ...theme(colors).tablet_center, maxWidth: 832 },
  content: { ...theme(colors).tablet_center, maxWidth: 880, padding: 24, gap: 24 },
  question: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  cards: { gap: 16 },
  cards_wide: { flexDirection: 'row' },
  card: {
    padding: 16,
    gap: 12,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 8,
  },
  card_wide: { flex: 1 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  plate: { width: 52, height: 52, alignItems: 'center', justifyContent: 'center', borderRadius: 8 },
  texts: { flex: 1, gap: 2 },
  title: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  subtitle: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  point: { flexDirection: 'row', gap: 12 },
  dot: { width: 8, height: 8, marginTop: 7, borderRadius: 4 },
  point_text: { flex: 1, fontFamily: FontFamily.regular, fontSize: 15, lineHeight: 22, color: colors.primaryText },
});

/**
 * What one card shows and does. `testID` also serves as the React key and `color` fills both the
 * plate behind the icon and the dots of the points.
 */
interface Choice {
  testID: string;
  icon: string;
  color: string;
  title: string;
  subtitle: string;
  points: string[];
  onPress: () => void;
}

/** A newcomer says whether she opens a business or works for one. */
class BusinessDecisionView extends BegunBusiness {
  /**
   * The name and test id under which the base class knows this page.
   */
  about() {
    return { name: 'BusinessDecisionView', testID: 'business-decision' };
  }

  /** Somebody may have invited her while she said who she is. The page does not wait for it. */
  override componentDidMount() {
    // The base class has its own work on mounting, which an override would otherwise replace.
    super.componentDidMount();
    // No business id is passed, as she may not have one yet. The promise is not awaited, so its
    // failure has to be caught here; it is logged and the page stays usable with what is known
    // already.
    readAgain().catch(failure => error('BusinessDecisionView/componentDidMount', failure));
  }

  /**
   * Sends the answer ACTIVE for this invitation and hands `moveOn` over as the step that follows
   * it. An arrow field keeps `this` when the handler is passed on to the rows.
   */
  private handleOnPressAccept = (invitation: BusinessUser) =>
    this.act(
      'BusinessDecisionView/handleOnPressAccept',
      () => answerInvitation(invitation, BusinessUserStatus.ACTIVE),
      moveOn,
    );

  /**
   * The member travels in serialized form, as a route parameter, and not as a model object.
   */
  private handleOnPressInvitation = (member: BusinessUser) =>
    navigate(this.props.navigation, Screens.BUSINESS_JOIN_WAITING, { businessUserSerialized: member.getSerialized() });

  /**
   * A business begun earlier is taken up again through its id. With id 42 the parameters are the
   * type and `businessId: 42`; with no business the spread adds nothing, the key is absent, and
   * the form starts on a new one.
   */
  handleOnPressBusinessRegister = () => {
    const businessId = ApplicationManager.getInstance().getBusiness()?.id;
    navigate(this.props.navigation, Screens.BUSINESS_INFORMATION, {
      businessType: BusinessType.REGISTERED,
      ...(businessId && { businessId }),
    });
  };

  handleOnPressJoin = () => navigate(this.props.navigation, Screens.BUSINESS_JOIN);

  /**
   * A function and not a finished list, so the cards are put together at each rendering. The order
   * here is the order on the screen, and each `testID` must differ from the others because it
   * becomes a key.
   */
  private choices = (): Choice[] => [
    {
      testID: 'business-decision-control-2',
      icon: 'storefront-outline',
      color: themeColors.launcherBlue,
      title: texts.business_register,
      subtitle: texts.business_register_text,
      points: [texts.business_register_point_1, texts.business_register_point_2],
      onPress: this.handleOnPressBusinessRegister,
    },
    {
      testID: 'business-decision-join',
      icon: 'account-group',
      color: themeColors.launcherTeal,
      title: texts.business_join,
      subtitle: texts.business_join_text,
      points: [texts.business_join_point_1, texts.business_join_point_2],
      onPress: this.handleOnPressJoin,
    },
  ];

  /**
   * Passed to `map` without a wrapper, which works because an arrow field keeps `this`. On a
   * tablet the card takes an equal share of the row; elsewhere the style is `false`, which React
   * Native ignores. Points are keyed by their text, so two points of one card must not read the
   * same.
   */
  private renderChoice = ({ testID, icon, color, title, subtitle, points, onPress }: Choice) => (
    <Touchable
      key={testID}
      style={[this.styles.card, device.profile().tablet && this.styles.card_wide]}
      onPress={onPress}
      accessibilityLabel={`${title}. ${subtitle}`}
      testID={testID}
    >
      <View style={this.styles.head}>
        <View style={[this.styles.plate, { backgroundColor: color }]}>
          <Icon name={icon} size={28} color={this.colors.textOnDark} />
        </View>
        <View style={this.styles.texts}>
          <Text style={this.styles.title}>{title}</Text>
          <Text style={this.styles.subtitle}>{subtitle}</Text>
        </View>
      </View>
      {points.map(point => (
        <View key={point} style={this.styles.point}>
          <View style={[this.styles.dot, { backgroundColor: color }]} />
          <Text style={this.styles.point_text}>{point}</Text>
        </View>
      ))}
    </Touchable>
  );

  /**
   * Builds the rows anew from the current user at each rendering, so an invitation that arrives
   * with the reading on mount shows up at the next one.
   */
  private renderInvitations() {
    const rows = invitationRows(ApplicationManager.getInstance().getUser(), {
      join: this.handleOnPressAccept,
      open: this.handleOnPressInvitation,
    });
    // With no rows this yields `false`, for which React draws nothing, so no empty section with a
    // heading appears. Comparing with 0 matters: a bare `rows.length` would yield the number 0,
    // which React Native cannot draw outside a text.
    return (
      rows.length > 0 && (
        <View style={this.styles.invitations}>
          <Section title={texts.home_crew_pending}>
            {rows.map(row => (
              <React.Fragment key={row.getKey()}>{row.renderComponent()}</React.Fragment>
            ))}
          </Section>
        </View>
      )
    );
  }

  /**
   * Invitations come first, then the question with its cards, then the way out. The last link
   * calls `moveOn` directly and saves nothing. `cards_wide` and `card_wide` hang on the same
   * tablet check and belong together: the first sets the cards side by side, the second shares out
   * the width.
   */
  renderChoices() {
    return (
      <ScrollView>
        {this.renderInvitations()}
        <View style={this.styles.content}>
          <Text style={this.styles.question}>{texts.business_decision_choice}</Text>
          <View style={[this.styles.cards, device.profile().tablet && this.styles.cards_wide]}>
            {this.choices().map(this.renderChoice)}
          </View>
          {/* Whoever is about to be invited may as well wait at home. */}
          <LinkButtonComponent
            title={texts.business_decision_later}
            onPress={moveOn}
            testID="business-decision-later"
          />
        </View>
      </ScrollView>
    );
  }

  override render() {
    return this.renderPage({ back: true });
  }
}

export default withAppearance(BusinessDecisionView, styles);
