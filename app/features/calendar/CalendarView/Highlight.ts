import React from 'react';
import { dayDifference } from '@/foundation/format/dates';
import { inShop, momentInShop, nowInShop, shownInShop } from '@/foundation/format/shopDays';
import type { Service } from '@/models/orders/Service';
import type { Schedule } from '@/models/schedules/Schedule';
import { openHours } from '../dayRows';
import type HourGrid from '../HourGrid/HourGrid';
import type MonthGrid from '../MonthGrid';
import { Shake } from '../Shake';
import type DayList from './DayList';

/** The hour from which a day without hours is looked at. */
const MORNING = 8;
type Services = readonly Service[];

interface Period {
  services: Services;
  date: Date;
  schedule: Schedule | null;
}

/** The appointment that stands out: at first whoever comes next, then the one that people have gone on to. */
export class Highlight {
  id: number | null = null;
  /** Among the appointments in view, from 0. */
  place = 0;
  readonly shake = new Shake();
  /** What may be on show, to be scrolled there. */
  readonly grid = React.createRef<InstanceType<typeof HourGrid>>();
  readonly month = React.createRef<InstanceType<typeof MonthGrid>>();
  readonly list = React.createRef<InstanceType<typeof DayList>>();

  private put(services: Services, place: number) {
    this.place = place;
    this.id = services[place]?.id ?? null;
  }

  /** A new period begins with who comes next, or who came last. */
  begin(services: Services, date: Date, now = new Date()) {
    const since = dayDifference(date, shownInShop(now)) === 0 ? now : momentInShop(date);
    const isNext = (service: Service) =>
      service.reservationDate &&
      (service.reservationDate >= since ||
        (dayDifference(inShop(service.reservationDate), date) === 0 && Number(service.getProjectedEndDate()) > +since));
    const next = services.findIndex(isNext);
    this.put(services, next < 0 ? Math.max(0, services.length - 1) : next);
  }

  /** Stays with its appointment, wherever that has gone. False when it is not there any more. */
  follow(services: Services) {
    const place = services.findIndex(({ id }) => id === this.id);
    if (place >= 0) this.place = place;
    return place >= 0;
  }

  goOn(services: Services) {
    this.put(services, (this.place + 1) % services.length);
  }

  /** Brings it into sight. Without appointments a day is shown from where it opens, and today from now on. */
  show({ services, date, schedule }: Period, animated: boolean) {
    const service = services.find(({ id }) => id === this.id);
    const grid = this.grid.current;
    this.list.current?.scrollToService(this.id, animated);
    this.month.current?.scrollToDate(inShop(service?.reservationDate) ?? date, animated);
    if (service) return grid?.scrollToService(this.id, animated);
    const opens = inShop(openHours(schedule, date)?.[0]?.start);
    const now = nowInShop();
    const hours = [opens?.getHours() ?? MORNING, dayDifference(date, now) === 0 ? now.getHours() : 0];
    grid?.scrollToMinute(Math.max(...hours) * 60);
    grid?.scrollToColumn(`${date.getTime()}`, animated);
  }
}
