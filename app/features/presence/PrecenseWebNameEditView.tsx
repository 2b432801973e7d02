/*
 * Edits the name that the link of a public page is made from, for a business or a user. The draft
 * starts from the page in the route or, for a new page, from the name of the account. The typed
 * text passes through toWebName in the check, in the address shown below the field and in save, so
 * what people read there belongs to the name that is sent.
 */
import { Text } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { PresenceApi } from '@/api/presence';
import { inWords } from '@/foundation/logs/inWords';
import type { Palette } from '@/foundation/palette';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { presence } from '@/foundation/texts/presences/presence';
import { toWebName } from '@/models/presence/publicLinks';
import { WebPresence, type WebPresenceSerialized } from '@/models/presence/WebPresence';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { EntityType } from '@/shell/session/entity';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import PersonRow from '@/ui/lists/PersonRow';
import Section from '@/ui/parts/Section';
import { presenceOwner } from './presenceOwner';

const texts = textsOf(presence);
const application = () => ApplicationManager.getInstance();

interface Params {
  entityType?: EntityType;
  /** None for a page that begins with its name. */
  webPresenceSerialized?: WebPresenceSerialized;
}

const styles = (colors: Palette) => ({
  address: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
});

/** Under which name the public page is found. */
class PrecenseWebNameEditView extends RecordForm<WebPresence, ScreenProps<Params>> {
  /**
   * A route that names no entity type means the business.
   */
  private get entityType() {
    return this.props.route.params?.entityType ?? EntityType.BUSINESS;
  }

  /**
   * Any part may be undefined where no user or business is there, so those who read it bring their
   * own fallback.
   */
  private get account() {
    const user = application().getUser();
    if (this.entityType === EntityType.USER)
      return { name: user?.getDisplayName(), picture: user?.getDisplayImage(), initials: user?.getInitials() };
    const business = application().getBusiness();
    return { name: business?.name, picture: business?.getImage(), initials: business?.getInitials() };
  }

  /**
   * The key is the name under which PresenceManageView reads the page from the event. The const
   * assertion keeps these values as literal types instead of plain strings.
   */
  about() {
    return {
      name: 'PrecenseWebNameEditView',
      title: texts.presence_title,
      testID: 'presence-name',
      event: 'PRESENCE_CHANGED',
      key: 'webPresence',
    } as const;
  }

  /** Most shops are called there as they are called. */
  begin() {
    // A page from the route keeps its name untouched; only a new one gets a suggestion, which may
    // be empty when the account has no name.
    const known = this.props.route.params?.webPresenceSerialized?.deserialize();
    return known ?? new WebPresence().copyWith({ webName: toWebName(this.account.name ?? '') });
  }

  protected override header() {
    return { back: false, close: true };
  }

  save(_: Owner, { webName }: WebPresence) {
    const { userId, businessId } = presenceOwner(this.entityType);
    const api = ConnectionManager.getInstance(PresenceApi);
    // The draft can still hold the text as it was typed, so it is converted once more before it is
    // sent.
    const name = toWebName(webName ?? '');
    const saved = this.isNew
      ? api.createWebPresenceName(userId, businessId, name)
      : api.updateWebPresenceName(userId, businessId, name);
    // A name that is already taken gets its own message.
    return inWords(saved, { 'web_presence/name_taken': () => texts.presence_name_taken });
  }

  /**
   * The check counts the characters left after toWebName, so at least 3 have to survive; a true
   * value there marks the text as wrong. The address is shown without its scheme, and a page that
   * exists already gets a second line below it.
   */
  fields() {
    const { draft } = this.state;
    const { name, picture, initials } = this.account;
    const link = draft.copyWith({ webName: toWebName(draft.webName ?? '') }).getLink();
    return (
      <>
        <Section>
          <PersonRow name={name ?? ''} picture={picture} initials={initials} />
        </Section>
        <Section title={texts.presence_address} fields>
          <TextInputComponent
            {...this.bind('webName')}
            placeholder={texts.presence_name}
            onValidate={text => ({ value: toWebName(text).length < 3, text: texts.presence_name_wrong })}
            autoCapitalize="none"
            autoCorrect={false}
            maxLength={60}
            required
          />
          <Text style={this.styles.address} testID="presence-name-address">
            {[link?.replace(/^https?:\/\//, ''), !this.isNew && texts.presence_name_former].filter(Boolean).join('\n')}
          </Text>
        </Section>
      </>
    );
  }
}

export default withAppearance(PrecenseWebNameEditView, styles);
