import { EventAction } from '@/foundation/EventManager';
import { byReference } from '@/foundation/logs/ServerError';
import type { Owner } from '@/foundation/session';
import type { Model } from '@/models/Model';
import { leaveFor, navigate } from '@/shell/navigation/navigate';
import type { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import type { ScreenProps } from '@/ui/base/ScreenComponent';

type Id = number | null;

/** What the cloud does with an offer, and where its pages are. */
interface OfferPlace<Item> {
  create(userId: Id, businessId: Id, offer: Item): Promise<Item>;
  update(userId: Id, businessId: Id, id: Id, offer: Item): Promise<Item>;
  remove(userId: Id, businessId: Id, id: Id): Promise<unknown>;
  list: Screens;
  summary: Screens;
  /** Under which its summary gets it. */
  param: string;
  /** What is said when the cloud refuses for this reason. */
  refusals: Record<string, string>;
}

/** A discount or coupon: managers change it, and everybody else reads it. */
export abstract class OfferForm<
  Item extends Model & { id: Id; getSerialized(): unknown },
  P extends ScreenProps = ScreenProps,
> extends RecordForm<Item, P> {
  protected abstract place(): OfferPlace<Item>;
  /** What was typed, as it is kept. */
  protected abstract written(draft: Item): Item;

  protected override canSave() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  save({ userId, businessId }: Owner, draft: Item) {
    const { create, update } = this.place();
    const offer = this.written(draft);
    return this.isNew ? create(userId, businessId, offer) : update(userId, businessId, offer.id, offer);
  }

  protected override remove({ userId, businessId }: Owner, { id }: Item) {
    return this.place().remove(userId, businessId, id);
  }

  protected override presentFailure(failure: unknown) {
    const title = byReference(failure, this.place().refusals);
    if (title) this.dialogComponent.current?.present({ title });
    else super.presentFailure(failure);
  }

  protected override leave(offer: Item, action: EventAction) {
    const { navigation } = this.props;
    const { list, summary, param } = this.place();
    if (action === EventAction.DELETE) navigate(navigation, list, {});
    else leaveFor(navigation, summary, { [param]: offer.getSerialized(), action });
  }
}
