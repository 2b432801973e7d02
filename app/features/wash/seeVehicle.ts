import { ConnectionManager } from '@/api/ConnectionManager';
import { WorkstationsApi } from '@/api/workstations';
import { isCutOff } from '@/features/draft/cutOff';
import { error } from '@/foundation/logs/errors';
import { hasNoAnswer } from '@/foundation/logs/errorTitles';
import { session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { vehicleRecognition } from '@/foundation/texts/vehicles/vehicleRecognition';
import type { UserVehicle } from '@/models/customers/UserVehicle';
import type { Json } from '@/models/Model';
import { device } from '@/platform/device';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { CameraManager } from './CameraManager';

const texts = textsOf(vehicleRecognition);

const findCamera = async () => {
  const camera = await ApplicationManager.getInstance().getBindedCamera();
  return camera?.ip?.trim() ? camera : null;
};

/** Whether this device can look at cars, and the business has to know them. */
export const canSeeVehicles = async () =>
  ApplicationManager.getInstance().getBusinessCategory()?.vehicleRequired === true && !!(await findCamera());

/** The vehicle before the camera of this device, or what to tell people when there is none to be seen. */
export async function seeVehicle(expected?: UserVehicle | null): Promise<{ seen: Json } | { problem: string }> {
  let problem = texts.vehicle_recognizer_snapshot_error;
  try {
    const camera = await findCamera();
    if (!camera) return { problem: texts.vehicle_recognizer_no_camera };
    const api = ConnectionManager.getInstance(WorkstationsApi);
    const userId = session().getUser()?.id ?? null;
    const businessId = session().getOwner()?.businessId ?? null;
    const picture = await CameraManager.getInstance().captureSnapshot(camera, (...asked) =>
      api.proveCameraLogin(userId, businessId, ...asked),
    );
    problem = texts.vehicle_recognizer_recognize_error;
    return { seen: await api.recognizeVehicleFromImage(userId, businessId, picture, expected) };
  } catch (failure) {
    error('seeVehicle', failure);
    // The camera is not to blame, nor where the car stands.
    const isOffline = !device.profile().online || isCutOff() || hasNoAnswer(failure);
    return { problem: isOffline ? texts.vehicle_recognizer_offline : problem };
  }
}
