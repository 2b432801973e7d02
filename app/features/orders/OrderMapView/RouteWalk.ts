import type { Point } from '@/foundation/format/polyline';
import { radialDistanceFromLocations } from '@/models/places/distance';

const STEP_MS = 100;

/** The place on the way that is nearest to a point; the earlier one where two are equally near. */
function nearestOf(route: readonly Point[], { latitude, longitude }: Partial<Point>) {
  const distances = route.map(one => radialDistanceFromLocations(latitude, longitude, one.latitude, one.longitude));
  return Math.max(0, distances.indexOf(Math.min(...distances)));
}

/** Moves along a way, point by point, towards wherever somebody was seen last. */
export class RouteWalk {
  private target = 0;
  private timer: ReturnType<typeof setTimeout> | null = null;
  at = 0;

  constructor(
    private readonly route: readonly Point[],
    private readonly onStep: () => void,
  ) {}

  /** A walk under way turns to the new place. */
  goTo(seen: Partial<Point>) {
    this.target = nearestOf(this.route, seen);
    if (!this.timer) this.step();
  }

  private step = () => {
    this.timer = null;
    if (this.at === this.target) return;
    this.at += Math.sign(this.target - this.at);
    this.onStep();
    this.timer = setTimeout(this.step, STEP_MS);
  };

  end() {
    if (this.timer) clearTimeout(this.timer);
    this.target = this.at;
  }
}
