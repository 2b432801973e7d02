/*
 * Draws one car of the tunnel's lists, either waiting or already washed. The same layout serves
 * both: `done` switches the text sizes, the order of the details, the button's title and the test
 * ids. What to show comes from `describeWash`, and the press goes to the parent along with the
 * task.
 */
import { Text, View } from 'react-native';
import { getWorkstationTaskStatusAttributes } from '@/foundation/captions/deviceAttributes';
import { formatDateHour } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { tunnelStation } from '@/foundation/texts/workstations/tunnelStation';
import { type OrderWorkstationTask, OrderWorkstationTaskStatus } from '@/models/workstations/OrderWorkstationTask';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import StatusBadge from '@/ui/parts/StatusBadge';
import { describeWash } from './describeWash';

const texts = textsOf(tunnelStation);

interface Props {
  task: OrderWorkstationTask;
  /**
   * Goes to the button alone; the rest of the card stays as it is.
   */
  loading: boolean;
  /**
   * Called for both kinds of card, to start a wash or to let the car wait again. The parent has to
   * know which, as only the task is passed.
   */
  onExecute: (task: OrderWorkstationTask) => void;
  /** It has been washed, and can only wait again. */
  done?: boolean;
}

/**
 * A washed car is set one step smaller: its plate takes `name` (17) instead of `car` (24), and its
 * programme `detail` (15) instead of `name`.
 */
const styles = (colors: Palette) => ({
  container: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    padding: 16,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 8,
  },
  texts: { flex: 1, gap: 4 },
  car: { fontFamily: FontFamily.bold, fontSize: 24, color: colors.primaryText },
  name: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  detail: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  button: { minWidth: 112 },
});

/** A car that waits for its wash or has just had it, known by its plate or else by its order. */
class WashCard extends BasePureComponent<Props> {
  override render() {
    const { task, loading, onExecute, done } = this.props;
    const { car, programme, details } = describeWash(task);
    // Worked out for every status, but the badge appears only while the task is being prepared.
    const { text, color } = getWorkstationTaskStatusAttributes(task.status);
    // Without a date this stays empty and is filtered out of the line. That line is cut at its
    // end, so what comes first survives: the time on a washed car, the details on a waiting one.
    // With details A and B that gives "time · A · B" or "A · B · time".
    const time = task.updatedAt && formatDateHour(inShop(task.updatedAt));
    return (
      <View style={this.styles.container} testID={done ? 'tunnel-washed' : 'tunnel-wash'}>
        <View style={this.styles.texts}>
          <Text style={done ? this.styles.name : this.styles.car} numberOfLines={1}>
            {car}
          </Text>
          <Text style={done ? this.styles.detail : this.styles.name} numberOfLines={2}>
            {programme}
          </Text>
          <Text style={this.styles.detail} numberOfLines={1}>
            {(done ? [time, ...details] : [...details, time]).filter(Boolean).join(' · ')}
          </Text>
          {task.status === OrderWorkstationTaskStatus.PREPARING && <StatusBadge text={text} color={color} />}
        </View>
        <ButtonComponent
          title={done ? texts.workstation_tunnel_put_back : texts.workstation_tunnel_start}
          inverse
          loading={loading}
          onPress={() => onExecute(task)}
          style={this.styles.button}
          testID={`tunnel-${done ? 'wait' : 'start'}-${task.id}`}
        />
      </View>
    );
  }
}

export default withAppearance(WashCard, styles);
