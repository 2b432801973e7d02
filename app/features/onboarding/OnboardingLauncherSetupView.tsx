/*
 * Leads through a few questions about the work of a business and collects the launcher apps that
 * follow from the answers. One number, the step, decides what is seen: introduction, a question or
 * the summary. Answers, toggles and the sheet all change the same choice in the state, from which
 * switches, rows and summary are derived at each rendering. Nothing reaches the server before the
 * button of the summary is pressed; then the apps are stored, the business is read again and the
 * next screen opens.
 */
import React from 'react';
import { ScrollView, Text, View } from 'react-native';
import { BusinessApi } from '@/api/business';
import { ConnectionManager } from '@/api/ConnectionManager';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { launcher } from '@/foundation/texts/launcher';
import { onboardingLauncher } from '@/foundation/texts/onboardings/onboardingLauncher';
import type { LauncherApp } from '@/shell/launcher/launcherTable';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import { theme } from '@/ui/base/theme';
import ActionBar, { type Act } from '@/ui/controls/ActionBar';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';
import SwitchTabComponent from '@/ui/controls/SwitchTabComponent';
import { Icon } from '@/ui/parts/Icon';
import Section from '@/ui/parts/Section';
import { BackHandlerOverride } from '@/ui/sheets/BackHandlerOverride';
import LauncherAppSheet from './LauncherAppSheet';
import {
  addApp,
  addableLauncherSections,
  answer,
  type Choice,
  includedIdsOf,
  isRequiredLauncherApp,
  launcherAppCopy,
  launcherAppTitle,
  launcherQuestions,
  launcherQuestionText,
  launcherSectionsFor,
  questionApps,
  questionIsOn,
  questionsFor,
  removeApp,
  suggestedApps,
} from './launcherQuestions';
import { chosenAppsOf, readAgain } from './openingSteps';
import PlateRow from './PlateRow';

const texts = textsOf(launcher, onboardingLauncher);

interface Params {
  businessId?: number | null;
  vehicleRequired?: boolean;
}
/**
 * Holds the choice and the place in the questions together, so going back and forth loses no
 * answer.
 */
interface State extends Choice {
  /** Before the first question it introduces them; after the last one it sums up. */
  step: number;
}

/**
 * One below the first index, so the ordinary step forward from here lands on question 0.
 */
const INTRODUCTION = -1;
/**
 * `as const` keeps the colour names as literals, which lets them index the palette. The icons
 * serve as keys and must differ.
 */
const plates = [
  ['cart-plus', 'launcherBlue'],
  ['calendar-month-outline', 'launcherViolet'],
  ['point-of-sale', 'launcherTeal'],
  ['package-variant-closed', 'launcherEmerald'],
  ['account-multiple-outline', 'launcherPink'],
] as const;

const styles = (colors: Palette) => ({
  head: { ...theme(colors).tablet_center, gap: 8, paddingHorizontal: 24, paddingTop: 24, paddingBottom: 16 },
  plates: { flexDirection: 'row', gap: 12, marginBottom: 16 },
  plate: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center', borderRadius: 8 },
  title: { fontFamily: FontFamily.special_bold, fontSize: 24, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 16, lineHeight: 23, color: colors.secondaryText },
  badge: { paddingHorizontal: 12, fontFamily: FontFamily.medium, fontSize: 15, color: colors.secondaryText },
});

/** Asks what a new business works with, so that its launcher holds that and nothing else. */
class OnboardingLauncherSetupView extends ScreenComponent<ScreenProps<Params>, State> {
  /** Whoever takes the opening up again comes here without its number. */
  private business =
    ApplicationManager.getInstance().getBusinessById(this.props.route.params?.businessId) ??
    ApplicationManager.getInstance().getBusiness();
  /**
   * Field initializers run from top to bottom, and those below build on the ones above: business,
   * category, booking, questions, state. Moving one up would make it read `undefined`.
   */
  private category = this.business?.businessCategory ?? null;
  /**
   * Whether the user is a provider in this business. Comparing with `true` turns a missing user,
   * membership or flag into `false`.
   */
  private isBooked =
    ApplicationManager.getInstance()
      .getUser()
      ?.getBusinessUser(this.business?.id ?? null)?.provider === true;
  /**
   * Worked out once, so the step stays a valid index into the same list while the screen lives.
   */
  private questions = questionsFor(this.category, this.isBooked);
  private sheet = React.createRef<InstanceType<typeof LauncherAppSheet>>();
  /**
   * Apps chosen earlier win over suggestions. As `??` looks at `null` and `undefined` alone, an
   * empty earlier choice stays empty. Required apps are taken out of it, since the sheet does not
   * let anybody remove them once included.
   */
  override state: State = {
    step: INTRODUCTION,
    chosenIds:
      (this.business && chosenAppsOf(this.business)?.filter(id => !isRequiredLauncherApp(id))) ??
      suggestedApps(this.category, this.isBooked),
    extraIds: [],
    removedIds: [],
  };

  // What people do -------------------------------------------------------------------------------------------------------

  private next = () => this.setState(({ step }) => ({ step: step + 1 }));

  /**
   * From the introduction it leaves the screen, otherwise it goes one step back. `Math.min` covers
   * a step beyond the summary, as after a fast double press: with 5 questions, step 6 gives 5 - 1
   * = 4, the last question. Question 0 gives -1, the introduction.
   */
  handleOnBack = () => {
    if (this.state.step <= INTRODUCTION) this.props.navigation.goBack();
    else this.setState(({ step }) => ({ step: Math.min(step, this.questions.length) - 1 }));
  };

  /**
   * Takes the apps of all questions, also of those this business would not be asked, and jumps to
   * the summary. Earlier removals are cleared so that they do not hold any back. Going back from
   * there leads to the last question.
   */
  handleOnPressAll = () =>
    this.setState({
      step: this.questions.length,
      chosenIds: launcherQuestions().flatMap(({ appIds }) => appIds),
      removedIds: [],
    });

  /**
   * Answers for all apps of the question at once.
   */
  handleOnPressAnswer = (isYes: boolean) => {
    // There is no question at the introduction or the summary, and then nothing changes.
    const question = this.questions[this.state.step];
    if (question) this.setState(choice => answer(choice, question.appIds, isYes));
  };

  /**
   * The same as answering a question that has one app: chosen becomes no, not chosen becomes yes.
   * Reading `choice` inside the update keeps two quick presses apart.
   */
  handleOnPressToggle = (id: string) => this.setState(choice => answer(choice, [id], !choice.chosenIds.includes(id)));

  /**
   * The sheet gets the state at opening, but its answer is applied to the choice as it stands when
   * it comes.
   */
  handleOnPressApp = (app: LauncherApp) =>
    this.sheet.current?.present({ app, isIncluded: includedIdsOf(this.state).includes(app.id) }, isWanted =>
      this.setState(choice => (isWanted ? addApp(choice, app.id) : removeApp(choice, app.id))),
    );

  /**
   * The one way onward, whether something was saved or not.
   */
  private goOn = () => navigate(this.props.navigation, Screens.ONBOARDING_RESOLUTION);

  /**
   * Expects the finished list of ids, not the choice they come from.
   */
  saveApps = (apps: readonly string[]) => {
    const businessId = this.business?.id;
    // Without a business there is nowhere to store the apps, and an empty list is not sent; both
    // go straight on.
    if (!businessId || !apps.length) return this.goOn();
    this.act(
      'OnboardingLauncherSetupView/saveApps',
      async () => {
        await ConnectionManager.getInstance(BusinessApi).seedOnboardingLauncher(businessId, apps);
        // Follows the awaited write, so that the reading can bring back what was just stored.
        await readAgain(businessId);
      },
      this.goOn,
    );
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderHead(title: string, text: string) {
    return (
      <>
        <Text style={this.styles.title} accessibilityRole="header">
          {title}
        </Text>
        <Text style={this.styles.text}>{text}</Text>
      </>
    );
  }

  /**
   * The plates are decoration and hidden from screen readers. The link below skips the questions;
   * the main button starts them.
   */
  private renderIntroduction() {
    return (
      <View style={this.styles.head}>
        <View style={this.styles.plates} aria-hidden>
          {plates.map(([icon, color]) => (
            <View key={icon} style={[this.styles.plate, { backgroundColor: this.colors[color] }]}>
              <Icon name={icon} size={26} color={this.colors.textOnDark} />
            </View>
          ))}
        </View>
        {this.renderHead(texts.onboarding_launcher_intro_title, texts.onboarding_launcher_intro_text)}
        <LinkButtonComponent
          title={texts.onboarding_launcher_all}
          onPress={this.handleOnPressAll}
          style={{ alignSelf: 'flex-start', marginTop: 16 }}
          testID="onboarding-launcher-all"
        />
      </View>
    );
  }

  /**
   * Shared by the questions and the summary. In a question `selected` shows the choice and a press
   * toggles it; in the summary it is left out and a press opens the sheet. An unknown colour key
   * falls back to the primary accent.
   */
  private renderApp(
    app: LauncherApp,
    { selected, onPress, testID }: { selected?: boolean; onPress: () => void; testID: string },
  ) {
    return (
      <PlateRow
        key={app.id}
        icon={app.icon}
        color={this.colors[app.colorKey] ?? this.colors.primaryAccent}
        title={launcherAppTitle(app)}
        text={launcherAppCopy(app.id, false)}
        selected={selected}
        onPress={onPress}
        testID={testID}
      />
    );
  }

  /**
   * The switch answers for the whole group, the rows for single apps. Both change the same list,
   * and the switch reads its position from it, so toggling rows can move the switch.
   */
  private renderQuestion(step: number) {
    // `step` must be a valid index here; `render` sees to that before it calls.
    const { titleKey, textKey, appIds } = this.questions[step];
    return (
      <>
        <View style={this.styles.head}>
          {this.renderHead(launcherQuestionText(titleKey), launcherQuestionText(textKey))}
          <SwitchTabComponent
            leftOption={{
              label: texts.onboarding_launcher_yes,
              icon: 'check',
              value: true,
              testID: 'onboarding-launcher-yes',
            }}
            rightOption={{
              label: texts.onboarding_launcher_no,
              icon: 'close',
              value: false,
              testID: 'onboarding-launcher-no',
            }}
            value={questionIsOn(this.state, appIds)}
            onChange={this.handleOnPressAnswer}
            flush
            style={{ marginTop: 16 }}
          />
        </View>
        <Section>
          {questionApps(appIds).map(app =>
            this.renderApp(app, {
              selected: this.state.chosenIds.includes(app.id),
              onPress: () => this.handleOnPressToggle(app.id),
              testID: `onboarding-launcher-choice-${app.id}`,
            }),
          )}
        </Section>
      </>
    );
  }

  /**
   * Draws the included and the addable apps alike. The prefix keeps their test ids apart.
   */
  private renderSections(sections: ReturnType<typeof launcherSectionsFor>, testID: string) {
    return sections.map(({ section, apps }) => (
      <Section key={section.id} title={texts[section.titleKey]}>
        {apps.map(app =>
          this.renderApp(app, { onPress: () => this.handleOnPressApp(app), testID: `${testID}-${app.id}` }),
        )}
      </Section>
    ));
  }

  private renderSummary() {
    const included = includedIdsOf(this.state);
    // Gets the full list, required apps included, to work out what can still be added.
    const addable = addableLauncherSections(included);
    // Shows only what can be decided: no required apps and none that `questionApps` does not find.
    // This narrows the display alone; saving uses the full list.
    const own = included.filter(id => !isRequiredLauncherApp(id) && questionApps([id]).length);
    return (
      <>
        <View style={this.styles.head}>
          {this.renderHead(texts.onboarding_launcher_summary_title, texts.onboarding_launcher_summary_text)}
        </View>
        {this.renderSections(launcherSectionsFor(own), 'onboarding-launcher-app')}
        {addable.length > 0 && (
          <>
            <View style={this.styles.head}>
              <Text style={this.styles.text} accessibilityRole="header">
                {texts.onboarding_launcher_add}
              </Text>
            </View>
            {this.renderSections(addable, 'onboarding-launcher-add')}
          </>
        )}
      </>
    );
  }

  /**
   * With 5 questions, steps -1 to 4 lead one step further each, and step 5 is the first whose
   * button saves.
   */
  private getAct(): Act {
    const { step } = this.state;
    if (step === INTRODUCTION)
      return { title: texts.onboarding_launcher_start, onPress: this.next, testID: 'onboarding-launcher-start' };
    if (step < this.questions.length)
      return { title: texts.word_continue, onPress: this.next, testID: 'onboarding-launcher-next' };
    return {
      title: texts.word_continue,
      // The list is worked out at the press, after the last change in the sheet.
      onPress: () => this.saveApps(includedIdsOf(this.state)),
      testID: 'onboarding-launcher-continue',
    };
  }

  override render() {
    const { step } = this.state;
    const isQuestion = step > INTRODUCTION && step < this.questions.length;
    // People count from one: step 0 of 5 questions reads "1 / 5". Elsewhere the text is empty and
    // the header gets no badge.
    const badge = isQuestion ? `${step + 1} / ${this.questions.length}` : '';
    // The step as key makes React build a new scroll view each time, so a question does not open
    // scrolled down like the one before. The back key is taken over past the introduction only.
    // The sheet stands outside the scroll view, so its ref survives a change of step.
    return this.frame(
      {
        title: texts.onboarding_launcher_title,
        back: true,
        onPressClose: this.handleOnBack,
        rightButton: badge ? () => <Text style={this.styles.badge}>{badge}</Text> : undefined,
        testIDPrefix: 'onboarding-launcher',
        backTestID: 'onboarding-launcher-back',
      },
      <>
        {step > INTRODUCTION && <BackHandlerOverride onBackPress={this.handleOnBack} />}
        <ScrollView
          key={step}
          style={this.theme.flex_1}
          contentContainerStyle={[this.theme.tablet_center, this.theme.pb24]}
        >
          {step === INTRODUCTION && this.renderIntroduction()}
          {isQuestion && this.renderQuestion(step)}
          {step >= this.questions.length && this.renderSummary()}
        </ScrollView>
        <ActionBar main={this.getAct()} />
        <LauncherAppSheet ref={this.sheet} />
      </>,
    );
  }
}

export default withAppearance(OnboardingLauncherSetupView, styles);
