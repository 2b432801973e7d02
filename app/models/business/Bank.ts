/*
 * Holds a bank's id and name, with no behaviour of its own.
 */
import { Model } from '../Model';

export class Bank extends Model {
  id: number | null = null;
  name: string | null = null;
}
