/*
 * Shows a running clock for a service whose status is ON_THE_WAY, counted from the moment it got
 * that status. An interval redraws it every second, and render measures the time afresh, so late
 * ticks add up to no error.
 */
import { Text, View } from 'react-native';
import { getCountTimeDifference } from '@/foundation/format/dates';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { map } from '@/foundation/texts/map';
import { type Service, ServiceStatus } from '@/models/orders/Service';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ManagedComponent } from '@/ui/base/ManagedComponent';

const texts = textsOf(map);

const styles = (colors: Palette) => ({
  container: { height: 80, justifyContent: 'center' },
  time: { height: 40, lineHeight: 40, fontFamily: FontFamily.bold, fontSize: 28, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
});

interface ProgressProps {
  service: Service;
}

/** How long a professional has been on the way. */
class ServiceOnTheWayProgressComponent extends ManagedComponent<ProgressProps> {
  override componentDidMount() {
    const clock = setInterval(() => this.forceUpdate(), 1000);
    // Has to be cleared with the component, as the interval would otherwise go on calling
    // forceUpdate.
    this.releases.add(() => clearInterval(clock));
  }

  override render() {
    const { service } = this.props;
    // The moment of setting out, not a time that remains.
    const left = service.getStatusChangeDate(ServiceStatus.ON_THE_WAY);
    if (service.status !== ServiceStatus.ON_THE_WAY || !left) return null;
    const { hours, minutes, seconds } = getCountTimeDifference(left, new Date());
    // Hours that come to zero are left out, so the first hour shows just minutes and seconds.
    return (
      <View style={this.styles.container}>
        <Text style={this.styles.time}>{[...(Number(hours) ? [hours] : []), minutes, seconds].join(':')}</Text>
        <Text style={this.styles.text}>{texts.map_on_the_way}</Text>
      </View>
    );
  }
}

export default withAppearance(ServiceOnTheWayProgressComponent, styles);
