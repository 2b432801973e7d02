import { EventAction } from '@/foundation/EventManager';
import { type Owner, session } from '@/foundation/session';
import type { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { device } from '@/foundation/texts/device';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import type { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import type { Model } from '@/models/Model';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { NO_RECORD, readJson } from '@/shell/session/stored';
import type { ScreenProps } from '../base/ScreenComponent';
import type { Action } from './ActionSheet';
import { RecordForm } from './RecordForm';

const texts = textsOf(device);

/** What a device is that has this job, and where it keeps its record. */
interface DeviceJob {
  focus: ApplicationFocus;
  preference: ApplicationPreference;
}

type Device = Model & { id: unknown; name: string | null };

/** A device of the business with one job. A new one is the device in hand, and that can also take the place of a saved one. */
export abstract class DeviceForm<
  Item extends Device,
  P extends ScreenProps = ScreenProps,
  Extra extends object = {},
> extends RecordForm<Item, P, Extra> {
  protected abstract job(item: Item): DeviceJob;
  /** Creates or updates it, and answers the record whole, as the device keeps it. */
  protected abstract write(businessId: Owner['businessId'], draft: Item): Promise<object>;
  /** The record as people change it. */
  protected abstract read(record: object): Item;
  protected abstract erase(businessId: Owner['businessId'], item: Item): Promise<unknown>;
  /** As it is from now on, when this device takes its place. */
  protected taken(item: Item): Item {
    return item;
  }
  protected canConvert(_: Item) {
    return true;
  }
  /** Anybody can press its cog then. */
  protected facesCustomers(_: Item) {
    return false;
  }
  protected hasAds(_: Item) {
    return false;
  }
  protected reloadAds(_businessId: Owner['businessId'], _item: Item): Promise<unknown> {
    return Promise.resolve();
  }

  private keep = (item: Item, record: object | null) =>
    DatabaseManager.getInstance().setPreference(this.job(item).preference, record ? JSON.stringify(record) : NO_RECORD);
  private isOwn = async (item: Item) =>
    (await readJson(this.job(item).preference, `${this.about().name}/isOwn`))?.id === item.id;

  /** What its owner has to know before customers stand there. */
  private warn = (item: Item) =>
    this.facesCustomers(item) && !ApplicationManager.getInstance().isSettingsPasscodeRequired()
      ? texts.device_no_passcode
      : null;

  protected override async consequence(_: Owner, draft: Item) {
    return this.isNew ? this.warn(draft) : null;
  }

  async save({ businessId }: Owner, draft: Item) {
    const record = await this.write(businessId, draft);
    const saved = this.read(record);
    // Its screens read from there what they are.
    if (this.isNew || (await this.isOwn(saved))) await this.keep(saved, record);
    return saved;
  }

  protected override leave(item: Item, action: EventAction) {
    if (action === EventAction.CREATE) void this.become(item);
    else super.leave(item, action);
  }

  private become = (item: Item) =>
    this.act(`${this.about().name}/become`, () =>
      ApplicationManager.getInstance().setApplicationFocus(this.job(item).focus),
    );

  protected override async remove({ businessId }: Owner, item: Item) {
    await this.erase(businessId, item);
    if (await this.isOwn(item)) await this.keep(item, null);
  }

  /** With what was typed here: somebody may have come to correct an address. */
  handleOnPressConvertIntoMode = () => {
    if (!this.isValidated()) return;
    const { draft } = this.state;
    this.dialogComponent.current?.present({
      title: [fillText(texts.device_convert_question, { name: draft.name ?? '' }), this.warn(draft)]
        .filter(Boolean)
        .join('\n\n'),
      buttonPositiveTitle: texts.device_convert,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: () =>
        this.act(`${this.about().name}/handleOnPressConvertIntoMode`, async () => {
          const item = this.taken(draft);
          await this.keep(item, await this.write(session().getOwner()?.businessId ?? null, item));
          this.left = true;
          await ApplicationManager.getInstance().setApplicationFocus(this.job(item).focus);
        }),
    });
  };

  handleOnPressRefreshAds = () =>
    this.act(
      `${this.about().name}/handleOnPressRefreshAds`,
      () => this.reloadAds(session().getOwner()?.businessId ?? null, this.record),
      () => this.toastComponent.current?.present(texts.device_refresh_ads_success, 'positive'),
    );

  protected override menu(): Action[] {
    if (this.isNew) return [];
    return [
      ...(this.canConvert(this.record)
        ? [{ title: texts.device_convert, icon: 'tablet-cellphone', onPress: this.handleOnPressConvertIntoMode }]
        : []),
      ...(this.hasAds(this.record)
        ? [{ title: texts.device_refresh_ads, icon: 'refresh', onPress: this.handleOnPressRefreshAds }]
        : []),
      ...super.menu(),
    ];
  }
}
