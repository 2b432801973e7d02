import type { NavigationProp, ParamListBase } from '@react-navigation/native';

type Navigation = Pick<NavigationProp<ParamListBase>, 'getState' | 'setOptions'> | null | undefined;

/** Rounding makes a strip that fits a little wider than its place. */
const SLACK = 1;

/** Lets a finger scroll a strip that is wider than its place, where it would else swipe back to the screen before. */
export class StackScrollGesture {
  private viewportWidth = 0;
  private contentWidth = 0;

  onLayout(navigation: Navigation, width: number) {
    this.viewportWidth = width;
    this.apply(navigation);
  }

  onContentSizeChange(navigation: Navigation, width: number) {
    this.contentWidth = width;
    this.apply(navigation);
  }

  apply(navigation: Navigation) {
    const { viewportWidth, contentWidth } = this;
    if (!navigation || viewportWidth <= 0 || contentWidth <= 0) return;
    if (navigation.getState()?.type !== 'stack') return;
    navigation.setOptions({ gestureEnabled: contentWidth <= viewportWidth + SLACK });
  }
}
