/*
 * Shows a single launcher app in a sheet, with its icon, a lead and a longer text, and lets
 * somebody add or remove it. Whoever opens the sheet passes the app and whether it is included at
 * that moment. The button answers `true` for wanted and `false` for unwanted; the sheet itself
 * changes no list.
 */
import { ScrollView, Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { onboardingLauncher } from '@/foundation/texts/onboardings/onboardingLauncher';
import type { LauncherApp } from '@/shell/launcher/launcherTable';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ActionBar from '@/ui/controls/ActionBar';
import { Icon } from '@/ui/parts/Icon';
import { isRequiredLauncherApp, launcherAppCopy, launcherAppTitle } from './launcherQuestions';

const texts = textsOf(onboardingLauncher);

/**
 * What the opener passes in. `isIncluded` is the state at opening and decides which button
 * appears.
 */
interface Shown {
  app: LauncherApp;
  isIncluded: boolean;
}

const styles = (colors: Palette) => ({
  content: { alignItems: 'center', gap: 12, paddingHorizontal: 24, paddingVertical: 24 },
  plate: { width: 72, height: 72, alignItems: 'center', justifyContent: 'center', borderRadius: 16 },
  title: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  lead: { fontFamily: FontFamily.bold, fontSize: 17, textAlign: 'center', color: colors.primaryText },
  text: {
    fontFamily: FontFamily.regular,
    fontSize: 16,
    lineHeight: 24,
    textAlign: 'center',
    color: colors.secondaryText,
  },
});

/** What an app of the launcher is for, and whether this business wants it. Answers whether it is to be there. */
class LauncherAppSheet extends AnswerSheet<object, Shown, boolean> {
  /**
   * `as const` keeps '85%' as a literal type, where it would otherwise widen to any string.
   */
  protected override look({ app }: Shown) {
    return { snapPoints: ['85%' as const], label: launcherAppTitle(app), testID: 'onboarding-launcher-sheet' };
  }

  /**
   * Picks the one button that makes sense. An included app can be removed, one that is not
   * included can be added, and an included app that is required gets no button.
   */
  private actOf({ app, isIncluded }: Shown) {
    // The check needs both halves: a required app that is not included still falls through to the
    // add button.
    if (isIncluded && isRequiredLauncherApp(app.id)) return null;
    return isIncluded
      ? {
          title: texts.word_remove,
          // `false` means that the app shall not be there, not that the question was called off.
          onPress: () => this.answer(false),
          buttonStyle: this.theme.background_destructive,
          testID: 'onboarding-launcher-sheet-remove',
        }
      : {
          title: texts.onboarding_launcher_add_app,
          onPress: () => this.answer(true),
          testID: 'onboarding-launcher-sheet-add',
        };
  }

  /**
   * The texts scroll while the button stays below them. When `actOf` gives `null`, the bar is left
   * out altogether. A colour key that the palette lacks falls back to the primary accent.
   */
  protected override content(shown: Shown) {
    const { app } = shown;
    const act = this.actOf(shown);
    return (
      <View style={this.theme.flex_1}>
        <ScrollView style={this.theme.flex_1} contentContainerStyle={[this.theme.tablet_center, this.styles.content]}>
          <View
            style={[this.styles.plate, { backgroundColor: this.colors[app.colorKey] ?? this.colors.primaryAccent }]}
          >
            <Icon name={app.icon} size={36} color={this.colors.textOnDark} />
          </View>
          <Text style={this.styles.title} accessibilityRole="header">
            {launcherAppTitle(app)}
          </Text>
          <Text style={this.styles.lead}>{launcherAppCopy(app.id, false)}</Text>
          <Text style={this.styles.text}>{launcherAppCopy(app.id, true)}</Text>
        </ScrollView>
        {act && <ActionBar main={act} />}
      </View>
    );
  }
}

export default withAppearance(LauncherAppSheet, styles);
