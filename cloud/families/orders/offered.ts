import { SourceEntity } from '@/models/orders/Order';
import { Refusal } from '../../http';
import type { OwnerPath, Records, Row } from '../../rest/records';

type Fields = Record<string, any>;

/** Nobody of the team looks over what a guest sends from a kiosk: what has run out since she chose it is not sold. */
export function requireOffered(records: Records, owner: OwnerPath, known: Fields[], { sourceEntity, products }: Row) {
  if (sourceEntity !== SourceEntity.KIOSK) return;
  const isGone = ({ itemId, orderReference }: Fields) => {
    if (!itemId || known.some(one => one.orderReference === orderReference)) return false;
    const item = records.getOwn(owner, 'items', itemId);
    return !item || item.status === 'inactive';
  };
  const gone: Fields[] = (products ?? []).filter(isGone);
  const lines = gone.map(({ orderReference, name }) => ({ orderReference, name }));
  if (gone.length) throw new Refusal(409, 'order/sold_out', 'Some of this has run out', { lines });
}
