/*
 * Asks in a sheet which membership somebody comes with, and with which of its cars. A call to ask
 * presents the question and returns a promise for the moment the sheet has gone, while the answer
 * itself travels through onChoose or onSkip. The rows are made from the question, one for each
 * pair of membership and car, and a press closes the sheet before it reports.
 */
import { Text, View } from 'react-native';
import { nameVehicle } from '@/foundation/captions/describeVehicle';
import type { Palette } from '@/foundation/palette';
import { code } from '@/foundation/texts/code';
import { textsOf } from '@/foundation/texts/Localization';
import type { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import ActionBar from '@/ui/controls/ActionBar';
import { RowList } from '@/ui/lists/RowList';
import { SheetComponent } from '@/ui/sheets/SheetComponent';
import MemberRow from './MemberRow';
import { membershipWithVehicle } from './membershipVehicles';

const texts = textsOf(code);

interface Question {
  memberships: SubscriptionSubscriber[];
  /** Receives it with the one car that was chosen. */
  onChoose: (membership: SubscriptionSubscriber) => void;
  /** Where it can go on without any. */
  onSkip?: () => void;
}

const styles = (colors: Palette) => ({
  container: { flex: 1 },
  title_text: {
    ...theme(colors).tablet_center,
    paddingHorizontal: 24,
    paddingVertical: 8,
    fontFamily: FontFamily.special_bold,
    fontSize: 20,
    color: colors.primaryText,
  },
  list: { ...theme(colors).tablet_center, flex: 1 },
});

/** Which membership somebody comes with, and with which car. */
class MembershipVerificationSelectorComponent extends SheetComponent<{ testID?: string }, Question> {
  /**
   * Room for one waiting caller, so one question is meant to be open at a time.
   */
  private onGone?: () => void;

  /** Resolves when it has gone, whatever ended it. */
  ask(question: Question) {
    return new Promise<void>(resolve => {
      // Stored before the sheet is presented, so that dismissed finds it however soon the sheet
      // goes.
      this.onGone = resolve;
      this.present(question);
    });
  }

  protected override dismissed() {
    // Says that the sheet has gone, not what was chosen. Resolving a promise a second time has no
    // effect.
    this.onGone?.();
  }

  protected override look() {
    const { testID = 'membership-selector' } = this.props;
    return { snapPoints: ['60%' as const, '90%' as const], label: texts.code_verifier_which_membership, testID };
  }

  /**
   * The callback runs right after the dismissal is requested and does not wait for the promise of
   * ask.
   */
  private close(then: () => void) {
    this.dismiss();
    then();
  }

  private rowsOf(question: Question) {
    const { testID = 'membership-selector' } = this.props;
    return question.memberships.flatMap(membership => {
      const vehicles = membership.getVehicles();
      // A membership without cars still needs a row, hence the single null: one with two cars and
      // one with none make three rows.
      const choices = vehicles.length ? vehicles : [null];
      return choices.map(vehicle => {
        // Null stays null here and is filtered out of the text, which then shows the plan alone.
        // With a car the text tells the rows of one membership apart, also in the key of
        // MemberRow.
        const car = vehicle && nameVehicle(vehicle);
        return new MemberRow({
          subscriptionSubscriber: membership,
          text: [membership.subscription?.name, car].filter(Boolean).join(' · '),
          onPress: () => this.close(() => question.onChoose(membershipWithVehicle(membership, vehicle))),
          testID: `${testID}-membership`,
        });
      });
    });
  }

  protected override content(question: Question) {
    const { onSkip } = question;
    const { testID = 'membership-selector' } = this.props;
    return (
      <View style={this.styles.container}>
        <Text style={this.styles.title_text} accessibilityRole="header">
          {texts.code_verifier_which_membership}
        </Text>
        <RowList rows={this.rowsOf(question)} style={this.styles.list} />
        {onSkip && (
          <ActionBar
            main={{
              title: texts.code_verifier_no_membership,
              // Without onSkip there is no bar at all, so the question can then be answered just
              // by a row.
              onPress: () => this.close(onSkip),
              testID: `${testID}-skip`,
            }}
          />
        )}
      </View>
    );
  }
}

export default withAppearance(MembershipVerificationSelectorComponent, styles);
