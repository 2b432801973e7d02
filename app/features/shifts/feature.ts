import { ShiftManager } from './ShiftManager';

export const shifts = {
  managers: { shift: () => ShiftManager.getInstance() },
};
