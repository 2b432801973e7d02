import React from 'react';
import {
  type FulfillmentPlan,
  type FulfillmentQuestion,
  provideFulfillmentPlanner,
} from '@/features/sale/fulfillmentPort';
import { error } from '@/foundation/logs/errors';

type Sheet = typeof import('./FulfillmentSetupSelectorComponent').default;

/** Stands over every screen, and fetches its sheet when the first order asks for a plan. */
export default class FulfillmentPlanner extends React.Component<object, { Sheet: Sheet | null }> {
  override state = { Sheet: null };
  private sheet = React.createRef<InstanceType<Sheet>>();
  private isAsking = false;

  override componentDidMount() {
    provideFulfillmentPlanner(this.plan);
  }

  /** One question at a time: a second press on "Save" is none. */
  private plan = async (question: FulfillmentQuestion): Promise<FulfillmentPlan> => {
    if (this.isAsking) return false;
    this.isAsking = true;
    try {
      const { default: Sheet } = await import('./FulfillmentSetupSelectorComponent');
      await new Promise<void>(resolve => this.setState({ Sheet }, resolve));
      return await new Promise<FulfillmentPlan>(resolve =>
        this.sheet.current!.present({ ...question, onConfirm: resolve, onDismiss: () => resolve(false) }),
      );
    } catch (failure) {
      // Without a network the sheet may be missing. An order is worth more than its plan, which can be made later.
      error('FulfillmentPlanner/plan', failure);
      return null;
    } finally {
      this.isAsking = false;
    }
  };

  override render() {
    const Sheet = this.state.Sheet as Sheet | null;
    return Sheet && <Sheet ref={this.sheet} />;
  }
}
