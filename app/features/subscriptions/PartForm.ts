import { EventAction } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import type { Model } from '@/models/Model';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import type { ScreenProps } from '@/ui/base/ScreenComponent';

export interface PartParams<Part> {
  /** Takes the part as it was filled in. */
  onComplete: (part: Part) => void;
  /** Only for what is there already. */
  onDelete?: () => void;
}

/** A part of a membership, handed back to the screen that holds the whole of it. The server hears nothing yet. */
export abstract class PartForm<
  Part extends Model & { id: unknown },
  Params extends PartParams<Part>,
> extends RecordForm<Part, ScreenProps<Params>> {
  override get isNew() {
    return !this.props.route.params?.onDelete;
  }

  async save(_owner: Owner, draft: Part) {
    return draft;
  }
  protected override async remove() {}

  protected override leave(part: Part, action: EventAction) {
    const { onComplete, onDelete } = this.props.route.params!;
    this.props.navigation.goBack();
    if (action === EventAction.DELETE) onDelete?.();
    else onComplete(part);
  }
}
