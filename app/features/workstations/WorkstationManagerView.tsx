/*
 * Lists the workstations of the business and opens the one that is pressed. The list archetype
 * does the loading and drawing; this class supplies the request, the look of a row and the
 * destination. The `event` and `key` of `about` match what `WorkstationManager` dispatches when a
 * station is renamed or removed.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { WorkstationsApi } from '@/api/workstations';
import type { Owner } from '@/foundation/session';
import { device } from '@/foundation/texts/device';
import { textsOf } from '@/foundation/texts/Localization';
import { workstationDevices } from '@/foundation/texts/workstations/workstationDevices';
import { type Workstation, WorkstationType } from '@/models/workstations/Workstation';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import { describeStation } from './stationTypes';

const texts = textsOf(device, workstationDevices);

type Station = Workstation & { id: number };
/**
 * These types open a summary; all others go straight to their details.
 */
const withSummary: Workstation['type'][] = [
  WorkstationType.KITCHEN_DISPLAY,
  WorkstationType.STATUS_DISPLAY,
  WorkstationType.TUNNEL_DISPLAY,
];

/** The business's devices with one job. A new one begins on the device itself. */
class WorkstationManagerView extends RecordList<Station> {
  about() {
    return {
      name: 'WorkstationManagerView',
      title: texts.device_screens,
      testID: 'workstation-manager',
      empty: texts.workstation_manager_empty_title,
      emptyText: texts.workstation_manager_empty_text,
      icon: 'chef-hat',
      event: 'WORKSTATION_CHANGED',
      key: 'workstation',
    } as const;
  }

  protected override canAdd() {
    return false;
  }

  async fetch({ businessId }: Owner) {
    // Without a business there is nothing to ask for, so the list is empty and no request is made.
    if (!businessId) return [];
    return (await ConnectionManager.getInstance(WorkstationsApi).retrieveWorkstations(businessId)) as Station[];
  }

  row(station: Station) {
    const { title, icon } = describeStation(station.type);
    // A station without a name shows its type as title, and then again as subtitle. An empty name
    // is not replaced, since `??` reacts to null and undefined alone.
    return new OptionRowComponent({
      title: station.name ?? title,
      subtitle: title,
      icon,
      fixedHeight: true,
      onPress: () => this.open(station),
      testID: `workstation-manager-${station.id}`,
    });
  }

  open(workstation: Station | null) {
    if (!workstation) return;
    // The two screens take different parameters: the summary expects the station as JSON text, the
    // details expect the object itself.
    if (withSummary.includes(workstation.type))
      navigate(this.props.navigation, Screens.WORKSTATION_SUMMARY, {
        workstationSerialized: JSON.stringify(workstation),
      });
    else navigate(this.props.navigation, Screens.WORKSTATION_DETAIL, { workstation });
  }
}

export default withAppearance(WorkstationManagerView);
