import type { Point } from '@/foundation/format/polyline';

/** A point on the map. */
export class Location {
  constructor(
    public latitude?: number | null,
    public longitude?: number | null,
    public accuracy?: number | null,
  ) {}

  hasLocation() {
    return !!this.latitude && !!this.longitude;
  }

  /** As requests write it, or shortened for display. */
  toString(short = false) {
    if (!this.hasLocation()) return '';
    const parts = [this.latitude, this.longitude].map(String);
    return short ? parts.map(part => part.slice(0, 11)).join(', ') : parts.join(',');
  }
}

/** For a map; null while the place is not known. */
export const pointOf = (place: Location | null | undefined): Point | null =>
  place?.hasLocation() ? { latitude: place.latitude!, longitude: place.longitude! } : null;
