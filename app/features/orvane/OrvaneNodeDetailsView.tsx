/*
 * Shows one group with the path above it, the groups inside it and its people, and lets managers
 * change all of these. `fetch` joins three requests into one `Group`, from which the sections are
 * drawn. Changes go through `save` to the manager, and their answers are not put into the state
 * here; `changed` loads the page again or leaves it. The two sheets are drawn next to the sections
 * and opened through refs.
 */
import React from 'react';
import { Text, View } from 'react-native';
import { getInitialsFromName } from '@/foundation/format/names';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { orvaneGroups } from '@/foundation/texts/orvanes/orvaneGroups';
import { OrvaneNode, type OrvanePerson } from '@/models/orvane/OrvaneNode';
import { navigate, push } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import type { Action } from '@/ui/archetypes/ActionSheet';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import IconButton from '@/ui/controls/IconButton';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import PersonRow from '@/ui/lists/PersonRow';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import Section from '@/ui/parts/Section';
import { explained, whileThere } from './explained';
import { OrvaneNodeManager } from './managers/OrvaneNodeManager';
import { OrvaneOrganizationManager } from './managers/OrvaneOrganizationManager';
import OrvaneNodeSelector from './OrvaneNodeSelector';
import OrvanePeopleSelector from './OrvanePeopleSelector';

const texts = textsOf(orvaneGroups);

interface Params {
  nodeId: number | null;
}
/** A group with those inside it, and the way that leads to it. */
interface Group {
  node: OrvaneNode;
  children: OrvaneNode[];
  /**
   * Names only, in the order the manager gives them. The head joins them into one line and leaves
   * the line out when there are none.
   */
  above: string[];
}

const styles = (colors: Palette) => ({
  head: { paddingHorizontal: 24, paddingTop: 24 },
  above: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
  name: { marginTop: 4, fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  description: {
    marginTop: 4,
    fontFamily: FontFamily.regular,
    fontSize: 14,
    lineHeight: 20,
    color: colors.secondaryText,
  },
});

const manager = () => OrvaneNodeManager.getInstance();
/**
 * Takes a single argument, so it can be given to `map` directly: the index and the array that
 * `map` adds are ignored.
 */
const read = (node: object) => new OrvaneNode().deserialize(node);

/** One group: what it is for, the groups inside it, and its people. */
class OrvaneNodeDetailsView extends Overview<Group, ScreenProps<Params>> {
  private people = React.createRef<InstanceType<typeof OrvanePeopleSelector>>();
  private places = React.createRef<InstanceType<typeof OrvaneNodeSelector>>();

  about() {
    return {
      name: 'OrvaneNodeDetailsView',
      title: texts.orvane_group,
      testID: 'orvane-node',
      event: 'ORVANE_NODE_CHANGED',
    } as const;
  }

  private get nodeId() {
    return this.props.route.params?.nodeId ?? null;
  }

  /**
   * `this.state.data` is read when loading starts, so `whileThere` gets what the page showed
   * before the answer, together with the way back.
   */
  fetch() {
    return whileThere(this.ask(), this.state.data, () => this.props.navigation.goBack());
  }

  /**
   * The requests run side by side, and one failure rejects them all, so a half-filled `Group`
   * never reaches the page.
   */
  private async ask(): Promise<Group> {
    const [node, children, above] = await Promise.all([
      manager().getNode(this.nodeId),
      manager().getChildren(this.nodeId),
      manager().getAncestors(this.nodeId),
    ]);
    return { node: read(node), children: children.map(read), above: above.map(({ name }) => name) };
  }

  /**
   * When this very group is deleted there is nothing left to load, so the page closes. Anything
   * else loads again: on the page of group 12, { id: 12, deleted: true } goes back, while { id:
   * 15, deleted: true } only refreshes, as 15 may be one of the groups listed inside.
   */
  protected override changed(change: { id?: unknown; deleted?: boolean }) {
    if (change.deleted && change.id === this.nodeId) this.props.navigation.goBack();
    else this.loadData(true);
  }

  // What managers do -----------------------------------------------------------------------------------------------------

  private canManage = () => OrvaneOrganizationManager.getInstance().getCurrentOrganization()?.isManaged() ?? false;
  /** The outermost group is the organization: everybody is in it, and it stays where it is. */
  private isInner = () => this.state.data !== null && this.state.data.node.parentId !== null;

  /**
   * `run` is a function and not a promise, so the request starts only when `act` calls it. The tag
   * tells the actions of this view apart.
   */
  private save = (tag: string, run: () => Promise<unknown>) =>
    this.act(`OrvaneNodeDetailsView/${tag}`, () => explained(run()));

  private personIds = () => (this.state.data?.node.people ?? []).map(({ id }) => id);

  /** A colleague may choose, too, while the sheet is open: whom she has added or taken out meanwhile stays so. */
  handleOnPressPeople = () => {
    // Taken when the sheet opens. The callback reads the ids again, because the page may have been
    // loaded anew in the meantime, and the difference between the two shows what others did.
    const before = this.personIds();
    this.people.current?.present(this.state.data?.node.people ?? [], (people: OrvanePerson[]) => {
      const now = this.personIds();
      // Those who came in while the sheet was open; the user could not have known of them, so
      // their absence from the choice does not count as taking them out.
      const added = now.filter(id => !before.includes(id));
      // Drops only those who were in the group at the start and have gone since. With `before` [1,
      // 2], `now` [1, 3] and a choice of 1, 2 and 4, person 2 falls out and [1, 4] remains.
      const chosen = people.map(({ id }) => id).filter(id => now.includes(id) || !before.includes(id));
      // In the same example 3 is put back, which gives [1, 4, 3]. The set matters when the user
      // and a colleague both added the same person, who would otherwise be listed twice.
      const personIds = [...new Set([...chosen, ...added])];
      this.save('handleOnPressPeople', () => manager().updateNode(this.nodeId, { personIds }));
    });
  };

  /**
   * The sheet is drawn with `without` set to this group, which leaves out the group and all below
   * it, so a group cannot be moved into itself or its own descendants.
   */
  handleOnPressMove = () =>
    this.places.current?.present(undefined, ([{ id }]: OrvaneNode[]) =>
      this.save('handleOnPressMove', () => manager().moveNode(this.nodeId, id)),
    );

  handleOnPressDelete = () => {
    // The data is surely there: the menu offers deletion only if `isInner` holds, and that
    // requires loaded data.
    const { node, children } = this.state.data!;
    // Groups inside this one call for a different question, so the user learns of them before
    // confirming.
    const question = children.length ? texts.orvane_group_delete_inner : texts.orvane_group_delete;
    this.dialogComponent.current?.present({
      title: fillText(question, { name: node.name ?? '' }),
      buttonPositiveTitle: texts.word_delete,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: () => this.save('handleOnPressDelete', () => manager().deleteNode(this.nodeId)),
    });
  };

  /**
   * Moving and deleting make no sense for the outermost group, so even managers get an empty menu
   * there, as they do before the data has come.
   */
  protected override menu(): Action[] {
    if (!this.canManage() || !this.isInner()) return [];
    return [
      { title: texts.orvane_group_move, icon: 'folder-move-outline', onPress: this.handleOnPressMove },
      { title: texts.word_delete, icon: 'trash-can-outline', destructive: true, onPress: this.handleOnPressDelete },
    ];
  }

  /**
   * The node travels as JSON, and the form turns it back into a model. Its id makes the form save
   * an update instead of a new group.
   */
  protected override buttons() {
    const node = this.state.data?.node;
    if (!node || !this.canManage() || !this.isInner()) return null;
    return (
      <IconButton
        icon="pencil-outline"
        label={texts.word_edit}
        accent
        onPress={() => navigate(this.props.navigation, Screens.ORVANE_NODE_CREATE, { node: node.toJSON() })}
        testID="orvane-node-edit"
      />
    );
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderHead({ node, above }: Group) {
    return (
      <View style={this.styles.head}>
        {above.length > 0 && <Text style={this.styles.above}>{above.join(' › ')}</Text>}
        <Text style={this.styles.name} accessibilityRole="header">
          {node.name}
        </Text>
        {!!node.description && <Text style={this.styles.description}>{node.description}</Text>}
      </View>
    );
  }

  /**
   * Without groups inside, others see no section at all, but managers still do, because its header
   * is their way to add the first one. A row uses `push`, since it leads to the same screen with
   * another id and going back should return to this group.
   */
  private renderChildren({ node, children }: Group) {
    const { navigation } = this.props;
    const canManage = this.canManage();
    if (!children.length && !canManage) return null;
    // Passes the name along with the id, so the form can show the parent at once without asking
    // for it.
    const parent = { id: node.id, name: node.name };
    return (
      <Section
        title={texts.orvane_groups}
        onPress={canManage ? () => navigate(navigation, Screens.ORVANE_NODE_CREATE, { parent }) : undefined}
        testID="orvane-node-add-group"
      >
        {children.length ? (
          children.map(({ id, name, peopleCount }) => (
            <OptionRowComponent
              key={id}
              icon="account-group-outline"
              title={name ?? ''}
              subtitle={fillText(texts.orvane_people_count, { count: peopleCount ?? 0 })}
              onPress={() => push(navigation, Screens.ORVANE_NODE_DETAILS, { nodeId: id })}
              testID="orvane-node-group"
            />
          ))
        ) : (
          <EmptySectionComponent icon="sitemap" title={texts.orvane_groups_none} />
        )}
      </Section>
    );
  }

  /**
   * In the outermost group the people are shown but cannot be chosen, even by managers, because
   * everybody in the organization belongs to it.
   */
  private renderPeople({ node }: Group) {
    const canChoose = this.canManage() && this.isInner();
    return (
      <Section
        title={texts.orvane_people}
        icon="pencil-outline"
        onPress={canChoose ? this.handleOnPressPeople : undefined}
        testID="orvane-node-people"
      >
        {node.people.length ? (
          node.people.map(({ id, name, resourceUrl }) => (
            <PersonRow
              key={id}
              name={name ?? ''}
              picture={resourceUrl}
              initials={getInitialsFromName(name)}
              testID="orvane-node-person"
            />
          ))
        ) : (
          <EmptySectionComponent icon="account-group-outline" title={texts.orvane_people_none} />
        )}
      </Section>
    );
  }

  sections(group: Group) {
    return [
      { body: this.renderHead(group), side: true },
      { body: this.renderChildren(group), side: true },
      { body: this.renderPeople(group) },
    ];
  }

  /**
   * The sheets must be mounted here for the handlers to reach them. Until then the refs are null
   * and, thanks to `?.`, a press does nothing.
   */
  override renderData(group: Group) {
    return (
      <>
        {super.renderData(group)}
        <OrvanePeopleSelector ref={this.people} />
        <OrvaneNodeSelector ref={this.places} without={this.nodeId} />
      </>
    );
  }
}

export default withAppearance(OrvaneNodeDetailsView, styles);
