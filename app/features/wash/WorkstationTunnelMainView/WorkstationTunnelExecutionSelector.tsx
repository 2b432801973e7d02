/*
 * Asks for confirmation before a wash is started, showing the car, its programme, the details and
 * the notes in large type. The sheet is opened with a task and answers with that same task when
 * start is pressed. It sends nothing to the tunnel itself; whoever opened it acts on the answer.
 */
import { Text, View } from 'react-native';
import { WorkstationManager } from '@/features/workstations/WorkstationManager';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { tunnelStation } from '@/foundation/texts/workstations/tunnelStation';
import { Tag } from '@/models/catalog/Tag';
import type { OrderWorkstationTask } from '@/models/workstations/OrderWorkstationTask';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import { describeWash } from './describeWash';

const texts = textsOf(tunnelStation);

/**
 * The theme's styles are spread first, so the values written after them win. The start button
 * fills the 100 points of its container through `height: '100%'`.
 */
const styles = (colors: Palette) => ({
  container: { ...theme(colors).tablet_center, gap: 8, paddingHorizontal: 24, paddingBottom: 24 },
  car: { fontFamily: FontFamily.bold, fontSize: 36, textAlign: 'center', color: colors.primaryText },
  programme: { fontFamily: FontFamily.bold, fontSize: 24, textAlign: 'center', color: colors.primaryText },
  detail: { fontFamily: FontFamily.regular, fontSize: 16, textAlign: 'center', color: colors.secondaryText },
  notes: { fontFamily: FontFamily.medium, fontSize: 16, textAlign: 'center', color: colors.primaryText },
  start: { height: 100, marginTop: 16 },
  start_button: { ...theme(colors).background_positive, height: '100%' },
  start_text: { fontSize: 24 },
});

/** The last look before water runs: is this the car, and this its programme? */
class WorkstationTunnelExecutionSelector extends AnswerSheet<object, OrderWorkstationTask, OrderWorkstationTask> {
  /**
   * The height is fixed whichever optional lines appear, so anything added to `content` has to fit
   * into 440 as well. The label is the programme, the same text as the heading.
   */
  protected override look(task: OrderWorkstationTask) {
    return { snapPoints: [440], label: describeWash(task).programme, testID: 'tunnel-execution' };
  }

  protected override content(task: OrderWorkstationTask) {
    const { car, programme, details } = describeWash(task);
    // The notes of the item come first: the text is cut after two lines, and the end is lost
    // before the beginning.
    const notes = [task.itemNotes, task.notes].filter(Boolean).join(' · ');
    // Three cases meet here. A task without a tag gets a blank `Tag`, so that the count of command
    // numbers below can be asked of it too. A known tag with no numbers brings up the hint that
    // the wash is started by hand; `StartedWashes` then sends no command. A tag that is not known
    // leaves nothing to count, and undefined is not 0, so no hint appears: its programme is
    // unknown, not empty.
    const tag = task.tagId ? WorkstationManager.getInstance().getTag(task.tagId) : new Tag();
    return (
      <View style={this.styles.container}>
        <Text style={this.styles.car} numberOfLines={1} adjustsFontSizeToFit>
          {car}
        </Text>
        <Text style={this.styles.programme} numberOfLines={2} accessibilityRole="header">
          {programme}
        </Text>
        {details.length > 0 && <Text style={this.styles.detail}>{details.join(' · ')}</Text>}
        {!!notes && (
          <Text style={this.styles.notes} numberOfLines={2}>
            {notes}
          </Text>
        )}
        {tag?.getCommandNumbers().length === 0 && (
          <Text style={this.styles.notes}>{texts.workstation_tunnel_by_hand}</Text>
        )}
        <ButtonComponent
          title={texts.workstation_tunnel_start_now}
          onPress={() => this.answer(task)}
          style={this.styles.start}
          buttonStyle={this.styles.start_button}
          textStyle={this.styles.start_text}
          testID="tunnel-execute"
        />
        <ButtonComponent
          title={texts.workstation_tunnel_not_yet}
          inverse
          onPress={this.dismiss}
          testID="tunnel-not-yet"
        />
      </View>
    );
  }
}

export default withAppearance(WorkstationTunnelExecutionSelector, styles);
