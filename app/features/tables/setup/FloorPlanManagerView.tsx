/*
 * Lists the floor plans of one owner and leads from each to its own page. The plans are fetched by
 * user and business, and each becomes a row whose press goes through open. A plan travels to the
 * next screen in serialized form, so the page that receives it has to deserialize it.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TablesApi } from '@/api/tables';
import type { Owner } from '@/foundation/session';
import { floor } from '@/foundation/texts/floor';
import { textsOf } from '@/foundation/texts/Localization';
import type { FloorPlan } from '@/models/tables/FloorPlan';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';

const texts = textsOf(floor);

/** The rooms in which guests sit. */
class FloorPlanManagerView extends RecordList<FloorPlan> {
  about() {
    return {
      name: 'FloorPlanManagerView',
      title: texts.floor_plans_title,
      testID: 'floor-plans',
      empty: texts.floor_plans_empty_title,
      emptyText: texts.floor_plans_empty_text,
      icon: 'floor-plan',
      add: texts.floor_plans_add,
      event: 'FLOOR_PLAN_CHANGED',
      key: 'floorPlan',
    } as const;
  }

  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(TablesApi).anew().retrieveFloorPlans(userId, businessId);
  }

  /**
   * Only adding depends on the professional permission here: the rows and their presses do not
   * check it.
   */
  protected override canAdd() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  row(floorPlan: FloorPlan) {
    return new OptionRowComponent({
      title: floorPlan.name ?? '',
      icon: 'floor-plan',
      fixedHeight: true,
      onPress: () => this.open(floorPlan),
      testID: `floor-plans-${floorPlan.name}`,
    });
  }

  /**
   * Null stands for a plan that does not exist yet and leads to the detail form without params. An
   * existing plan goes to its summary, not straight to the form.
   */
  open(floorPlan: FloorPlan | null) {
    const { navigation } = this.props;
    if (floorPlan) navigate(navigation, Screens.FLOOR_PLAN_SUMMARY, { floorPlanSerialized: floorPlan.getSerialized() });
    else navigate(navigation, Screens.FLOOR_PLAN_DETAIL, {});
  }
}

export default withAppearance(FloorPlanManagerView);
