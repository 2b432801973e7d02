/*
 * Sets a titled section around a sideways scrolling strip with one card per business, in the order
 * given. Position and press handler are passed on unchanged to the cards.
 */
import type { Business } from '@/models/business/Business';
import Section from '@/ui/parts/Section';
import type { Here } from './here';
import ShopCard from './ShopCard';
import { Strip } from './Strip';

interface ShopStripProps {
  title: string;
  businesses: Business[];
  here: Here | null;
  onPress: (business: Business) => void;
  /**
   * Joined to the business code: the prefix "near" and the code "A1" give "near-A1".
   */
  testIDPrefix: string;
}

/** Shops side by side, under what they have in common. */
export const ShopStrip = ({ title, businesses, here, onPress, testIDPrefix }: ShopStripProps) => (
  <Section title={title} bare>
    <Strip>
      {businesses.map(one => (
        <ShopCard key={one.id} business={one} here={here} onPress={onPress} testID={`${testIDPrefix}-${one.code}`} />
      ))}
    </Strip>
  </Section>
);
