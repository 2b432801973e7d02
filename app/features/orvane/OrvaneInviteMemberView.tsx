/*
 * Collects an e-mail address, a role and groups, and sends them as one invitation. The address and
 * the role live in the form's draft, while the groups lie beside it in the state as whole nodes,
 * because the field needs their names and the selector takes them back. `save` brings the two
 * together. The join code underneath has no part in this: it is shown for copying and does not
 * touch the draft.
 */
import React from 'react';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { orvane } from '@/foundation/texts/orvanes/orvane';
import { orvaneGroups } from '@/foundation/texts/orvanes/orvaneGroups';
import { orvanePeople } from '@/foundation/texts/orvanes/orvanePeople';
import { OrvaneMembership, OrvaneMembershipRole as Role } from '@/models/orvane/OrvaneMembership';
import type { OrvaneNode } from '@/models/orvane/OrvaneNode';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import { emailProps } from '@/ui/controls/emailProps';
import PressField from '@/ui/controls/PressField';
import SwitchTabComponent from '@/ui/controls/SwitchTabComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Section from '@/ui/parts/Section';
import { explained } from './explained';
import JoinCode from './JoinCode';
import { OrvaneMembershipManager } from './managers/OrvaneMembershipManager';
import { OrvaneOrganizationManager } from './managers/OrvaneOrganizationManager';
import OrvaneNodeSelector from './OrvaneNodeSelector';

const texts = textsOf(orvane, orvaneGroups, orvanePeople);

/** Asks somebody to join: by e-mail, or with the code that she types herself. */
class OrvaneInviteMemberView extends RecordForm<OrvaneMembership, ScreenProps, { groups: OrvaneNode[] }> {
  /**
   * The selector is mounted by `fields` and opened by `handleOnPressGroups` through this ref.
   */
  private places = React.createRef<InstanceType<typeof OrvaneNodeSelector>>();

  about() {
    return {
      name: 'OrvaneInviteMemberView',
      title: texts.orvane_invite,
      testID: 'orvane-invite',
      save: texts.orvane_invite_action,
    };
  }

  /**
   * The switch for the role needs a value to start from, and the lesser one is set, so making
   * somebody a manager takes a deliberate choice.
   */
  begin() {
    return new OrvaneMembership().copyWith({ role: Role.MEMBER });
  }

  /**
   * Has to be a list from the start, since both `fields` and `save` map over it.
   */
  protected override extra() {
    return { groups: [] as OrvaneNode[] };
  }

  private get organization() {
    return OrvaneOrganizationManager.getInstance().getCurrentOrganization();
  }

  async save(_: Owner, { email, role }: OrvaneMembership) {
    // Only the ids are sent, so groups with ids 3 and 7 become [3, 7]. Groups are optional: with
    // none chosen the list is empty and the invitation still goes out.
    const nodeIds = this.state.groups.map(({ id }) => id);
    const invitation = { email: email?.trim(), role, nodeIds };
    return new OrvaneMembership().deserialize(
      await explained(OrvaneMembershipManager.getInstance().invite(this.organization?.id, invitation)),
    );
  }

  /**
   * The present choice goes in, so the selector can start from it. What comes back replaces the
   * list and is not added to it, so a group can also be taken away.
   */
  handleOnPressGroups = () =>
    this.places.current?.present(this.state.groups, (groups: OrvaneNode[]) => this.setState({ groups }));

  fields() {
    // Without an organization or a code the whole section with the code is left out, and inviting
    // by e-mail works as before.
    const code = this.organization?.code;
    return (
      <>
        <Section fields>
          <TextInputComponent {...this.bind('email')} {...emailProps()} required />
          <PressField
            text={this.state.groups.map(({ name }) => name).join(', ')}
            placeholder={texts.orvane_groups}
            onPress={this.handleOnPressGroups}
            testID="orvane-invite-groups"
          />
          <SwitchTabComponent
            {...this.bindChoice('role')}
            leftOption={{ label: texts.orvane_member_member, icon: 'account-outline', value: Role.MEMBER }}
            rightOption={{ label: texts.orvane_member_manager, icon: 'account-star-outline', value: Role.MANAGER }}
            flush
          />
        </Section>
        {code && (
          <Section title={texts.orvane_invite_code}>
            <JoinCode
              code={code}
              onCopied={() => this.toastComponent.current?.present(texts.orvane_code_copied, 'positive')}
            />
          </Section>
        )}
        <OrvaneNodeSelector ref={this.places} several />
      </>
    );
  }
}

export default withAppearance(OrvaneInviteMemberView);
