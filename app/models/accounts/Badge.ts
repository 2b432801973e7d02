/*
 * Describes a badge with a name in two languages, a color and the group it is meant for, and
 * prepares its name and color for display.
 */
import { themeColors } from '@/foundation/palette';
import { nameInLanguage } from '@/foundation/texts/Localization';
import { Model, type OneOf } from '../Model';

export const AssignType = {
  CUSTOMER: 'customer',
  PROFESSIONAL: 'professional',
} as const;
export type AssignType = OneOf<typeof AssignType>;

/** A mark that can be given to customers or professionals. */
export class Badge extends Model {
  id: number | null = null;
  nameEs: string | null = null;
  nameEn: string | null = null;
  /** Hexadecimal, without the "#". */
  color: string | null = null;
  icon: string | null = null;
  assignType: AssignType | null = null;
  createdAt: string | null = null;

  getName() {
    return nameInLanguage(this);
  }
  /**
   * A stored "ff0000" gives "#ff0000"; a null or empty color gives the theme's color instead.
   */
  getColor() {
    return this.color ? `#${this.color}` : themeColors.primaryContent;
  }
}
