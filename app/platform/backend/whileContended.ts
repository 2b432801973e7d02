const MAX_ATTEMPTS = 8;

/** Runs again whenever another device was quicker to change what was read. */
export async function whileContended<T>(run: () => Promise<T>): Promise<T> {
  for (let attempt = 1; ; attempt++)
    try {
      return await run();
    } catch (error) {
      if ((error as { code?: string }).code !== 'documents/aborted' || attempt === MAX_ATTEMPTS) throw error;
      await new Promise(resolve => setTimeout(resolve, Math.random() * 50 * 2 ** attempt));
    }
}
