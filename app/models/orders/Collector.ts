/** Another device that has been asked to take the money of an order, and has not said yet how that has ended. */
export interface Collector {
  /** The live request, which says how it goes. */
  request: string;
  /** As people call the device. */
  name: string;
}
