/*
 * Creates, renames or deletes a floor plan, on top of `RecordForm`, which is given the record, the
 * requests and the way out through the methods here. A plan arrives and leaves in the route params
 * in serialized form, and is turned back into a model when the form begins. Saving an existing
 * plan first fetches its current state, so that a rename doesn't carry an old drawing with it.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TablesApi } from '@/api/tables';
import { EventAction } from '@/foundation/EventManager';
import { inWords } from '@/foundation/logs/inWords';
import type { Owner } from '@/foundation/session';
import { floor } from '@/foundation/texts/floor';
import { textsOf } from '@/foundation/texts/Localization';
import { FloorPlan, type FloorPlanSerialized } from '@/models/tables/FloorPlan';
import { leaveFor, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(floor);

/** The name of a room, new or saved. */
class FloorPlanDetailView extends RecordForm<FloorPlan, ScreenProps<{ floorPlanSerialized?: FloorPlanSerialized }>> {
  about() {
    return {
      name: 'FloorPlanDetailView',
      title: texts.floor_plan_information,
      testID: 'floor-plan-detail',
      event: 'FLOOR_PLAN_CHANGED',
      key: 'floorPlan',
    } as const;
  }

  /**
   * Without a plan in the params the form starts from an empty one, which `save` creates instead
   * of updating.
   */
  begin() {
    return this.props.route.params?.floorPlanSerialized?.deserialize() ?? new FloorPlan();
  }

  /** Somebody may have drawn on since this form was opened: her drawing is the one that stays. */
  async save({ userId, businessId }: Owner, draft: FloorPlan) {
    const client = ConnectionManager.getInstance(TablesApi);
    if (this.isNew) return client.createFloorPlan(userId, businessId, draft);
    // Has to come right before the update, which sends the whole plan. If this request fails, it
    // throws and nothing is written.
    const { description, layout } = await client.retrieveFloorPlan(userId, businessId, draft.id);
    // The saved description and layout replace those in the draft, while the name comes from the
    // form. If the draft has 3 tables in its layout and the saved plan now has 5, the 5 are kept.
    return client.updateFloorPlan(userId, businessId, draft.copyWith({ description, layout }));
  }

  protected override remove({ userId, businessId }: Owner, { id }: FloorPlan) {
    // Gives the `table/occupied` refusal its own wording, since the plan can't be deleted while
    // guests sit at it.
    return inWords(ConnectionManager.getInstance(TablesApi).deleteFloorPlan(userId, businessId, id), {
      'table/occupied': () => texts.floor_draw_seated,
    });
  }

  protected override leave(floorPlan: FloorPlan, action: EventAction) {
    const { navigation } = this.props;
    // After a deletion the summary would have no plan to show, so the way leads to the list.
    // Otherwise the summary receives the plan as passed in here, with its new name.
    if (action === EventAction.DELETE) navigate(navigation, Screens.FLOOR_PLAN_MANAGER, {});
    else leaveFor(navigation, Screens.FLOOR_PLAN_SUMMARY, { floorPlanSerialized: floorPlan.getSerialized() });
  }

  fields() {
    return (
      <Section title={texts.floor_plans_name} fields>
        <TextInputComponent
          {...this.bind('name')}
          placeholder={texts.floor_plans_name_placeholder}
          maxLength={100}
          autoCapitalize="words"
          required
        />
      </Section>
    );
  }
}

export default withAppearance(FloorPlanDetailView);
