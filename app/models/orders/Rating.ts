import { Model, type OneOf } from '../Model';

/** Who is rated. */
export const RatingType = {
  CUSTOMER_RATING: 'customer_rating',
  BUSINESS_RATING: 'business_rating',
  PROFESSIONAL_RATING: 'professional_rating',
} as const;
export type RatingType = OneOf<typeof RatingType>;

/** What was thought of a customer, a professional or a business. */
export class Rating extends Model {
  id: number | null = null;
  userId: number | null = null;
  businessId: number | null = null;
  customerId: number | null = null;
  type: RatingType | null = null;
  value: number | null = null;
  /** How many people it is made of. */
  reviewers: number | null = null;
  createdAt: string | null = null;
}
