import type { UserVehicle } from '@/models/customers/UserVehicle';

/** What it looks like, without its plate. */
export const describeVehicle = ({ brand, model, color, year }: UserVehicle) =>
  [[brand, model].filter(Boolean).join(' '), color, year].filter(Boolean).join(' · ');
