/*
 * Shows an organization's invitation, with its name in the title and a text below, and offers one
 * button to decline and one to accept. Both buttons report through the same callback and differ
 * only in the boolean they pass. The card keeps no state and sends nothing itself, so whatever
 * follows an answer, taking the card away included, is up to the parent.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { orvane } from '@/foundation/texts/orvanes/orvane';
import type { OrvaneOrganization } from '@/models/orvane/OrvaneOrganization';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';
import Panel from '@/ui/parts/Panel';

const texts = textsOf(orvane);

interface InvitationCardProps {
  organization: OrvaneOrganization;
  /**
   * Gets true from the accept button and false from the decline button, with the organization that
   * was on the card.
   */
  onAnswer: (organization: OrvaneOrganization, accepts: boolean) => void;
}

const styles = (colors: Palette) => ({
  container: { gap: 16, padding: 24 },
  title: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  text: { marginTop: 4, fontFamily: FontFamily.regular, fontSize: 15, lineHeight: 21, color: colors.secondaryText },
  buttons: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  decline: { flex: 1, height: 44, alignItems: 'center', justifyContent: 'center' },
  accept: { flex: 2 },
});

/** An organization that would like to have her. */
class InvitationCard extends BasePureComponent<InvitationCardProps> {
  override render() {
    const { organization, onAnswer } = this.props;
    // A null name becomes an empty string before it is filled into the title. The description
    // falls back with || instead, so an empty one gives way to the standard text just as null
    // does.
    return (
      <Panel>
        <View style={this.styles.container} testID="orvane-invitation">
          <View>
            <Text style={this.styles.title} accessibilityRole="header">
              {fillText(texts.orvane_invitation, { name: organization.name ?? '' })}
            </Text>
            <Text style={this.styles.text}>{organization.description || texts.orvane_invitation_text}</Text>
          </View>
          <View style={this.styles.buttons}>
            <LinkButtonComponent
              title={texts.orvane_decline}
              style={this.styles.decline}
              onPress={() => onAnswer(organization, false)}
              testID="orvane-invitation-decline"
            />
            <ButtonComponent
              title={texts.orvane_accept}
              style={this.styles.accept}
              onPress={() => onAnswer(organization, true)}
              testID="orvane-invitation-accept"
            />
          </View>
        </View>
      </Panel>
    );
  }
}

export default withAppearance(InvitationCard, styles);
