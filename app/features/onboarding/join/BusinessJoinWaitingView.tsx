/*
 * Shows one membership that is invited, requested or declined, and offers what can be done about
 * it. The route brings the membership as it was when the screen was opened, while its status is
 * read from the session's user at each render. Events about memberships or the user make the
 * screen look again: once the status is active it leaves, otherwise it draws itself anew. Answers
 * and withdrawals both go through decide, which sends the decision, tells the others and then
 * leaves or goes back.
 */
import { ScrollView, Text, View } from 'react-native';
import { EventManager, EventType } from '@/foundation/EventManager';
import type { Palette } from '@/foundation/palette';
import { businessOpening } from '@/foundation/texts/businesses/businessOpening';
import { home } from '@/foundation/texts/home';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { type BusinessUserSerialized, BusinessUserStatus } from '@/models/team/BusinessUser';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import { theme } from '@/ui/base/theme';
import ActionBar from '@/ui/controls/ActionBar';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';
import ResourceImageComponent from '@/ui/parts/ResourceImageComponent';
import { ResourceResizeType } from '@/ui/parts/ResourceResizeType';
import { moveOn } from '../openingSteps';
import { answerInvitation } from './invitations';

const texts = textsOf(businessOpening, home);
/**
 * A function rather than a constant, so the manager is asked for at each use and not while the
 * module loads.
 */
const application = () => ApplicationManager.getInstance();
const { ACTIVE, DECLINED, INVITED, REQUESTED } = BusinessUserStatus;

const styles = (colors: Palette) => ({
  content: {
    ...theme(colors).tablet_center,
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    padding: 24,
  },
  picture: {
    width: 150,
    height: 150,
    marginBottom: 16,
    borderWidth: 1,
    borderColor: colors.primaryContent,
    borderRadius: 16,
  },
  name: { fontFamily: FontFamily.special_bold, fontSize: 20, textAlign: 'center', color: colors.primaryText },
  state: { fontFamily: FontFamily.regular, fontSize: 16, textAlign: 'center', color: colors.primaryText },
  text: {
    width: 300,
    fontFamily: FontFamily.regular,
    fontSize: 16,
    lineHeight: 22,
    textAlign: 'center',
    color: colors.secondaryText,
  },
  link: { marginTop: 16 },
});

/** How a request to join, or an invitation, stands. Whoever waits here gets in as soon as a manager accepts. */
class BusinessJoinWaitingView extends ScreenComponent<ScreenProps<{ businessUserSerialized: BusinessUserSerialized }>> {
  /**
   * Read once, when the screen is created, and it throws if the route came without params. Only
   * the business and its id are taken from it for display and lookup; its own status may be out of
   * date.
   */
  private given = this.props.route.params!.businessUserSerialized.deserialize();

  /** As it is now; one that is gone from her memberships was declined. */
  private get status() {
    // Matched by the id of the business, not of the membership. Without a user or a list of
    // memberships the search gives undefined as well, which reads as declined.
    const now = application()
      .getUser()
      ?.businessUsers?.find(({ businessId }) => businessId === this.given.businessId);
    return now ? now.status : DECLINED;
  }

  override componentDidMount() {
    // The status is a getter over the session and not React state, so nothing would be drawn again
    // without forceUpdate. The user must have been reloaded before either event goes out, or the
    // old status is read once more.
    for (const event of [EventType.BUSINESS_USER_CHANGED, EventType.USER_LOAD_SOFT] as const)
      this.listen(event, () => (this.status === ACTIVE ? this.leave() : this.forceUpdate()));
  }

  /** To where she has opened it, and may answer or begin otherwise. */
  private goBack = () => {
    if (this.props.navigation.canGoBack()) this.props.navigation.goBack();
    else moveOn();
  };

  /**
   * Leaving can be asked for twice: by decide, and by the listener that hears the event decide
   * sends. Without this flag the second call would go back one screen too far and move on again.
   */
  private hasLeft = false;
  private leave = () => {
    if (this.hasLeft) return;
    this.hasLeft = true;
    // Unlike goBack above, which does one or the other, this steps back where it can and then
    // moves on in either case.
    if (this.props.navigation.canGoBack()) this.props.navigation.goBack();
    moveOn();
  };

  /**
   * Binds the status first and returns the handler, so that buttons and the dialog can each be
   * given their own answer.
   */
  private decide = (status: BusinessUserStatus) => () =>
    this.act(
      'BusinessJoinWaitingExpressView/decide',
      () => answerInvitation(this.given, status),
      () => {
        // answerInvitation has reloaded the user by now, so whoever hears this and reads the
        // session finds the new status.
        EventManager.getInstance().dispatchEvent(EventType.BUSINESS_USER_CHANGED, undefined);
        if (status === ACTIVE) this.leave();
        else this.goBack();
      },
    );

  /**
   * Withdrawing a request sends the same DECLINED as turning down an invitation, but only after
   * the dialog is confirmed.
   */
  handleOnPressWithdraw = () =>
    this.dialogComponent.current?.present({
      title: texts.business_waiting_withdraw_question,
      buttonPositiveTitle: texts.business_waiting_withdraw,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: this.decide(DECLINED),
    });

  /**
   * Gives the line on how it stands and the explanation under it. For an invitation the
   * explanation is empty, and render then leaves that paragraph out.
   */
  private wordsOf(status: BusinessUserStatus | null, name: string): [state: string, text: string] {
    if (status === INVITED) return [fillText(texts.home_join, { name }), ''];
    if (status === REQUESTED) return [texts.business_waiting, fillText(texts.business_waiting_text, { name })];
    return [fillText(texts.business_waiting_declined, { name }), texts.business_waiting_declined_text];
  }

  /**
   * Only an invitation has two answers. Otherwise there is one button to close, and it runs leave,
   * so it moves on too, while the back button in the header only goes back where it can.
   */
  private renderActs(status: BusinessUserStatus | null) {
    if (status === INVITED)
      return (
        <ActionBar
          main={{ title: texts.home_join_accept, onPress: this.decide(ACTIVE), testID: 'business-waiting-accept' }}
          other={{ title: texts.home_join_decline, onPress: this.decide(DECLINED), testID: 'business-waiting-decline' }}
        />
      );
    return <ActionBar main={{ title: texts.word_close, onPress: this.leave, testID: 'business-waiting-close' }} />;
  }

  override render() {
    const { business } = this.given;
    // Read once for the whole render, so that the words, the link to withdraw and the buttons
    // agree with each other.
    const { status } = this;
    const name = business?.name ?? '';
    const [state, text] = this.wordsOf(status, name);
    return this.frame(
      {
        title: texts.business_join,
        back: true,
        onPressClose: this.goBack,
        testIDPrefix: 'business-waiting',
        backTestID: 'business-waiting-back',
      },
      <>
        <ScrollView style={this.theme.flex_1} contentContainerStyle={this.styles.content}>
          <ResourceImageComponent
            source={business?.getImage()}
            placeholderIcon="storefront-outline"
            resourceSizeType={ResourceResizeType.MEDIUM}
            contentStyle={this.styles.picture}
          />
          <Text style={this.styles.name} accessibilityRole="header">
            {name}
          </Text>
          <View aria-live="polite">
            <Text style={this.styles.state}>{state}</Text>
          </View>
          {!!text && <Text style={this.styles.text}>{text}</Text>}
          {status === REQUESTED && (
            <LinkButtonComponent
              title={texts.business_waiting_withdraw}
              onPress={this.handleOnPressWithdraw}
              style={this.styles.link}
              testID="business-waiting-withdraw"
            />
          )}
        </ScrollView>
        {this.renderActs(status)}
      </>,
    );
  }
}

export default withAppearance(BusinessJoinWaitingView, styles);
