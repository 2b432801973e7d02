import type { UserVehicle } from '@/models/customers/UserVehicle';

/** What it looks like, without its plate. */
export const describeVehicle = ({ brand, model, color, year }: UserVehicle) =>
  [[brand, model].filter(Boolean).join(' '), color, year].filter(Boolean).join(' · ');

/** By its plate, as it is known at a counter. */
export const nameVehicle = (vehicle: UserVehicle) =>
  [vehicle.licensePlate, describeVehicle(vehicle)].filter(Boolean).join(' · ');
