import { DatabaseManager } from './DatabaseManager';

// Imported before all else: the engine of the databases starts in a thread of its own while the rest is being read.
// Whoever needs them asks again, and hears of a failure.
DatabaseManager.getInstance()
  .getDatabase()
  .catch(() => {});
