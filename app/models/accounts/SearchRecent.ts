import { Business } from '../business/Business';
import { Model } from '../Model';
import { User } from './User';

/** Something the user searched for, with whom they visited. */
export class SearchRecent extends Model {
  static override nested = { visitedUser: () => User, visitedBusiness: () => Business };

  id: number | null = null;
  term: string | null = null;
  visitedUser: User | null = null;
  visitedBusiness: Business | null = null;
}
