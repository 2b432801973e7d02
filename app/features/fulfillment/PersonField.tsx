import React from 'react';
import type { User } from '@/models/accounts/User';
import PressField from '@/ui/controls/PressField';
import FulfillmentUserPicker from './FulfillmentUserPicker';

interface PersonFieldProps {
  label: string;
  /** Who can be asked. Where there is only one, nobody has to choose. */
  people: readonly User[];
  id: number | null | undefined;
  /** For somebody who has left the team since. */
  name?: string | null;
  onChange: (user: User) => void;
  testID: string;
}

/** Who does something. */
export default class PersonField extends React.Component<PersonFieldProps> {
  private picker = React.createRef<InstanceType<typeof FulfillmentUserPicker>>();

  override render() {
    const { label, people, id, name, onChange, testID } = this.props;
    if (people.length === 1) return null;
    const chosen = people.find(user => user.id === id);
    return (
      <>
        <PressField
          text={chosen?.getFullName() ?? name ?? ''}
          placeholder={label}
          onPress={() => this.picker.current?.present(chosen && [chosen], ([user]) => onChange(user))}
          testID={testID}
        />
        <FulfillmentUserPicker ref={this.picker} />
      </>
    );
  }
}
