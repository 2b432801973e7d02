import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { orvaneGroups } from '@/foundation/texts/orvanes/orvaneGroups';
import { OrvaneNode } from '@/models/orvane/OrvaneNode';
import { type PickerProps, PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import PersonRow from '@/ui/lists/PersonRow';
import { OrvaneNodeManager } from './managers/OrvaneNodeManager';
import { OrvaneOrganizationManager } from './managers/OrvaneOrganizationManager';

const texts = textsOf(orvaneGroups);

interface Props extends PickerProps {
  several?: boolean;
  /** This one and all below it cannot be chosen. */
  without?: number | null;
}

/** One group of the organization or several, each with those that hold it. */
class OrvaneNodeSelector extends PickerSheet<OrvaneNode, Props> {
  about() {
    return {
      name: 'OrvaneNodeSelector',
      title: this.props.several ? texts.orvane_groups : texts.orvane_group,
      empty: texts.orvane_groups_empty,
      icon: 'sitemap',
      event: 'ORVANE_NODE_CHANGED',
      testID: 'orvane-node-selector',
      several: this.props.several,
      mustChoose: true,
    } as const;
  }

  /** By group: itself and those that hold it, but for the outermost. */
  private paths = new Map<number | null, string>();

  async fetch(_: Owner) {
    const organizationId = OrvaneOrganizationManager.getInstance().getCurrentOrganizationId();
    const nodes = await OrvaneNodeManager.getInstance().listNodes(organizationId);
    const paths = new Map<number | null, string>();
    // The one that holds a group comes before it.
    const offered = nodes.filter(({ id, parentId, name }) => {
      const above = paths.get(parentId);
      const isLeftOut = id === this.props.without || (parentId !== null && above === undefined);
      if (!isLeftOut) paths.set(id, parentId === null ? '' : [above, name].filter(Boolean).join(' › '));
      return !isLeftOut;
    });
    this.paths = paths;
    return offered.map(node => new OrvaneNode().deserialize(node));
  }

  words({ id, name }: OrvaneNode) {
    return this.paths.get(id) || (name ?? '');
  }

  /** Its own name first: many may stand in the same one. */
  row({ id, parentId, name }: OrvaneNode, choice: { selected: boolean; several?: boolean; onPress: () => void }) {
    return new PersonRow({
      ...{ id, name: name ?? '', text: this.paths.get(parentId) || undefined },
      placeholderIcon: parentId === null ? 'sitemap' : 'account-group-outline',
      ...choice,
      testID: 'orvane-node-selector-node',
    });
  }
}

export default withAppearance(OrvaneNodeSelector);
