type Navigation = {
  getState(): { type?: string } | undefined;
  setOptions(options: { gestureEnabled: boolean }): void;
};

/** While a strip is wider than its place, a swipe moves the strip and does not leave the screen. */
export class StackScrollGesture {
  private viewportWidth = 0;
  private contentWidth = 0;

  onLayout(navigation: Navigation | undefined, width: number) {
    this.viewportWidth = width;
    this.apply(navigation);
  }

  onContentSizeChange(navigation: Navigation | undefined, width: number) {
    this.contentWidth = width;
    this.apply(navigation);
  }

  apply(navigation: Navigation | undefined) {
    if (!navigation || this.viewportWidth <= 0 || this.contentWidth <= 0) return;
    if (navigation.getState()?.type !== 'stack') return;
    navigation.setOptions({ gestureEnabled: this.contentWidth <= this.viewportWidth + 1 });
  }
}
