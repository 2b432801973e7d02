import React, { type ReactNode } from 'react';
import { ScrollView, type StyleProp, View, type ViewStyle } from 'react-native';
import { mouseDrag } from '../base/mouseDrag';

interface HorizontalStripProps {
  /** The place of the child to keep in sight, from 0. */
  selected?: number;
  children: ReactNode[];
  contentStyle?: StyleProp<ViewStyle>;
  style?: StyleProp<ViewStyle>;
}

/** What stays visible before the selected child. */
const LEAD = 48;
const strip = { userSelect: 'none' } as ViewStyle;
const content: ViewStyle = { flexDirection: 'row', height: '100%' };

/** A row that is longer than its place: fingers scroll it, the mouse drags it, and what is selected stays in sight. */
export class HorizontalStrip extends React.Component<HorizontalStripProps> {
  private list = React.createRef<ScrollView>();
  private content = React.createRef<View>();
  private selected = React.createRef<View>();

  override componentDidMount() {
    this.showSelected(false);
  }

  override componentDidUpdate(before: HorizontalStripProps) {
    if (before.selected !== this.props.selected) this.showSelected(true);
  }

  private showSelected(animated: boolean) {
    if (!this.content.current) return;
    this.selected.current?.measureLayout(this.content.current, left =>
      this.list.current?.scrollTo({ x: Math.max(0, left - LEAD), animated }),
    );
  }

  private drag = mouseDrag(x => this.list.current?.scrollTo({ x, animated: false }));

  private dropClick = (event: Event) => {
    if (!this.drag.hasJustEnded()) return;
    event.stopPropagation();
    event.preventDefault();
  };

  /** Before any chip hears of it. Views hand on no such handler, and devices have no mouse. */
  private handleBar = (bar: View | null) =>
    (bar as unknown as Partial<HTMLElement> | null)?.addEventListener?.('click', this.dropClick, true);

  override render() {
    const { selected, children, contentStyle, style } = this.props;
    return (
      <View ref={this.handleBar} style={[strip, style]} {...this.drag.panHandlers}>
        <ScrollView
          ref={this.list}
          horizontal
          showsHorizontalScrollIndicator={false}
          keyboardShouldPersistTaps="handled"
          scrollEventThrottle={16}
          onScroll={this.drag.follow}
        >
          <View ref={this.content} style={[content, contentStyle]} role="radiogroup">
            {React.Children.map(children, (child, place) => (
              <View ref={place === selected ? this.selected : undefined} style={{ height: '100%' }}>
                {child}
              </View>
            ))}
          </View>
        </ScrollView>
      </View>
    );
  }
}
