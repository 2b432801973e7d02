/*
 * Browsers have no such native module, so callers must be ready for null.
 */
import type { DebugModule } from './contract';

export const debugModule: DebugModule | null = null;
