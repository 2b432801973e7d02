import React from 'react';
import { EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import type { Clocker } from './clock';
import { ShiftManager } from './ShiftManager';
import ShiftOptionsSelectorComponent from './ShiftOptionsSelectorComponent';

interface ShiftPromptProps {
  from: Clocker;
  /** The shift is known now, or as it has become. */
  onLoaded?: () => void;
}

/** Asks once, where somebody begins to work, when her hours have begun and she has not clocked in. */
class ShiftPrompt extends ManagedComponent<ShiftPromptProps> {
  private clockPrompted = false;
  private prompt = React.createRef<InstanceType<typeof ShiftOptionsSelectorComponent>>();

  override componentDidMount() {
    this.refreshShift();
    this.listen(EventType.USER_LOAD_SOFT, this.refreshShift);
  }

  /** Without an answer the screen stays as it was. */
  refreshShift = async () => {
    const shifts = ShiftManager.getInstance();
    try {
      await shifts.loadData();
    } catch (failure) {
      error('ShiftPrompt/refreshShift', failure);
      return;
    }
    this.props.onLoaded?.();
    if (this.clockPrompted || !shifts.needToClockIn()) return;
    this.clockPrompted = true;
    this.prompt.current?.present();
  };

  override render() {
    return <ShiftOptionsSelectorComponent ref={this.prompt} from={this.props.from} />;
  }
}

export default withAppearance(ShiftPrompt);
