import { Component } from 'react';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import CustomerWhenView from './CustomerWhenView';
import ServiceWhenView from './ServiceWhenView';

/** The team books for somebody on one page, with her name and its own hours. A customer sees what is free, and no more. */
export default class WhenScreen extends Component<ScreenProps> {
  private View = ApplicationManager.getInstance().isApplicationModeProfessional() ? ServiceWhenView : CustomerWhenView;

  override render() {
    return <this.View {...this.props} />;
  }
}
