/*
 * Edits one wash tunnel or makes a new one, with a name and a reference. `begin` fills the draft
 * from the route, `fields` binds the inputs to it, and `save` or `remove` sends the outcome to the
 * workstations API. `isNew` decides both the title and which call saves.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { WorkstationsApi } from '@/api/workstations';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { equipment } from '@/foundation/texts/vehicles/equipment';
import { Tunnel, type TunnelSerialized } from '@/models/workstations/Tunnel';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(equipment);

/** A wash tunnel of the business. */
class TunnelDetailView extends RecordForm<Tunnel, ScreenProps<{ tunnelSerialized?: TunnelSerialized }>> {
  about() {
    return {
      name: 'TunnelDetailView',
      title: this.isNew ? texts.tunnels_add : texts.tunnels_edit,
      testID: 'tunnel-detail',
      event: 'TUNNEL_CHANGED',
      key: 'tunnel',
    } as const;
  }

  /**
   * A route without params, or without a tunnel in them, starts the form with an empty `Tunnel`.
   */
  begin() {
    return this.props.route.params?.tunnelSerialized?.deserialize() ?? new Tunnel();
  }

  /**
   * An update sends the whole tunnel, its ID included, while `remove` needs the ID alone.
   */
  save({ userId, businessId }: Owner, tunnel: Tunnel) {
    const api = ConnectionManager.getInstance(WorkstationsApi);
    return this.isNew ? api.createTunnel(userId, businessId, tunnel) : api.updateTunnel(userId, businessId, tunnel);
  }

  protected override remove({ userId, businessId }: Owner, { id }: Tunnel) {
    return ConnectionManager.getInstance(WorkstationsApi).deleteTunnel(userId, businessId, id);
  }

  /**
   * Only the name is required; a tunnel may go without a reference.
   */
  fields() {
    return (
      <Section fields>
        <TextInputComponent {...this.bind('name')} placeholder={texts.tunnels_name} required />
        <TextInputComponent {...this.bind('reference')} placeholder={texts.tunnels_reference} />
      </Section>
    );
  }
}

export default withAppearance(TunnelDetailView);
