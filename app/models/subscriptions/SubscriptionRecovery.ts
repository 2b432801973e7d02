/*
 * Describes a request to carry an earlier membership over to a plan here, and how it was answered.
 * It ties the user to the plan, the payment method and the vehicles concerned, while `status`
 * tells whether it is requested, approved or declined. It travels as JSON text through its twin.
 */
import { User } from '../accounts/User';
import { UserVehicle } from '../customers/UserVehicle';
import { Model, type OneOf, twinOf } from '../Model';
import { PaymentMethod } from '../payments/PaymentMethod';
import { Subscription } from './Subscription';

export const SubscriptionRecoveryStatus = {
  REQUESTED: 'requested',
  APPROVED: 'approved',
  DECLINED: 'declined',
} as const;
export type SubscriptionRecoveryStatus = OneOf<typeof SubscriptionRecoveryStatus>;

/** A customer asks to go on here with a membership that began elsewhere. */
export class SubscriptionRecovery extends Model {
  static override nested = {
    subscription: () => Subscription,
    paymentMethod: () => PaymentMethod,
    userVehicles: () => UserVehicle,
    user: () => User,
  };
  static override dates = ['createdAt'];
  id: number | null = null;
  userId: number | null = null;
  subscriptionId: number | null = null;
  paymentMethodId: number | null = null;
  /** The name of the earlier membership. */
  reference: string | null = null;
  status: SubscriptionRecoveryStatus | null = null;
  createdAt: Date | null = null;
  subscription: Subscription | null = null;
  paymentMethod: PaymentMethod | null = null;
  /**
   * Null until filled, unlike the lists of a verification result, so check before looping.
   */
  userVehicles: UserVehicle[] | null = null;
  user: User | null = null;

  /**
   * JSON.stringify writes `createdAt` as ISO text and throws on a cycle, so no nested record may
   * lead back to this one.
   */
  getSerialized() {
    return new SubscriptionRecoverySerialized(JSON.stringify(this));
  }
}
export class SubscriptionRecoverySerialized extends twinOf(() => SubscriptionRecovery) {}
