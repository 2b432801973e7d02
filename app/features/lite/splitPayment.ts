export type Way = 'card' | 'cash' | 'both';

/** Who pays how much of a total, in hundredths, from what was typed. */
export function splitPayment(way: Way, totalMinor: number, typedMinor: number) {
  if (way === 'card') return { cashMinor: 0, tenderedMinor: 0, changeMinor: 0, missingMinor: 0 };
  if (way === 'both') {
    const cashMinor = Math.min(typedMinor, totalMinor);
    return { cashMinor, tenderedMinor: cashMinor, changeMinor: 0, missingMinor: 0 };
  }
  const tenderedMinor = typedMinor || totalMinor;
  const changeMinor = Math.max(0, tenderedMinor - totalMinor);
  return { cashMinor: totalMinor, tenderedMinor, changeMinor, missingMinor: Math.max(0, totalMinor - tenderedMinor) };
}
