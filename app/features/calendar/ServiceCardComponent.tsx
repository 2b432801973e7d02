import { type StyleProp, Text, type ViewStyle } from 'react-native';
import { tintOf } from '@/foundation/format/colors';
import { formatDateHour } from '@/foundation/format/dates';
import type { Palette } from '@/foundation/palette';
import { type Service, ServiceStatus } from '@/models/orders/Service';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';

interface ServiceCardProps {
  service: Service;
  /** What it is drawn at: the higher, the more it tells. */
  height: number;
  /** One line, however high. */
  compact?: boolean;
  /** Only whose it is: where the card stands tells when. */
  narrow?: boolean;
  highlighted?: boolean;
  onPress: (service: Service) => void;
  onLongPress?: (service: Service) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

const LINE = 18;

const styles = (colors: Palette) => ({
  container: {
    flex: 1,
    justifyContent: 'center',
    paddingHorizontal: 6,
    overflow: 'hidden',
    borderWidth: 1,
    borderLeftWidth: 4,
    borderRadius: 4,
    userSelect: 'none',
  },
  narrow: { paddingHorizontal: 3, borderLeftWidth: 3 },
  roomy: { justifyContent: 'flex-start', paddingTop: 4 },
  highlighted: { borderWidth: 2, borderColor: colors.secondaryAccent },
  name: { fontFamily: FontFamily.bold, fontSize: 14, lineHeight: LINE, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 13, lineHeight: LINE, color: colors.primaryText },
});

/** The ground and line of a card in the colour of its state; a colour is worked out once. */
const grounds = new Map<string, ViewStyle>();
const groundOf = (color: string, colors: Palette) => {
  const key = `${color} ${colors.secondaryContent}`;
  let ground = grounds.get(key);
  if (!ground) {
    // On a dark ground a colour needs more of itself to be seen.
    const [backgroundColor, line] = (colors.logoType === 'dark' ? [0.4, 0.8] : [0.14, 0.4]).map(share =>
      tintOf(colors.secondaryContent, color, share),
    );
    ground = { backgroundColor, borderColor: line, borderLeftColor: color };
    grounds.set(key, ground);
  }
  return ground;
};

/** An appointment on a calendar: as much of when, who and what as its height has room for. */
class ServiceCardComponent extends BasePureComponent<ServiceCardProps> {
  private renderLines(time: string, customer: string | null, what: string) {
    const { height, compact, narrow, service } = this.props;
    const lines = compact ? 1 : Math.max(1, Math.floor((height - 6) / LINE));
    const line = (text: string, style: object, most = 1) => (
      <Text style={style} numberOfLines={most}>
        {text}
      </Text>
    );
    const name = customer ?? what;
    if (narrow) return line(name, this.styles.name, lines);
    if (lines === 1) return line(`${time} ${name}`, this.styles.name);
    // Whoever came without a name is known by what is done: that is said once.
    const rest = customer ? what : '';
    return (
      <>
        {line(name, this.styles.name)}
        {line(lines === 2 ? `${time} ${rest}` : time, this.styles.text)}
        {lines > 2 && rest !== '' && line(rest, this.styles.text)}
        {lines > 4 && line(service.getAmount(), this.styles.text)}
      </>
    );
  }

  override render() {
    const { service, height, compact, narrow, highlighted, onPress, onLongPress, style, testID } = this.props;
    const status = service.getStatusAttributes();
    const time = formatDateHour(service.getProjectedStartDate());
    const what = service.getDisplayName();
    const customer = service.getCustomerName() || null;
    const isOver = service.status === ServiceStatus.COMPLETED || service.status === ServiceStatus.ABSENT;
    return (
      <Touchable
        style={[
          this.styles.container,
          groundOf(status.color, this.colors),
          narrow && this.styles.narrow,
          !compact && height > 2 * LINE + 6 && this.styles.roomy,
          isOver && { opacity: 0.7 },
          highlighted && this.styles.highlighted,
          style,
        ]}
        activeOpacity={0.85}
        accessibilityLabel={[time, customer, what, status.text].filter(Boolean).join(', ')}
        onPress={() => onPress(service)}
        onLongPress={onLongPress && (() => onLongPress(service))}
        delayLongPress={350}
        testID={testID}
      >
        {this.renderLines(time, customer, what)}
      </Touchable>
    );
  }
}

export default withAppearance(ServiceCardComponent, styles);
