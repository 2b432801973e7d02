interface Car {
  licensePlate?: string | null;
}

/** A plate is the same however its groups are set apart. */
export const plateOf = (text: unknown): string =>
  String(text ?? '')
    .replace(/[^\p{L}\d]/gu, '')
    .toUpperCase();

const platesOf = (cars: readonly Car[]) => cars.map(({ licensePlate }) => plateOf(licensePlate)).filter(Boolean);

/** Whether one of the cars that were seen is among these; null where no plate can tell. */
export function hasSeenCar(cars: readonly Car[], seen: readonly Car[]): boolean | null {
  const [own, others] = [platesOf(cars), platesOf(seen)];
  if (!cars.length && others.length) return false;
  return own.length && others.length ? others.some(plate => own.includes(plate)) : null;
}
