import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { orvaneGroups } from '@/foundation/texts/orvanes/orvaneGroups';
import { OrvaneNode } from '@/models/orvane/OrvaneNode';
import { type PickerProps, PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import ChoiceRowComponent from '@/ui/lists/ChoiceRowComponent';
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

  async fetch(_: Owner) {
    const organizationId = OrvaneOrganizationManager.getInstance().getCurrentOrganizationId();
    const nodes = await OrvaneNodeManager.getInstance().listNodes(organizationId);
    // The one that holds a group comes before it.
    const paths = new Map<number | null, string>();
    return nodes.flatMap(json => {
      const { id, parentId } = json;
      const above = paths.get(parentId);
      const isLeftOut = id === this.props.without || (parentId !== null && above === undefined);
      if (isLeftOut) return [];
      const name = above ? `${above} › ${json.name}` : json.name;
      paths.set(id, parentId === null ? '' : name);
      return new OrvaneNode().deserialize({ ...json, name });
    });
  }

  words({ name }: OrvaneNode) {
    return name ?? '';
  }

  row({ name }: OrvaneNode, choice: { selected: boolean; onPress: () => void }) {
    return new ChoiceRowComponent({ title: name ?? '', ...choice, testID: 'orvane-node-selector-node' });
  }
}

export default withAppearance(OrvaneNodeSelector);
