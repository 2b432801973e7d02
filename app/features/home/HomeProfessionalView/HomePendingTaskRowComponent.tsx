import { Dimensions, ScrollView } from 'react-native';
import { device } from '@/platform/device';
import { isTabletHorizontal } from '@/shell/session/screen';
import { withAppearance } from '@/ui/base/BaseComponent';
import { RowComponent } from '@/ui/lists/RowComponent';
import ShortcutCardComponent, {
  getCompactContainerHeight,
  getContainerHeight,
  type Shortcut,
} from '@/ui/parts/ShortcutCardComponent';
import { isLowWindow } from '../isLowWindow';

const within = (least: number, value: number, most: number) => Math.min(most, Math.max(least, value));

/** So wide that the edge of the next card shows that there are more. */
function taskCardWidth(width: number, tablet: boolean, wide: boolean): number {
  if (wide) return Math.round(1.15 * within(200, Math.round(Math.max(200, width - 24) / 3.8), 260));
  return Math.round(tablet ? within(200, width / 3.2, 280) : within(150, width / 2.2, 220));
}

const styles = () => ({
  content: { gap: 12, paddingTop: 16, paddingLeft: 24, paddingRight: 24 },
});

/** What is left to set up, in cards beside each other. */
class HomePendingTaskRowComponent extends RowComponent<{ tasks: Shortcut[] }> {
  getSize() {
    const height = isLowWindow() ? getCompactContainerHeight() : getContainerHeight();
    return this.props.tasks.length ? height + 16 : 0;
  }

  override getKey() {
    return 'tasks';
  }

  override render() {
    const width = taskCardWidth(Dimensions.get('window').width, device.profile().tablet, isTabletHorizontal());
    return (
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={this.styles.content}>
        {this.props.tasks.map(task => (
          <ShortcutCardComponent key={task.title} {...task} compact={isLowWindow()} style={{ width }} />
        ))}
      </ScrollView>
    );
  }
}

export default withAppearance(HomePendingTaskRowComponent, styles);
