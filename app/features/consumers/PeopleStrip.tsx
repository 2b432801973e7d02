import type { User } from '@/models/accounts/User';
import Section from '@/ui/parts/Section';
import PersonCard from './PersonCard';
import { Strip } from './Strip';

interface PeopleStripProps {
  title: string;
  users: User[];
  /** Said instead of her trade, where it is known. */
  textOf?: (user: User) => string | null | undefined;
  onPress: (user: User) => void;
  testIDPrefix: string;
}

/** People who can be booked, side by side. */
export const PeopleStrip = ({ title, users, textOf, onPress, testIDPrefix }: PeopleStripProps) => (
  <Section title={title} bare>
    <Strip>
      {users.map(one => (
        <PersonCard
          key={one.id}
          user={one}
          text={textOf?.(one) || one.getDescriptionWithCategory()}
          onPress={onPress}
          testID={`${testIDPrefix}-${one.code}`}
        />
      ))}
    </Strip>
  </Section>
);
