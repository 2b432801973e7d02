/*
 * Labels a tip that is proposed, in four languages.
 */
import type { Texts } from './Texts';

/**
 * `satisfies` checks the entry yet keeps its exact key in the type.
 */
export const suggested = {
  suggested_tip: { es: 'Propina sugerida', en: 'Suggested tip', zh: '建议小费', ca: 'Propina suggerida' },
} satisfies Texts;
