/*
 * Shows an event's picture in a clipped box that takes its size from the caller's style. The
 * ground colour and a large calendar icon, handed to RemoteImage as its child, stand in for a
 * missing picture. The whole is hidden from screen readers.
 */
import { type StyleProp, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import type { TandrelEvent } from '@/models/events/TandrelEvent';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { Icon } from '@/ui/parts/Icon';
import { RemoteImage } from '@/ui/parts/RemoteImage';
import { ResourceResizeType, resourceAddress } from '@/ui/parts/ResourceResizeType';

interface EventCoverProps {
  /**
   * Null is accepted and treated like an event without a picture.
   */
  event: Pick<TandrelEvent, 'resourceUrl'> | null;
  style?: StyleProp<ViewStyle>;
}

/**
 * The mark hangs over the top and right edges; overflow hidden cuts it off there.
 */
const styles = (colors: Palette) => ({
  container: { overflow: 'hidden', backgroundColor: colors.primaryAccent },
  mark: { position: 'absolute', top: -36, right: -12, opacity: 0.25 },
});

/** The picture of an event. One without has a ground and a mark, which is a cover, too. */
class EventCover extends BaseComponent<EventCoverProps> {
  override render() {
    const { event, style } = this.props;
    return (
      <View style={[this.styles.container, style]} aria-hidden>
        <RemoteImage address={resourceAddress(event?.resourceUrl, ResourceResizeType.LARGE)}>
          <Icon name="calendar-star" size={200} color={this.colors.textOnDark} style={this.styles.mark} />
        </RemoteImage>
      </View>
    );
  }
}

export default withAppearance(EventCover, styles);
