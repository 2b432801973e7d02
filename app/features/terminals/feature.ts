import { Screens } from '@/shell/navigation/Screens';

export const terminals = {
  screens: {
    business: {
      [Screens.TERMINAL_MANAGER]: () => import('./TerminalManagerView'),
      [Screens.TERMINAL_SUMMARY]: () => import('./TerminalSummaryView'),
    },
  },
};
