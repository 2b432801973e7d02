import { Text, View } from 'react-native';
import { getWorkstationTaskStatusAttributes } from '@/foundation/captions/deviceAttributes';
import { formatDateHour } from '@/foundation/format/dates';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { tunnelStation } from '@/foundation/texts/tunnelStation';
import { type OrderWorkstationTask, OrderWorkstationTaskStatus } from '@/models/workstations/OrderWorkstationTask';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import StatusBadge from '@/ui/parts/StatusBadge';
import { describeWash } from './describeWash';

const texts = textsOf(tunnelStation);

interface Props {
  task: OrderWorkstationTask;
  loading: boolean;
  onExecute: (task: OrderWorkstationTask) => void;
}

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

/** A car that waits for its wash, known by its plate or else by its order. */
class WashCard extends BasePureComponent<Props> {
  override render() {
    const { task, loading, onExecute } = this.props;
    const { car, programme, details } = describeWash(task);
    const { text, color } = getWorkstationTaskStatusAttributes(task.status);
    return (
      <View style={this.styles.container} testID="tunnel-wash">
        <View style={this.styles.texts}>
          <Text style={this.styles.car} numberOfLines={1}>
            {car}
          </Text>
          <Text style={this.styles.name} numberOfLines={2}>
            {programme}
          </Text>
          <Text style={this.styles.detail} numberOfLines={1}>
            {[...details, task.updatedAt && formatDateHour(task.updatedAt)].filter(Boolean).join(' · ')}
          </Text>
          {task.status === OrderWorkstationTaskStatus.PREPARING && <StatusBadge text={text} color={color} />}
        </View>
        <ButtonComponent
          title={texts.workstation_tunnel_start}
          inverse
          loading={loading}
          onPress={() => onExecute(task)}
          style={this.styles.button}
          testID={`tunnel-start-${task.id}`}
        />
      </View>
    );
  }
}

export default withAppearance(WashCard, styles);
