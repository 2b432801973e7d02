/*
 * Founds an organization, or changes the name and description of the current one when the route
 * says `edits`. `begin` picks the record to start from, and its id later decides in `save` between
 * updating and founding. `leave` looks at `edits` again to choose the way out.
 */
import type { EventAction } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { orvane } from '@/foundation/texts/orvanes/orvane';
import { OrvaneOrganization } from '@/models/orvane/OrvaneOrganization';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import HintText from '@/ui/parts/HintText';
import Section from '@/ui/parts/Section';
import { explained } from './explained';
import { OrvaneOrganizationManager } from './managers/OrvaneOrganizationManager';
import { openOrganization } from './openOrganization';

const texts = textsOf(orvane);

interface Params {
  /** The present one, to change what it is called. */
  edits?: boolean;
}

/**
 * A function, so the instance is fetched on use and not while the module loads.
 */
const manager = () => OrvaneOrganizationManager.getInstance();

/** A new organization, or the name of the present one. */
class OrvaneOrgCreateView extends RecordForm<OrvaneOrganization, ScreenProps<Params>> {
  about() {
    return {
      name: 'OrvaneOrgCreateView',
      title: this.isNew ? texts.orvane_found_title : texts.orvane_edit,
      testID: 'orvane-org',
      save: this.isNew ? texts.orvane_found_action : texts.word_save,
    };
  }

  /**
   * If there is no current organization to edit, the form still gets an empty record to work on.
   */
  begin() {
    const current = this.props.route.params?.edits ? manager().getCurrentOrganization() : null;
    return current ?? new OrvaneOrganization();
  }

  /**
   * A record from `begin` without an id has not been saved yet, so it is founded; one with an id,
   * say 5, is updated under that id.
   */
  save(_: Owner, { id, name, description }: OrvaneOrganization) {
    return id ? explained(manager().update(id, { name, description })) : manager().found({ name, description });
  }

  /**
   * After an edit the form closes in the usual way of its base class. A newly founded organization
   * is opened instead of going back to where the form was called.
   */
  protected override leave(organization: OrvaneOrganization, action: EventAction) {
    if (this.props.route.params?.edits) super.leave(organization, action);
    else openOrganization(this.props.navigation);
  }

  fields() {
    return (
      <Section fields>
        <TextInputComponent {...this.bind('name')} placeholder={texts.orvane_name} required />
        <TextInputComponent {...this.bind('description')} placeholder={texts.orvane_description} />
        {this.isNew && <HintText text={texts.orvane_found_hint} />}
      </Section>
    );
  }
}

export default withAppearance(OrvaneOrgCreateView);
