/*
 * Wraps content in a View and, while the status in state is `LOADING`, fades in a shade with a
 * spinner over it. `setStatus` moves the status from outside, and `isLoading` turns it into the
 * one flag that render uses for the cover, the aria attributes and, on the web, the key handlers.
 * The children stay in place throughout, so their own state survives a load.
 */
import type React from 'react';
import type { ReactNode } from 'react';
import {
  ActivityIndicator,
  type LayoutChangeEvent,
  Platform,
  type StyleProp,
  View,
  type ViewStyle,
} from 'react-native';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { FadeIn } from '../parts/FadeIn';
import styles from './ContainerLoadingComponent.styles';

/** Only `LOADING` covers the content. */
export const LoadingStatus = { NONE: 'none', LOADING: 'loading', SUCCESS: 'success', ERROR: 'error' } as const;
export type LoadingStatus = (typeof LoadingStatus)[keyof typeof LoadingStatus];

interface ContainerLoadingProps {
  initialStatus?: LoadingStatus;
  style?: StyleProp<ViewStyle>;
  onLayout?: (event: LayoutChangeEvent) => void;
  children?: ReactNode;
}

/** Keys that would press a covered control. Fields can still be typed in, as a search goes on while it is awaited. */
const holdPresses = {
  onKeyDownCapture: (event: React.KeyboardEvent) => {
    // The capture phase runs before the handlers of the children. Tab and the arrow keys pass, so
    // the focus can still move.
    const isTyping = event.target instanceof Element && event.target.matches('input, textarea');
    if (isTyping || !['Enter', ' '].includes(event.key)) return;
    // This stops the browser's own click on a focused button; stopping the propagation keeps the
    // key from the children's handlers.
    event.preventDefault();
    event.stopPropagation();
  },
} as object;

/** Holds a screen's content and covers it while the screen waits for the server. */
class ContainerLoadingComponent extends BasePureComponent<ContainerLoadingProps, { status: LoadingStatus }> {
  /**
   * Read once at construction: a later change of `initialStatus` has no effect.
   */
  override state = { status: this.props.initialStatus ?? LoadingStatus.NONE };

  setStatus(status: LoadingStatus) {
    // Returning null makes React skip the update when the status stays the same.
    this.setState(before => (before.status === status ? null : { status }));
  }

  isLoading() {
    return this.state.status === LoadingStatus.LOADING;
  }

  override render() {
    const { style, onLayout, children } = this.props;
    const loading = this.isLoading();
    return (
      <View
        style={[this.styles.container, style]}
        onLayout={onLayout}
        aria-busy={loading}
        aria-disabled={loading}
        {...(loading && Platform.OS === 'web' && holdPresses)}
      >
        {children}
        {loading && (
          <FadeIn style={this.styles.loading_overlay} to={0.8} duration={300}>
            <View style={this.styles.shade} />
            <ActivityIndicator size="large" color={this.colors.primaryAccent} />
          </FadeIn>
        )}
      </View>
    );
  }
}

export default withAppearance(ContainerLoadingComponent, styles);
