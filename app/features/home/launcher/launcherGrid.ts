import { Dimensions } from 'react-native';
import { device } from '@/platform/device';
import { isTabletHorizontal } from '@/shell/session/screen';
import { letterScale } from '@/ui/base/letters';
import type { ShownSection } from './launcherSections';

/** Side by side: larger letters need the room of the fourth. */
const tilesInLine = () => (letterScale() > 1.1 ? 3 : 4);
/** From the sides of the window to the cards, as for all that stands on the same screen. */
const EDGE = 24;
/** The title of a section, with the room around it. */
export const TITLE_HEIGHT = 48;
/** Above and below the tiles of a card. */
const CARD_EDGES = 10;

const within = (least: number, value: number, most: number) => Math.min(most, Math.max(least, value));

/** How the launcher fills the window: one section in a line, two on tablets held sideways, each with as many tiles. */
export function getGridMetrics({ width } = Dimensions.get('window'), tablet = device.profile().tablet) {
  const wide = isTabletHorizontal();
  const [margin, padding, lines] = wide ? [6, 4, 2] : [8, tablet ? 8 : 4, 1];
  const inset = EDGE - margin;
  const section = Math.floor((width - 2 * inset) / lines);
  const card = section - 2 * margin;
  const tile = Math.floor((card - 2 * padding) / tilesInLine());
  const icon = wide ? within(48, tile - 16, 68) : tablet ? within(72, tile - 24, 128) : 56;
  // On payment terminals a long word still stands on one line.
  const [fontSize, lineHeight] = tablet && !wide ? [15, 20] : [tile < 80 ? 11 : 12, 16];
  return {
    ...{ inset, margin, padding, section, card, tile, icon, fontSize, lineHeight },
    lines,
    radius: tablet && !wide ? 24 : 16,
    /** With a name of two lines below the icon. */
    tileHeight: 8 + icon + 6 + 2 * lineHeight,
  };
}
type GridMetrics = ReturnType<typeof getGridMetrics>;

const sectionHeight = ({ apps }: ShownSection, { tileHeight }: GridMetrics) =>
  TITLE_HEIGHT + CARD_EDGES + Math.ceil(apps.length / tilesInLine()) * tileHeight;

/** As high as the sections draw it: those in one line are as high as the highest of them. */
export function launcherHeight(sections: ShownSection[], metrics: GridMetrics): number {
  const heights = sections.map(section => sectionHeight(section, metrics));
  let total = 0;
  for (let place = 0; place < heights.length; place += metrics.lines)
    total += Math.max(...heights.slice(place, place + metrics.lines));
  return total && total + 12;
}
