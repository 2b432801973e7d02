/*
 * Shows the cameras of a business as a list and leads to the detail screen of one. `fetch`
 * supplies the records for the owner it is given, `row` turns each into an option row, and a press
 * on that row ends in `open`, which hands the camera on in serialized form.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { WorkstationsApi } from '@/api/workstations';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { equipment } from '@/foundation/texts/vehicles/equipment';
import type { Camera } from '@/models/workstations/Camera';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';

const texts = textsOf(equipment);

/** The cameras that read licence plates. */
class CameraManagerView extends RecordList<Camera> {
  about() {
    return {
      name: 'CameraManagerView',
      title: texts.vehicle_recognizer_title,
      testID: 'camera-manager',
      empty: texts.cameras_empty_title,
      emptyText: texts.cameras_empty_text,
      icon: 'cctv',
      add: texts.cameras_add,
      event: 'CAMERA_CHANGED',
      key: 'camera',
    } as const;
  }

  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(WorkstationsApi).retrieveCameras(userId, businessId);
  }

  row(camera: Camera) {
    const { id, name, ip, port } = camera;
    // With a port the subtitle is `ip:port`; without one, or with port 0, the address stands
    // alone, and a missing address leaves it empty.
    return new OptionRowComponent({
      title: name ?? '',
      subtitle: port ? `${ip}:${port}` : (ip ?? ''),
      icon: 'cctv',
      fixedHeight: true,
      onPress: () => this.open(camera),
      testID: `camera-manager-${id}`,
    });
  }

  /**
   * Null means that there is no record yet: the detail screen then gets empty params.
   */
  open(camera: Camera | null) {
    navigate(this.props.navigation, Screens.CAMERA_DETAIL, camera ? { cameraSerialized: camera.getSerialized() } : {});
  }
}

export default withAppearance(CameraManagerView);
