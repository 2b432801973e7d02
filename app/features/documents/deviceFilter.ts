/*
 * Builds the filter by device for a list of records. Picking it hands two functions to `ask`: one
 * that requests the devices, one that offers them in the action sheet. The action that is pressed
 * then passes its device to `choose`, or undefined for all devices.
 */
import type { RefObject } from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { DeviceProfileApi } from '@/api/deviceProfile';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import type { DeviceProfile } from '@/models/devices/DeviceProfile';
import type ActionSheet from '@/ui/archetypes/ActionSheet';
import type { FilterField } from '@/ui/archetypes/FilterSheet';

const texts = textsOf(orderRecords);

/**
 * The caller decides how `ask` is run and when `show` gets the devices, so waiting and failures
 * are handled on its side.
 */
export type AskForDevices = (ask: () => Promise<DeviceProfile[]>, show: (devices: DeviceProfile[]) => void) => void;

/** Limits a list to what was done at one device of the business. Whoever works without one has no such filter. */
export const deviceFilter = (
  businessId: number | null | undefined,
  sheet: RefObject<InstanceType<typeof ActionSheet> | null>,
  ask: AskForDevices,
): FilterField[] => {
  // An id of 0 counts as no business too.
  if (!businessId) return [];
  const pick = (choose: (value: unknown) => void) =>
    ask(
      () => ConnectionManager.getInstance(DeviceProfileApi).listBusinessDevices(businessId),
      devices =>
        sheet.current?.present({
          title: texts.order_search_device,
          actions: [
            { title: texts.word_all, onPress: () => choose(undefined) },
            ...devices.map(device => ({ title: device.getDisplayName(), onPress: () => choose(device) })),
          ],
        }),
    );
  const text = (device: DeviceProfile) => device.getDisplayName();
  return [{ kind: 'pick', name: 'device', label: texts.order_search_device, text, pick }];
};
