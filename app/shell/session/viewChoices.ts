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

/** Whose card batches the history shows. */
export const BatchHistoryTerminalScope = { ALL_TERMINALS: 'all_terminals', THIS_TERMINAL: 'this_terminal' } as const;
export type BatchHistoryTerminalScope = OneOf<typeof BatchHistoryTerminalScope>;

export const StockMode = { SUMMARIZED: 'summarized', DETAILED: 'detailed', CATEGORIZED: 'categorized' } as const;
export type StockMode = OneOf<typeof StockMode>;
