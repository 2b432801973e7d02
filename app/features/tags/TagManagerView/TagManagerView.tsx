/*
 * Lists the tags that send items to a place and opens the summary of each. The tags are fetched
 * for the owner, those of customers are taken out, and the rest become rows with their places as
 * subtitle. The list names TAG_CHANGED as its event, the same one that the form and the
 * assignation page use.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TaxesApi } from '@/api/taxes';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { tagStations } from '@/foundation/texts/tags/tagStations';
import { type Tag, TagType } from '@/models/catalog/Tag';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import { describePlaces } from '../places';

const texts = textsOf(tagStations);

/** The places where what is sold is made: bar, kitchen, tunnel. */
class TagManagerView extends RecordList<Tag> {
  about() {
    return {
      name: 'TagManagerView',
      title: texts.tags_title,
      testID: 'tag-manager',
      empty: texts.tags_empty_title,
      emptyText: texts.tags_empty_text,
      icon: 'tag-outline',
      add: texts.tags_add,
      event: 'TAG_CHANGED',
      key: 'tag',
    } as const;
  }
  /** Tags of customers route nothing. */
  async fetch({ userId, businessId }: Owner) {
    const all = await ConnectionManager.getInstance(TaxesApi).retrieveTags(userId, businessId);
    // The server's answer is filtered by exclusion, so a tag of any other type stays in the list.
    return all.filter(({ type }) => type !== TagType.CUSTOMERS);
  }
  row(tag: Tag) {
    return new OptionRowComponent({
      title: tag.name ?? '',
      subtitle: describePlaces(tag),
      fixedHeight: true,
      onPress: () => this.open(tag),
      testID: `tag-manager-tag-${tag.name}`,
    });
  }
  /**
   * Null means a new tag: the form opens without params and starts from its own defaults.
   */
  open(tag: Tag | null) {
    if (tag) navigate(this.props.navigation, Screens.TAG_SUMMARY, { tagSerialized: tag.getSerialized() });
    else navigate(this.props.navigation, Screens.TAG_DETAIL, {});
  }
}

export default withAppearance(TagManagerView);
