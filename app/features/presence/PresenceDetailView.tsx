/*
 * Edits the social networks of a public page, with one field for each entry of SOCIAL_NETWORKS.
 * The same list decides what save sends, so a network added there turns up in the form and in the
 * request together. The page to edit comes serialized through the route.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { pick } from '@/api/core/wire';
import { PresenceApi } from '@/api/presence';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { presence } from '@/foundation/texts/presences/presence';
import { SOCIAL_NETWORKS, type SocialNetwork, toSocialLink } from '@/models/presence/publicLinks';
import { WebPresence, type WebPresenceSerialized } from '@/models/presence/WebPresence';
import type { EntityType } from '@/shell/session/entity';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Section from '@/ui/parts/Section';
import { presenceOwner } from './presenceOwner';
import { networkTitle } from './socialNetworks';

const texts = textsOf(presence);

interface Params {
  webPresenceSerialized: WebPresenceSerialized;
  entityType?: EntityType;
}

/** Where else the shop can be found. */
class PresenceDetailView extends RecordForm<WebPresence, ScreenProps<Params>> {
  about() {
    return {
      name: 'PresenceDetailView',
      title: texts.presence_social,
      testID: 'presence-detail',
      event: 'PRESENCE_CHANGED',
      key: 'webPresence',
    } as const;
  }

  begin() {
    return this.props.route.params?.webPresenceSerialized?.deserialize() ?? new WebPresence();
  }

  save(_: Owner, draft: WebPresence) {
    const { userId, businessId } = presenceOwner(this.props.route.params?.entityType);
    // Only the networks are sent. The rest of the draft is as old as the moment the form was
    // opened, and sending it too could undo a theme or switch changed since.
    const networks = pick(draft, ...SOCIAL_NETWORKS);
    return ConnectionManager.getInstance(PresenceApi).updateWebPresence(userId, businessId, draft.id, networks);
  }

  /**
   * Takes the network first and returns the check for its field. A true value marks text that
   * toSocialLink can make no link of; WhatsApp has its own message because it asks for a number.
   */
  private judge = (network: SocialNetwork) => (text: string) => ({
    value: !toSocialLink(network, text),
    text: network === 'whatsapp' ? texts.presence_social_number : texts.presence_social_wrong,
  });

  fields() {
    return (
      <Section fields>
        {SOCIAL_NETWORKS.map(network => (
          <TextInputComponent
            key={network}
            {...this.bind(network)}
            placeholder={network === 'whatsapp' ? texts.presence_social_number : networkTitle(network)}
            onValidate={this.judge(network)}
            autoCapitalize="none"
            autoCorrect={false}
          />
        ))}
      </Section>
    );
  }
}

export default withAppearance(PresenceDetailView);
