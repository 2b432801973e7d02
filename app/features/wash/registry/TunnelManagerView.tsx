/*
 * Shows the wash tunnels of a business as a list and leads to the detail screen of one. `fetch`
 * reads them for the owner it is given, `row` draws each with its name and reference, and a press
 * passes that same record to `open`, which serializes it for the route.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { WorkstationsApi } from '@/api/workstations';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { equipment } from '@/foundation/texts/vehicles/equipment';
import type { Tunnel } from '@/models/workstations/Tunnel';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';

const texts = textsOf(equipment);

/** The wash tunnels of the business. How each is reached stands with the device that works there. */
class TunnelManagerView extends RecordList<Tunnel> {
  /**
   * Event and key match those of `TunnelDetailView`, so that both screens speak of the same kind
   * of change.
   */
  about() {
    return {
      name: 'TunnelManagerView',
      title: texts.tunnels_title,
      testID: 'tunnel-manager',
      empty: texts.tunnels_empty_title,
      emptyText: texts.tunnels_empty_text,
      icon: 'car-outline',
      add: texts.tunnels_add,
      event: 'TUNNEL_CHANGED',
      key: 'tunnel',
    } as const;
  }

  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(WorkstationsApi).retrieveTunnels(userId, businessId);
  }

  row(tunnel: Tunnel) {
    return new OptionRowComponent({
      title: tunnel.name ?? '',
      subtitle: tunnel.reference ?? '',
      icon: 'car-wash',
      fixedHeight: true,
      onPress: () => this.open(tunnel),
      testID: `tunnel-manager-${tunnel.id}`,
    });
  }

  /**
   * Without a tunnel the params stay empty, and the detail screen begins a new one.
   */
  open(tunnel: Tunnel | null) {
    navigate(this.props.navigation, Screens.TUNNEL_DETAIL, tunnel ? { tunnelSerialized: tunnel.getSerialized() } : {});
  }
}

export default withAppearance(TunnelManagerView);
