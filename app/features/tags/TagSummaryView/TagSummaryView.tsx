/*
 * Shows one tag for reading: its places and times, the ticket options that are on, and a row that
 * leads to its items. begin takes the tag from the route params, and fetch asks the server for the
 * one with the same id. sections builds the page from the tag it is given and leaves out what is
 * not set. Changes are made in the form, which receives the tag in serialized form.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TaxesApi } from '@/api/taxes';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { tag as tagTexts } from '@/foundation/texts/tags/tag';
import type { Tag, TagSerialized } from '@/models/catalog/Tag';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import FactRow from '@/ui/lists/FactRow';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(tagTexts);

/** Where one station is, what its tickets look like, and the way to what is made there. */
class TagSummaryView extends RecordSummary<Tag, ScreenProps<{ tagSerialized: TagSerialized }>> {
  /**
   * The optional access lets about be called before there is any state. The title is then the
   * general one, as it is for a tag without a name.
   */
  about() {
    return {
      name: 'TagSummaryView',
      title: this.state?.data?.name || texts.tag_station,
      testID: 'tag-summary',
      event: 'TAG_CHANGED',
      key: 'tag',
    } as const;
  }
  protected override begin() {
    return this.props.route.params?.tagSerialized.deserialize() ?? null;
  }
  /**
   * The id is read from the params, not from the state, so fetching does not depend on a tag
   * having been loaded.
   */
  fetch({ userId, businessId }: Owner) {
    const id = this.props.route.params?.tagSerialized.deserialize().id;
    return ConnectionManager.getInstance(TaxesApi).retrieveTag(userId, businessId, id);
  }

  protected override openForm(tag: Tag) {
    navigate(this.props.navigation, Screens.TAG_DETAIL, { tagSerialized: tag.getSerialized() });
  }

  /**
   * The row to the items passes no isEditing, so that page opens for reading, unlike after a tag
   * has just been created.
   */
  sections(tag: Tag) {
    // Facts without a value get no row, and a time of 0 counts as having none. Each label also
    // serves as the React key, so no two may be the same.
    const facts: [label: string, value: unknown][] = [
      [texts.tag_printer, tag.printerDetails?.name],
      [texts.tag_workstation, tag.workstationDetails?.name],
      [texts.tag_proxy, tag.onlineProxyDetails?.name],
      [texts.tag_start_after, tag.startAfterTime],
      [texts.tag_duration, tag.estimatedCompletionTime],
      [texts.tag_command, tag.command],
    ];
    const options: [label: string, isOn: boolean | null][] = [
      [texts.tag_after_payment, tag.triggerAfterPayment],
      [texts.tag_only_changes, tag.printOnlyChanges],
      [texts.tag_two_copies, tag.printTwoCopies],
      [texts.tag_headers, tag.showReceiptHeaders],
      [texts.tag_information, tag.showReceiptOrderInformation],
    ];
    // Null and false both count as off. When no option is on, the body of the ticket section is
    // false, so no heading stands above an empty list.
    const chosen = options.filter(([, isOn]) => isOn);
    return [
      {
        side: true,
        body: (
          <Section>
            {facts
              .filter(([, value]) => value)
              .map(([label, value]) => (
                <FactRow key={label} label={label} value={String(value)} />
              ))}
          </Section>
        ),
      },
      {
        body: (
          <Section>
            <OptionRowComponent
              icon="food-outline"
              title={texts.tag_items}
              subtitle={texts.tag_items_text}
              onPress={() =>
                navigate(this.props.navigation, Screens.TAG_ITEM_ASSIGNATION, { tagSerialized: tag.getSerialized() })
              }
              testID="tag-summary-items"
            />
          </Section>
        ),
      },
      {
        side: true,
        body: chosen.length > 0 && (
          <Section title={texts.tag_ticket}>
            {chosen.map(([label]) => (
              <FactRow key={label} icon="check" label={label} value="" />
            ))}
          </Section>
        ),
      },
    ];
  }
}

export default withAppearance(TagSummaryView);
