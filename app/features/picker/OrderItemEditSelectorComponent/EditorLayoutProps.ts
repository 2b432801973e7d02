import type { ReactNode } from 'react';
import type { HeaderNavigation } from '@/ui/headers/HeaderHost';
import type { LineDraft } from './LineDraft';
import type { ModifierChoices } from './ModifierList';

/** What both layouts of the line editor arrange. */
export interface EditorLayoutProps extends ModifierChoices {
  draft: LineDraft;
  total: number;
  columns: number;
  /** The card of the item, and the fields of the line. */
  renderItem: () => ReactNode;
  renderInputs: () => ReactNode;
  /** What is still to be chosen, or that this is all. */
  continueTitle: string;
  onContinue: () => void;
  onClose: () => void;
  navigation?: HeaderNavigation;
}
