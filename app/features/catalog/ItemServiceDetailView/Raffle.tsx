/*
 * Edits the settings of a raffle, which live as one object inside the item draft. Raffle parses
 * that object, and each field writes back a copy with its own key replaced. Bound splits a moment
 * into a day and an hour and joins them again through at, while raffleProblem tells whether the
 * two ends of the sale exclude each other.
 */
import { formatDate24Hour } from '@/foundation/format/dates';
import { inShop, momentInShop, nowInShop } from '@/foundation/format/shopDays';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { raffleRecords } from '@/foundation/texts/raffles/raffleRecords';
import type { Item } from '@/models/catalog/Item';
import { parseRaffleConfig } from '@/models/catalog/raffleRules';
import AmountField from '@/ui/controls/AmountField';
import DateField from '@/ui/controls/DateField';
import HourField from '@/ui/controls/HourField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import type { ItemForm } from './ItemServiceDetailView';

const texts = textsOf(itemRecords, raffleRecords);

/** It would never be on sale. */
export const raffleProblem = ({ raffleConfig }: Item) => {
  // An open end sets no limit, so both must be set before they can clash. Equal moments count as a
  // problem too: a sale from 10:00 to 10:00 has no length.
  const { saleStart, saleEnd } = parseRaffleConfig(raffleConfig);
  return !!saleStart && !!saleEnd && new Date(saleStart) >= new Date(saleEnd);
};

/**
 * Takes the calendar day from the first argument and the time from the second, such as 18:30; a
 * time that the day carried is dropped. The Date built here reads those numbers in the zone of the
 * device, so it passes through momentInShop before toISOString writes it in UTC.
 */
const at = (day: Date, hour: string) => {
  const [hours, minutes] = hour.split(':').map(Number);
  return momentInShop(new Date(day.getFullYear(), day.getMonth(), day.getDate(), hours, minutes)).toISOString();
};

interface BoundProps {
  value: string | null | undefined;
  onChange: (value: string | null) => void;
  /** Of a day that was just chosen. */
  hour: string;
  label: string;
  testID: string;
}

/** One end of the time in which a raffle is sold, by the clocks of the shop; without a day it is open. */
const Bound = ({ value, onChange, hour: usual, label, testID }: BoundProps) => {
  const date = inShop(value);
  // A date that is set keeps its own time, so choosing another day does not reset the hour.
  // Without one the usual hour applies: 00:00 for the start and 23:59 for the end.
  const hour = date ? formatDate24Hour(date) : usual;
  return (
    <Pair>
      <DateField value={date} onChange={day => onChange(day && at(day, hour))} placeholder={label} testID={testID} />
      <HourField
        hour={hour}
        onChange={typed => {
          // Half-typed text such as 9:3 changes nothing until there are two digits on both sides
          // of the colon. An hour typed while there is no day takes the current day from
          // nowInShop.
          if (/^\d\d:\d\d$/.test(typed)) onChange(at(date ?? nowInShop(), typed));
        }}
        label={texts.raffle_hour}
        testID={`${testID}-hour`}
      />
    </Pair>
  );
};

/** When a raffle is sold, to whom how often, and what its entries are called. Whatever else it holds stays. */
export const Raffle = ({ form }: { form: ItemForm }) => {
  const config = parseRaffleConfig(form.draft.raffleConfig);
  // Merges at the top level only. The nested sequence is replaced whole, so whoever changes one
  // key of it must spread the others in first.
  const set = (changes: object) => form.change({ raffleConfig: { ...config, ...changes } });
  const { sequence = {} } = config;
  // Props for a number kept at the top level of the config; a key that is absent reaches the field
  // as null.
  const count = (name: string, label: string) => ({
    kind: 'count' as const,
    value: config[name] ?? null,
    onChange: (value: number | null) => set({ [name]: value }),
    placeholder: label,
    testID: `item-service-detail-${name}`,
  });
  // Props for a text inside sequence. Clearing the field stores an empty string, not null.
  const part = (name: string, label: string) => ({
    value: sequence[name] ?? '',
    onChangeText: (text: string) => set({ sequence: { ...sequence, [name]: text } }),
    placeholder: label,
    maxLength: 20,
    autoCapitalize: 'none' as const,
    autoCorrect: false,
    testID: `item-service-detail-sequence-${name}`,
  });
  // Borrows the look from count and then overrides value and onChange. Both must come after the
  // spread, or the number would be read from and written to the top level instead of sequence.
  const digits = (name: string, label: string) => ({
    ...count(name, label),
    value: sequence[name] ?? null,
    onChange: (value: number | null) => set({ sequence: { ...sequence, [name]: value } }),
  });
  return (
    <>
      <Section fields>
        {/* Later it changes on the raffle's page, which knows how many are sold. */}
        {form.isNew && <AmountField {...count('initialQuantity', texts.raffle_initial)} />}
        <AmountField {...count('maxPerCustomer', texts.raffle_max_per_customer_label)} />
      </Section>
      <Section title={texts.raffle_sale} fields>
        <Bound
          value={config.saleStart}
          onChange={saleStart => set({ saleStart })}
          hour="00:00"
          label={texts.raffle_sale_start}
          testID="item-service-detail-sale-start"
        />
        <Bound
          value={config.saleEnd}
          onChange={saleEnd => set({ saleEnd })}
          hour="23:59"
          label={texts.raffle_sale_end}
          testID="item-service-detail-sale-end"
        />
      </Section>
      <Section title={texts.raffle_sequence_title} fields>
        <Pair>
          <AmountField {...digits('next', texts.raffle_sequence_next)} />
          <AmountField {...digits('padLength', texts.raffle_sequence_pad)} />
        </Pair>
        <Pair>
          <TextInputComponent {...part('prefix', texts.raffle_sequence_prefix)} />
          <TextInputComponent {...part('suffix', texts.raffle_sequence_suffix)} />
        </Pair>
        <TextInputComponent {...part('separator', texts.raffle_sequence_separator)} />
      </Section>
    </>
  );
};
