/*
 * Keeps files in the system's cache directory, where a missing one reads as null.
 */
import { File, Paths } from 'expo-file-system';
import type { FileCache } from './contract';

export const fileCache: FileCache = {
  async read(name) {
    const file = new File(Paths.cache, name);
    return file.exists ? file.bytes() : null;
  },
  async write(name, content) {
    // The content goes to a neighbouring `.part` file first and takes the real name only when
    // complete. If writing breaks off, readers still find the former file or none.
    const unfinished = new File(Paths.cache, `${name}.part`);
    unfinished.create({ overwrite: true });
    unfinished.write(content);
    await unfinished.move(new File(Paths.cache, name), { overwrite: true });
  },
};
