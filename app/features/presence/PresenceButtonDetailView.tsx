/*
 * Adds, edits and deletes one link button of a public page. The page comes along through the
 * route, because its id is part of each request and because listeners are told of a changed page,
 * not of a changed button. For that, announce puts the button into the page or takes it out and
 * dispatches PRESENCE_CHANGED, which PresenceManageView takes over without loading again.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { PresenceApi } from '@/api/presence';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { presence } from '@/foundation/texts/presences/presence';
import { toPublicLink } from '@/models/presence/publicLinks';
import {
  WebPresence,
  WebPresenceButton,
  type WebPresenceButtonSerialized,
  type WebPresenceSerialized,
} from '@/models/presence/WebPresence';
import type { EntityType } from '@/shell/session/entity';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Section from '@/ui/parts/Section';
import { presenceOwner } from './presenceOwner';

const texts = textsOf(presence);

interface Params {
  entityType?: EntityType;
  webPresenceSerialized: WebPresenceSerialized;
  /**
   * PresenceManageView passes a fresh, empty button here when one is to be added.
   */
  webPresenceButtonSerialized?: WebPresenceButtonSerialized;
}

/** A link of the public page, for a thumb. */
class PresenceButtonDetailView extends RecordForm<WebPresenceButton, ScreenProps<Params>> {
  /**
   * Read once from the route. Fields of a subclass are set after the base constructor has run, so
   * nothing called from there can use it yet.
   */
  private presence = this.props.route.params?.webPresenceSerialized?.deserialize() ?? new WebPresence();

  about() {
    return {
      name: 'PresenceButtonDetailView',
      title: this.isNew ? texts.presence_button_add : texts.presence_button_edit,
      testID: 'presence-button',
    };
  }

  begin() {
    return this.props.route.params?.webPresenceButtonSerialized?.deserialize() ?? new WebPresenceButton();
  }

  /**
   * The arguments that all three requests begin with, in their order. The const assertion keeps
   * this a tuple, which is what lets it be spread into the calls.
   */
  private get place() {
    const { userId, businessId } = presenceOwner(this.props.route.params?.entityType);
    return [userId, businessId, this.presence.id] as const;
  }

  save(_: Owner, draft: WebPresenceButton) {
    const api = ConnectionManager.getInstance(PresenceApi);
    // A new button does not know its page yet, so the id is set here for both ways of saving.
    const button = draft.copyWith({ webPresenceId: this.presence.id });
    return this.isNew
      ? api.createWebPresenceButton(...this.place, button)
      : api.updateWebPresenceButton(...this.place, draft.id, button);
  }

  protected override remove(_: Owner, { id }: WebPresenceButton) {
    return ConnectionManager.getInstance(PresenceApi).deleteWebPresenceButton(...this.place, id);
  }

  /** The page that holds it shows it at once. */
  protected override announce(button: WebPresenceButton, action: EventAction) {
    const webPresence = this.presence.copyWith();
    // Only a deletion differs; an added button and a changed one both go through the same setter.
    if (action === EventAction.DELETE) webPresence.removeWebPresenceButton(button);
    else webPresence.setWebPresenceButton(button);
    // For the page this is an update even when the button was deleted, since the page itself
    // remains.
    EventManager.getInstance().dispatchEvent(EventType.PRESENCE_CHANGED, { action: EventAction.UPDATE, webPresence });
  }

  /**
   * An address is refused when toPublicLink makes no link of it.
   */
  fields() {
    return (
      <Section fields>
        <TextInputComponent
          {...this.bind('label')}
          placeholder={texts.presence_button_label}
          autoCapitalize="sentences"
          maxLength={40}
          required
        />
        <TextInputComponent
          {...this.bind('url')}
          placeholder={texts.presence_button_url}
          onValidate={text => ({ value: !toPublicLink(text), text: texts.presence_button_wrong })}
          autoCapitalize="none"
          autoCorrect={false}
          inputMode="url"
          required
        />
      </Section>
    );
  }
}

export default withAppearance(PresenceButtonDetailView);
