/*
 * Creates a group or edits a saved one that arrives as JSON in the route. `begin` builds the
 * record the form works on, the bound fields and the parent sheet change it, and `save` sends it
 * to the manager as an update or a creation, depending on its id. The parent lives in two places,
 * its id in the record and its name in the form's state, so a new choice must set both.
 */
import React from 'react';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { orvaneGroups } from '@/foundation/texts/orvanes/orvaneGroups';
import type { Json } from '@/models/Model';
import { OrvaneNode } from '@/models/orvane/OrvaneNode';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import PressField from '@/ui/controls/PressField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Section from '@/ui/parts/Section';
import { explained } from './explained';
import { OrvaneNodeManager } from './managers/OrvaneNodeManager';
import { OrvaneOrganizationManager } from './managers/OrvaneOrganizationManager';
import OrvaneNodeSelector from './OrvaneNodeSelector';

const texts = textsOf(orvaneGroups);

interface Params {
  /** A saved one. */
  node?: Json;
  /** The group in which a new one begins; else it stands right below the whole. */
  parent?: { id: number | null; name: string | null };
}

const manager = () => OrvaneNodeManager.getInstance();

/** A group, new or saved. */
class OrvaneNodeCreateView extends RecordForm<OrvaneNode, ScreenProps<Params>, { parentName: string }> {
  private places = React.createRef<InstanceType<typeof OrvaneNodeSelector>>();

  about() {
    return {
      name: 'OrvaneNodeCreateView',
      title: this.isNew ? texts.orvane_group_new : texts.orvane_group,
      testID: 'orvane-node-form',
    };
  }

  private get organization() {
    return OrvaneOrganizationManager.getInstance().getCurrentOrganization();
  }

  /**
   * A saved node wins over `parent`. For a new one the first id that is not null counts: with
   * `parent` { id: null } and a root of 7, `parentId` becomes 7; with { id: 12 } it stays 12.
   */
  begin() {
    const { node, parent } = this.props.route.params ?? {};
    const parentId = parent?.id ?? this.organization?.rootNodeId ?? null;
    return new OrvaneNode().deserialize(node ?? { parentId });
  }

  protected override extra() {
    return { parentName: this.props.route.params?.parent?.name ?? this.organization?.name ?? '' };
  }

  /**
   * An update leaves `parentId` out, since a saved group changes its place through `moveNode` on
   * the details page. The call is handed to `explained` while still pending, so a failure reaches
   * it as a rejection.
   */
  async save(_: Owner, { id, name, description, parentId }: OrvaneNode) {
    const saved = id
      ? manager().updateNode(id, { name, description })
      : manager().createNode(this.organization?.id, { name, description, parentId });
    return new OrvaneNode().deserialize(await explained(saved));
  }

  /**
   * The sheet hands back an array even for a single choice, so the first entry is taken.
   */
  handleOnPressParent = () =>
    this.places.current?.present(undefined, ([{ id, name }]: OrvaneNode[]) => {
      // The id is what gets saved; the name below only feeds the text of the field.
      this.change({ parentId: id });
      this.setState({ parentName: name ?? '' });
    });

  fields() {
    return (
      <>
        <Section fields>
          <TextInputComponent {...this.bind('name')} placeholder={texts.orvane_group_name} required />
          <TextInputComponent {...this.bind('description')} placeholder={texts.orvane_group_description} />
          {this.isNew && (
            <PressField
              text={this.state.parentName}
              placeholder={texts.orvane_group_parent}
              onPress={this.handleOnPressParent}
              testID="orvane-node-form-parent"
            />
          )}
        </Section>
        <OrvaneNodeSelector ref={this.places} />
      </>
    );
  }
}

export default withAppearance(OrvaneNodeCreateView);
