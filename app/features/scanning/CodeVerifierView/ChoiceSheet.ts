import ActionSheet, { type Action } from '@/ui/archetypes/ActionSheet';

type Params = Parameters<InstanceType<typeof ActionSheet>['present']>[0];

/** Tells when it has gone, whatever ended it: until then no other code is read. */
export default class ChoiceSheet extends ActionSheet {
  private onGone?: () => void;

  ask(title: string, actions: Action[]) {
    return new Promise<void>(resolve => {
      this.onGone = resolve;
      this.present({ title, actions });
    });
  }

  protected override dismissed(params: Params) {
    super.dismissed(params);
    this.onGone?.();
  }
}
