import type { OneOf } from '@/models/Model';

// How people last arranged a screen. The choices last until they sign out.

export const CalendarViewType = {
  TIMELINE: 'timeline',
  BUSY: 'busy',
  MONTH: 'month',
  SUMMARY: 'summary',
  EXTERNAL: 'external',
} as const;
export type CalendarViewType = OneOf<typeof CalendarViewType>;

export const ProfessionalAssignationViewType = { LIST: 'list', GRID: 'grid' } as const;
export type ProfessionalAssignationViewType = OneOf<typeof ProfessionalAssignationViewType>;

export const StockMode = { SUMMARIZED: 'summarized', DETAILED: 'detailed', CATEGORIZED: 'categorized' } as const;
export type StockMode = OneOf<typeof StockMode>;
