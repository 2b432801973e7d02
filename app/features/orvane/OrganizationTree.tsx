/*
 * Draws an organization as a tree: a header for the root, then one row for each entry that layTree
 * returns, in its order. The rows are flat siblings, not nested views, so each one draws its own
 * piece of the connecting lines, and the pieces meet only because heights and offsets come from
 * the same tables and helpers. The width passed in decides how deep the tree goes and how many
 * faces fit beside a name. A press on the header or a row hands its node to the parent.
 */
import { Text, View } from 'react-native';
import { underWhite } from '@/foundation/format/colors';
import { getInitialsFromName } from '@/foundation/format/names';
import type { ColorKey } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { orvaneGroups } from '@/foundation/texts/orvanes/orvaneGroups';
import type { OrvaneNode } from '@/models/orvane/OrvaneNode';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { letterScale } from '@/ui/base/letters';
import { Touchable } from '@/ui/controls/Touchable';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import { Icon } from '@/ui/parts/Icon';
import { layTree, type TreeRow } from './layTree';
import styles, { BRANCH_HEIGHT, FACE, FACE_STEP, GROUP_HEIGHT, MARK } from './OrganizationTree.styles';

const texts = textsOf(orvaneGroups);

interface OrganizationTreeProps {
  nodes: OrvaneNode[];
  /** Of the column that it stands in. */
  width: number;
  onPress: (node: OrvaneNode) => void;
  testID: string;
}

/** By depth: where the line to a group runs down, and where the group begins. */
const LINES = [0, 55, 105, 146, 184];
/**
 * These offsets go with LINES and the sizes in the styles. A line is 2 wide, so the one at 55 is
 * centred on 56, the middle of the root picture (24 + 64 / 2), and the one at 105 on 106, the
 * middle of a branch mark (84 + 44 / 2). Change one and the others have to follow.
 */
const STARTS = [24, 84, 140, 180, 218];
/** As high as the letters of a name. */
const NAME = 24;
/** Narrower ones have no room for names four steps in. */
const PHONE = 480;
/** What stands beside a name and the faces. */
const BESIDE = 72;
/** About as wide as a letter of a name. */
const LETTER = 8.5;

/**
 * Taken in turn by branch number and used again from the start after the eighth, so branch 8 gets
 * the colour of branch 0.
 */
const branchColors: ColorKey[] = [
  ...(['launcherBlue', 'launcherCopper', 'launcherEmerald', 'launcherPlum'] as const),
  ...(['launcherAmber', 'launcherTeal', 'launcherRose', 'launcherIndigo'] as const),
];

/**
 * Rows grow with the letters: at a scale of 1.5 a branch is 68 * 1.5 = 102 high. The lines use
 * this same height, so they still reach from row to row.
 */
const heightAt = (depth: number) => (depth === 1 ? BRANCH_HEIGHT : GROUP_HEIGHT) * letterScale();
/** Between the mark or name of a group and the end of its row. */
const gapBelow = (depth: number) =>
  depth === 0 ? 0 : (heightAt(depth) - (depth === 1 ? MARK : NAME * letterScale())) / 2;

/** Who belongs where: each branch has its colour, and its groups hang below it. */
class OrganizationTree extends BasePureComponent<OrganizationTreeProps> {
  private colorOf = ({ branch }: TreeRow) => underWhite(this.colors[branchColors[branch % branchColors.length]]);

  /**
   * Draws a vertical line for each depth in through, then the elbow that leads to this row's own
   * group. They are placed absolutely and so take no room from the name.
   */
  private renderLines(row: TreeRow) {
    const { depth, isFirst, through } = row;
    const height = heightAt(depth);
    // A first row reaches up past its own top to touch its parent's mark or name. At scale 1 the
    // first group under a branch starts (68 - 44) / 2 = 12 higher, so its elbow is 52 / 2 + 1 + 12
    // = 39 high and its 2 wide bottom edge is centred on the middle of the row.
    const above = isFirst ? gapBelow(depth - 1) : 0;
    // The line at depth 1 connects different branches, so it stays neutral; deeper ones lie within
    // a single branch and take its colour.
    const colorAt = (at: number) => (at === 1 ? this.colors.placeholderText : this.colorOf(row));
    return (
      <>
        {through.map(at => (
          <View
            key={at}
            style={[
              this.styles.line,
              { left: LINES[at], backgroundColor: colorAt(at) },
              { top: at === depth ? -above : 0, height: height + (at === depth ? above : 0) },
            ]}
          />
        ))}
        <View
          style={[
            this.styles.elbow,
            { left: LINES[depth], top: -above, height: height / 2 + 1 + above, borderColor: colorAt(depth) },
          ]}
        />
      </>
    );
  }

  /** A name is read in full before faces have room. */
  private renderFaces({ name, people }: OrvaneNode, depth: number) {
    // An estimate from the number of letters, not a measurement. At width 600, depth 2, scale 1
    // and a name of 10 letters, 600 - 140 - 72 - 85 leaves 303, enough for 10 faces at 28 each.
    const room = this.props.width - STARTS[depth] - BESIDE - (name ?? '').length * LETTER * letterScale();
    const most = Math.floor(room / FACE_STEP);
    // A long name or a narrow column can make this zero or negative. It must stop here, since
    // slice with a negative end would count from the back of the list and still show faces.
    if (most < 1 || !people.length) return null;
    return (
      <View style={this.styles.faces}>
        {people.slice(0, most).map(({ id, name, resourceUrl }) => (
          <AvatarComponent
            key={id}
            size={FACE}
            source={resourceUrl}
            initials={getInitialsFromName(name)}
            style={this.styles.face}
          />
        ))}
      </View>
    );
  }

  /**
   * An arrow field, because render passes it to map without binding it. The rows share one testID,
   * so a test has to tell them apart by label or position.
   */
  private renderRow = (row: TreeRow) => {
    const { node, depth, hidden } = row;
    const isBranch = depth === 1;
    const name = node.name ?? '';
    const count = node.peopleCount ?? 0;
    return (
      <Touchable
        key={node.id}
        style={[this.styles.row, { height: heightAt(depth), paddingLeft: STARTS[depth] }]}
        onPress={() => this.props.onPress(node)}
        accessibilityLabel={`${name}, ${fillText(texts.orvane_people_count, { count })}`}
        testID={`${this.props.testID}-group`}
      >
        {this.renderLines(row)}
        {isBranch && (
          <View style={[this.styles.mark, { backgroundColor: this.colorOf(row) }]} aria-hidden>
            <Text style={this.styles.mark_text}>{getInitialsFromName(name, null, 1).toUpperCase()}</Text>
          </View>
        )}
        <Text style={isBranch ? this.styles.branch_name : this.styles.group_name} numberOfLines={2}>
          {name}
        </Text>
        {hidden > 0 && (
          <View style={this.styles.hidden}>
            <Icon name="sitemap" size={16} color={this.colors.iconSecondary} />
            <Text style={this.styles.hidden_text}>{hidden}</Text>
          </View>
        )}
        {!isBranch && this.renderFaces(node, depth)}
        <Text style={isBranch ? this.styles.branch_count : this.styles.group_count}>{count}</Text>
      </Touchable>
    );
  };

  private renderRoot(root: OrvaneNode, groups: number) {
    const people = root.peopleCount ?? 0;
    // Groups are named only when there are several of both: 12 people in 1 group are shown as a
    // plain count of people.
    const isMany = people > 1 && groups > 1;
    return (
      <Touchable style={this.styles.root} onPress={() => this.props.onPress(root)} testID={`${this.props.testID}-root`}>
        <View style={this.styles.picture} aria-hidden>
          <Text style={this.styles.picture_text}>{getInitialsFromName(root.name).toUpperCase()}</Text>
        </View>
        <View style={this.theme.flex_1}>
          <Text style={this.styles.name} numberOfLines={2} accessibilityRole="header">
            {root.name}
          </Text>
          <Text style={this.styles.text}>
            {isMany
              ? fillText(texts.orvane_people_in_groups, { people, groups })
              : fillText(texts.orvane_people_count, { count: people })}
          </Text>
        </View>
      </Touchable>
    );
  }

  override render() {
    const { nodes, width } = this.props;
    // Only a parentId of exactly null marks the root. Without such a node the header is left out
    // and the rows are still drawn.
    const root = nodes.find(({ parentId }) => parentId === null);
    // The header's group count is every node but the root, however many rows are shown. LINES and
    // STARTS end at index 4, so allowing more than 4 steps here needs new entries in both, or
    // deeper rows get undefined offsets.
    return (
      <View>
        {root && this.renderRoot(root, nodes.length - 1)}
        {layTree(nodes, width < PHONE ? 3 : 4).map(this.renderRow)}
      </View>
    );
  }
}

export default withAppearance(OrganizationTree, styles);
