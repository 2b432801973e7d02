/** Files that can be fetched again; the device may throw them away. */
export interface FileCache {
  read(name: string): Promise<Uint8Array<ArrayBuffer> | null>;
  /** A file is there as a whole or not at all. */
  write(name: string, content: Uint8Array<ArrayBuffer>): Promise<void>;
}
