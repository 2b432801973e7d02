/*
 * Loads the nodes of the current organization and draws them as a tree in which a press opens a
 * group. `fetch` supplies the nodes, `sections` lays out the tree, and `renderData` puts the
 * coloured ground and the floating button around it. The number of nodes decides how a new group
 * is offered: with exactly one node by a card below the tree, with more by the floating button.
 * Both lead to the same screen and are meant for managers.
 */
import { Dimensions, View } from 'react-native';
import { textsOf } from '@/foundation/texts/Localization';
import { orvaneGroups } from '@/foundation/texts/orvanes/orvaneGroups';
import { orvaneTabs } from '@/foundation/texts/orvanes/orvaneTabs';
import { OrvaneNode } from '@/models/orvane/OrvaneNode';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import { COLUMN_WIDTH } from '@/ui/base/theme';
import FloatingButton from '@/ui/controls/FloatingButton';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import { OrvaneNodeManager } from './managers/OrvaneNodeManager';
import { OrvaneOrganizationManager } from './managers/OrvaneOrganizationManager';
import OrganizationTree from './OrganizationTree';

const texts = textsOf(orvaneGroups, orvaneTabs);

/**
 * Asked anew at each use, so a change of organization is seen. There may be none, hence the `?.`
 * wherever it is called.
 */
const organization = () => OrvaneOrganizationManager.getInstance().getCurrentOrganization();

/** The whole organization at a glance: its groups as a tree, with the people in them. */
class OrvaneHierarchyHomeView extends Overview<OrvaneNode[]> {
  about() {
    return {
      name: 'OrvaneHierarchyHomeView',
      title: texts.orvane_tab_organization,
      testID: 'orvane-home',
      event: 'ORVANE_NODE_CHANGED',
    } as const;
  }

  async fetch() {
    const nodes = await OrvaneNodeManager.getInstance().listNodes(organization()?.id);
    return nodes.map(node => new OrvaneNode().deserialize(node));
  }

  protected override hasWayBack() {
    return false;
  }

  protected override header() {
    return { buttons: true, showAvatar: true };
  }

  /**
   * Passes the id alone, not the node it came from.
   */
  private handleOnPressNode = ({ id }: OrvaneNode) =>
    navigate(this.props.navigation, Screens.ORVANE_NODE_DETAILS, { nodeId: id });
  private handleOnPressAdd = () => navigate(this.props.navigation, Screens.ORVANE_NODE_CREATE, {});

  sections(nodes: OrvaneNode[]) {
    // The tree gets the smaller of the two widths. If the column were 600, a window of 390 would
    // give 390 and one of 1024 would give 600.
    const width = Math.min(COLUMN_WIDTH, Dimensions.get('window').width);
    return [
      {
        body: (
          <View style={this.theme.pt16}>
            <OrganizationTree nodes={nodes} width={width} onPress={this.handleOnPressNode} testID="orvane-home" />
            {nodes.length === 1 && this.renderNothing()}
          </View>
        ),
      },
    ];
  }

  /**
   * One node alone counts as having no groups yet. Those who do not manage the organization see
   * the same words, but without a title for the button.
   */
  renderNothing() {
    const isManager = organization()?.isManaged();
    return (
      <InfoCardComponent
        icon="sitemap"
        title={texts.orvane_groups_empty}
        subtitle={texts.orvane_groups_empty_text}
        buttonTitle={isManager ? texts.orvane_group_new : undefined}
        onPress={this.handleOnPressAdd}
        buttonTestID="orvane-home-empty-add"
      />
    );
  }

  /** The tree stands on one ground, whose lines no edge cuts. */
  override renderData(nodes: OrvaneNode[]) {
    // The button waits for a second node, because with one node the card already offers the same
    // action. With no nodes at all neither of them appears.
    return (
      <View style={[this.theme.flex_1, { backgroundColor: this.colors.secondaryContent }]}>
        {super.renderData(nodes)}
        {nodes.length > 1 && organization()?.isManaged() && (
          <FloatingButton title={texts.orvane_group_new} onPress={this.handleOnPressAdd} testID="orvane-home-add" />
        )}
      </View>
    );
  }
}

export default withAppearance(OrvaneHierarchyHomeView);
