import React, { type ReactElement, type ReactNode } from 'react';
import { View, type ViewStyle } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { rememberFocus, setCovered } from './focus';
import { keepSafeArea } from './safeArea';

/** Something that lies above the screens: a sheet, a dialog, a toast. */
interface Layer {
  key: number;
  element: ReactElement;
  /** Nothing below can be operated. */
  modal?: boolean;
  /** How much of the window it takes from the bottom edge. */
  height?: number;
  dismiss?: () => void;
  /** Somebody goes on with the screen below. */
  onTouchBelow?: () => void;
}

export interface SheetHostPort {
  /** Puts a layer on top, or draws it anew where it is. */
  show(layer: Layer): void;
  hide(key: number): void;
  /** Closes every sheet of this host. */
  dismissAll(): void;
}

export const SheetHostContext = React.createContext<SheetHostPort | null>(null);

let lastKey = 0;
export const newLayerKey = () => ++lastKey;

const fill: ViewStyle = { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 };

interface SheetHostProps {
  children: ReactNode;
  /**
   * Lies over every sheet: what asks for an act that cannot wait until somebody closes one. It is told how much of the
   * window the open ones take.
   */
  above?: (taken: number) => ReactNode;
}

/** Stands in each root, around its screens. What opens above them is drawn here, whichever component opened it. */
export class SheetHost extends React.Component<SheetHostProps, { layers: Layer[] }> implements SheetHostPort {
  override state = { layers: [] as Layer[] };
  private screens = React.createRef<View>();
  private views = new Map<number, View>();
  private drawn: { taken?: number; above?: SheetHostProps['above']; element?: ReactNode } = {};
  private waysBack = new Map<number, ReturnType<typeof rememberFocus>>();

  show(layer: Layer) {
    const { key, modal } = layer;
    if (modal && !this.waysBack.has(key)) this.waysBack.set(key, rememberFocus());
    this.setState(
      ({ layers }) => {
        const known = layers.find(other => other.key === key);
        const stays = known && (known.modal || !modal);
        return {
          layers: stays
            ? layers.map(other => (other === known ? layer : other))
            : [...layers.filter(other => other !== known), layer],
        };
      },
      () => {
        if (!modal) this.returnFocus(key);
      },
    );
  }

  hide(key: number) {
    this.setState(({ layers }) => ({ layers: layers.filter(layer => layer.key !== key) }));
  }

  dismissAll() {
    for (const { dismiss } of this.state.layers) dismiss?.();
  }

  private handleOnTouch = () => {
    for (const { onTouchBelow } of this.state.layers) onTouchBelow?.();
    return false;
  };

  private returnFocus(key: number) {
    this.waysBack.get(key)?.(this.views.get(key) ?? null);
    this.waysBack.delete(key);
  }

  override componentDidUpdate() {
    const { layers } = this.state;
    const top = layers.findLastIndex(({ modal }) => modal);
    setCovered(this.screens.current, top >= 0);
    layers.forEach(({ key }, place) => {
      setCovered(this.views.get(key) ?? null, place < top);
    });
  }

  private keepView(key: number, view: View | null) {
    if (view) this.views.set(key, view);
    else this.views.delete(key);
  }

  /** Anew only for another height: sheets that stand there draw themselves into this host. */
  private drawAbove(taken: number) {
    const { above } = this.props;
    if (this.drawn.taken !== taken || this.drawn.above !== above)
      this.drawn = { taken, above, element: above?.(taken) };
    return this.drawn.element;
  }

  override render() {
    const { layers } = this.state;
    const covered = layers.some(({ modal }) => modal);
    return (
      <SheetHostContext.Provider value={this}>
        <SafeAreaInsetsContext.Consumer>
          {insets => {
            if (insets) keepSafeArea(insets);
            return null;
          }}
        </SafeAreaInsetsContext.Consumer>
        <View
          ref={this.screens}
          style={{ flex: 1 }}
          onStartShouldSetResponderCapture={this.handleOnTouch}
          accessibilityElementsHidden={covered}
          importantForAccessibility={covered ? 'no-hide-descendants' : 'auto'}
        >
          {this.props.children}
        </View>
        {layers.map(({ key, element }) => (
          <View key={key} ref={view => this.keepView(key, view)} style={fill} pointerEvents="box-none">
            {element}
          </View>
        ))}
        {this.drawAbove(Math.max(0, ...layers.map(({ modal, height = 0 }) => (modal ? height : 0))))}
      </SheetHostContext.Provider>
    );
  }
}
