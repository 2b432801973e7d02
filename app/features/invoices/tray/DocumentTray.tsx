import React from 'react';
import type { ApiCore } from '@/api/core/ApiCore';
import type { Upload } from '@/api/core/forms';
import { isOpen, once, takeOver } from '@/api/core/once';
import { type AskForDevices, deviceFilter } from '@/features/documents/deviceFilter';
import { readable } from '@/features/documents/readable';
import { EventManager } from '@/foundation/EventManager';
import { getPrettyDateForTitle } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import type { BusinessDocument, DocumentLine } from '@/models/documents/BusinessDocument';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import type { FilterField, FilterValues } from '@/ui/archetypes/FilterSheet';
import { PagedList } from '@/ui/archetypes/PagedList';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import PillButton from '@/ui/controls/PillButton';
import StatusHorizontalScrollComponent from '@/ui/lists/StatusHorizontalScrollComponent';
import PickerSelectorComponent from '@/ui/sheets/PickerSelectorComponent/PickerSelectorComponent';

const texts = textsOf(orderRecords);

export interface TrayParams {
  /** What has been looked for elsewhere, as JSON text. */
  advancedSearchQuerySerialized?: string;
}

/** The next step with a document, beside its row where there is room. */
export interface QuickStep {
  name: string;
  title: string;
  take: () => void;
}

/** How a document is drafted from a photo or PDF. */
interface Papers<Item, Client extends ApiCore = any> {
  title: string;
  client: Client;
  /** What is asked for, once for each paper: "expense from a paper". */
  act: string;
  read(client: Client, file: Upload): Promise<Item>;
  attach(item: Item, file: Upload): Promise<unknown>;
}

/** Of a paper that the server has read already, nobody needs the file. */
const GONE: Upload = { uri: '', type: '', name: '' };

interface Filter {
  status: string | null;
}

/**
 * Documents day by day, with a chip for each state, a search and a sheet of filters. A kind writes `page`, `row`, `open`
 * and `next`; `query` is what it sends.
 */
export abstract class DocumentTray<
  Item extends BusinessDocument<DocumentLine>,
  Params extends TrayParams = TrayParams,
> extends PagedList<Item, Filter, ScreenProps<Params>> {
  private devices = React.createRef<InstanceType<typeof ActionSheet>>();
  private paper = React.createRef<InstanceType<typeof PickerSelectorComponent>>();

  /** Its states, and whose they are. */
  protected abstract statuses(): { mode: 'invoice' | 'quotation' | 'expense'; values: readonly string[] };
  protected abstract next(item: Item): QuickStep | null;
  protected papers?(): Papers<Item>;
  /** What the sheet of filters has besides days and devices. */
  protected moreFilters(): FilterField[] {
    return [];
  }

  protected override noFilter(): Filter {
    return { status: null };
  }

  protected override given(): FilterValues {
    const query = JSON.parse(this.props.route.params?.advancedSearchQuerySerialized ?? '{}');
    return Object.fromEntries(Object.entries(query).filter(([, value]) => value !== null && value !== undefined));
  }

  /** What is asked for; the chips and the sheet may both narrow it. */
  protected query(from: number, pageSize: number): Record<string, unknown> {
    const { search, advanced } = this.state;
    const { dates, device, ...values } = advanced;
    return {
      ...values,
      query: search.trim() || values.query || null,
      ...(dates && { dateFrom: dates.from.toISOString(), dateTo: dates.to.toISOString() }),
      ...(device && { deviceProfileId: device.id }),
      page: from / pageSize,
      pageSize,
    };
  }

  protected override day({ createdAt, updatedAt }: Item) {
    return getPrettyDateForTitle(inShop(createdAt ?? updatedAt));
  }

  protected override filters() {
    const { mode, values } = this.statuses();
    return (
      <StatusHorizontalScrollComponent
        statusMode={mode}
        statuses={[null, ...values]}
        selectedStatus={this.state.filter.status}
        onPress={status => this.choose({ status })}
        testID={`${this.about().testID}-status`}
      />
    );
  }

  /** A paper whose answer was lost comes first: the next picture would be taken for it. */
  protected readPaper = async () => {
    const { client, act, read } = this.papers!();
    if (!(await isOpen(act))) return this.paper.current?.present();
    let earlier: Item | null = null;
    const keep = async (drafted: Item) => void (earlier = drafted);
    return this.act(
      `${this.about().name}/readPaper`,
      () => takeOver(client, act, keyed => read(keyed, GONE), keep),
      () => (earlier ? this.show(earlier) : this.paper.current?.present()),
    );
  };

  private show(drafted: Item) {
    EventManager.getInstance().dispatchEvent(this.about().event!, drafted as never);
    this.open(drafted);
  }

  private handleOnPickerResolved = (file: Upload) => {
    const { name } = this.about();
    const { client, act, read, attach } = this.papers!();
    this.act(
      `${name}/handleOnPickerResolved`,
      async () => {
        const { answer } = await once(client, act, null, keyed => readable(read(keyed, file)));
        // Without its picture it is worth as much.
        await attach(answer, file).catch(failure => error(`${name}/handleOnPickerResolved.attach`, failure));
        return answer;
      },
      drafted => this.show(drafted),
    );
  };

  private askForDevices: AskForDevices = (ask, show) => this.act(`${this.about().name}/loadDevices`, ask, show);

  protected override filterFields(): FilterField[] {
    return [
      ...this.moreFilters(),
      { kind: 'dates', name: 'dates', label: texts.order_search_dates },
      ...deviceFilter(session().getOwner()?.businessId, this.devices, this.askForDevices),
    ];
  }

  protected override quickAction(item: Item) {
    const step = this.next(item);
    return (
      step && (
        <PillButton
          title={step.title}
          label={String(item.sequence ?? item.id)}
          onPress={step.take}
          testID={`${this.about().testID}-${step.name}`}
        />
      )
    );
  }

  override renderBoard() {
    return (
      <>
        {super.renderBoard()}
        <ActionSheet ref={this.devices} testID={`${this.about().testID}-devices`} />
        {this.papers && (
          <PickerSelectorComponent
            ref={this.paper}
            title={this.papers().title}
            allowDocuments
            keepOriginalMedia
            onPickerResolved={this.handleOnPickerResolved}
            testID={`${this.about().testID}-picker`}
          />
        )}
      </>
    );
  }
}
