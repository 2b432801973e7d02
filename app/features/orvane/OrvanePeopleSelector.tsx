/*
 * Lets the user pick several people of the organization in a sheet. There is no separate request
 * for people: `fetch` reads the outermost group, to which everybody belongs, and takes the people
 * from it. Each person then yields the words to search by and a row that shows whether they are
 * chosen.
 */
import { getInitialsFromName } from '@/foundation/format/names';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { orvaneGroups } from '@/foundation/texts/orvanes/orvaneGroups';
import { OrvaneNode, type OrvanePerson } from '@/models/orvane/OrvaneNode';
import { PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import PersonRow from '@/ui/lists/PersonRow';
import { OrvaneNodeManager } from './managers/OrvaneNodeManager';
import { OrvaneOrganizationManager } from './managers/OrvaneOrganizationManager';

const texts = textsOf(orvaneGroups);

/** Some of the people of the organization. */
class OrvanePeopleSelector extends PickerSheet<OrvanePerson> {
  about() {
    return {
      name: 'OrvanePeopleSelector',
      title: texts.orvane_people,
      empty: texts.orvane_people_empty,
      icon: 'account-group-outline',
      event: 'ORVANE_MEMBERSHIP_CHANGED',
      testID: 'orvane-people-selector',
      several: true,
    } as const;
  }

  async fetch(_: Owner) {
    // Without an organization the empty object yields undefined, which the default turns into
    // null, so `getNode` is then asked for null.
    const { rootNodeId = null } = OrvaneOrganizationManager.getInstance().getCurrentOrganization() ?? {};
    return new OrvaneNode().deserialize(await OrvaneNodeManager.getInstance().getNode(rootNodeId)).people;
  }

  /**
   * Someone without a name counts as empty text, so the search has a string to work with.
   */
  words({ name }: OrvanePerson) {
    return name ?? '';
  }

  /**
   * `choice` comes from the sheet and is handed on whole, so the row keeps no selection of its
   * own.
   */
  row(person: OrvanePerson, choice: { selected: boolean; several?: boolean; onPress: () => void }) {
    const { id, name, resourceUrl } = person;
    return new PersonRow({
      ...{ id, name: name ?? '', picture: resourceUrl, initials: getInitialsFromName(name) },
      ...choice,
      testID: 'orvane-people-selector-person',
    });
  }
}

export default withAppearance(OrvanePeopleSelector);
