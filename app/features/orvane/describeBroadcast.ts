/*
 * Puts the priority and the time of a broadcast into words for the screens. The list of priorities
 * pairs each value with its text, and standsOut searches that list for an entry that has a colour,
 * so a normal message yields undefined.
 */
import { formatPlannedHour } from '@/foundation/format/dates';
import type { ColorKey } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { orvaneMessages } from '@/foundation/texts/orvanes/orvaneMessages';
import { type OrvaneBroadcast, OrvaneBroadcastPriority as Priority } from '@/models/orvane/OrvaneBroadcast';

const texts = textsOf(orvaneMessages);

/** The priorities with their words, and the colour of those that stand out. */
export const priorities = (): { value: Priority; text: string; color?: ColorKey }[] => [
  { value: Priority.NORMAL, text: texts.orvane_priority_normal },
  { value: Priority.HIGH, text: texts.orvane_priority_high, color: 'launcherAmber' },
  { value: Priority.URGENT, text: texts.orvane_priority_urgent, color: 'crimson' },
];

/** A usual one needs no word. */
export const standsOut = ({ priority }: OrvaneBroadcast) =>
  priorities().find(({ value, color }) => value === priority && color);

/**
 * A message without a publication time is described by the time at which it was created.
 */
export const describeTime = ({ publishedAt, createdAt }: OrvaneBroadcast) =>
  formatPlannedHour(publishedAt ?? createdAt);
