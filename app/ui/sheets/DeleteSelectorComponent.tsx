/*
 * Shows an action sheet with one destructive action, and passes the presented thing to onPress
 * once that action is chosen.
 */
import React from 'react';
import { texts } from '@/foundation/texts/Localization';
import ActionSheet from '../archetypes/ActionSheet';

interface DeleteSelectorProps<Thing> {
  /** Receives what the sheet was presented with. */
  onPress: (thing: Thing) => void;
  testID?: string;
}

/** Makes deleting a matter of two taps. */
export default class DeleteSelectorComponent<Thing = any> extends React.Component<DeleteSelectorProps<Thing>> {
  private sheet = React.createRef<InstanceType<typeof ActionSheet>>();

  present(thing: Thing) {
    // Keeps the thing of this call, but reads onPress from the props at the tap, so a handler
    // replaced meanwhile is the one that runs.
    const confirm = () => this.props.onPress(thing);
    this.sheet.current?.present({
      actions: [{ title: texts.word_delete, icon: 'trash-can-outline', destructive: true, onPress: confirm }],
    });
  }

  override render() {
    return <ActionSheet ref={this.sheet} testID={this.props.testID ?? 'delete-selector'} />;
  }
}
