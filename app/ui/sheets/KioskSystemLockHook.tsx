import type { NavigationProp, ParamListBase } from '@react-navigation/native';
import React, { type ReactNode } from 'react';
import { holdKeys } from './keys';

interface KioskSystemLockProps {
  navigation: NavigationProp<ParamListBase>;
  children?: ReactNode;
}

/** Around the first screen of a device with one job: while it is in front, the way back leads nowhere. */
export class KioskSystemLockHook extends React.Component<KioskSystemLockProps> {
  private release: (() => void) | null = null;
  private listeners: (() => void)[] = [];

  private lock = () => {
    this.release ??= holdKeys({ onBack: () => {} });
  };
  private unlock = () => {
    this.release?.();
    this.release = null;
  };

  override componentDidMount() {
    const { navigation } = this.props;
    if (navigation.isFocused()) this.lock();
    this.listeners = [navigation.addListener('focus', this.lock), navigation.addListener('blur', this.unlock)];
  }

  override componentWillUnmount() {
    this.unlock();
    for (const stop of this.listeners) stop();
  }

  override render() {
    return this.props.children;
  }
}
