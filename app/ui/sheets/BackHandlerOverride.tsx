import React, { type ReactNode } from 'react';
import { holdKeys } from './keys';

interface BackHandlerOverrideProps {
  onBackPress: () => void;
  children?: ReactNode;
}

/** While it stands in the tree, the way back (hardware button or Escape) does this and nothing else. */
export class BackHandlerOverride extends React.Component<BackHandlerOverrideProps> {
  private release?: () => void;

  override componentDidMount() {
    this.release = holdKeys({ onBack: () => this.props.onBackPress() });
  }

  override componentWillUnmount() {
    this.release?.();
  }

  override render() {
    return this.props.children;
  }
}
