import type { UserLanguage } from '../accounts/UserDetail';
import { refreshRelationship } from '../lists';
import { Model, twinOf } from '../Model';
import { inLanguage, TemplateItem } from './TemplateItem';

/** A shelf of the catalog that businesses of one kind start from. */
export class TemplateItemCategory extends Model {
  static override nested = { items: () => TemplateItem };
  id: number | null = null;
  nameEn: string | null = null;
  nameEs: string | null = null;
  priority: number | null = null;
  /** Hexadecimal, without the "#": of the catalog category that is made of it. */
  color: string | null = null;
  createdAt: string | null = null;
  items: TemplateItem[] | null = null;

  getName(language: UserLanguage | null) {
    return inLanguage(language, this.nameEn, this.nameEs);
  }

  getColor() {
    return this.color ? `#${this.color}` : undefined;
  }

  getItemsCount() {
    return this.items?.length ?? 0;
  }

  refreshItemRelationship(item: TemplateItem) {
    this.items = refreshRelationship(this.items, item, item.templateItemCategoryId === this.id);
  }

  getSerialized() {
    return new TemplateItemCategorySerialized(JSON.stringify(this));
  }
}
export class TemplateItemCategorySerialized extends twinOf(() => TemplateItemCategory) {}
