/** Ways in which something leaves the application for another one. */
export interface Handover {
  /** Pages open beside the application, in tabs that have their own ways to share. */
  hasTabs: boolean;
  /** Where a person keeps the cards that she shows at a till; null where she has no such place. */
  wallet: 'apple' | 'google' | null;
  copy(text: string): Promise<void>;
  /** False where the device has nowhere to share to. */
  canShare(): boolean;
  share(link: { title: string; url: string }): Promise<void>;
  /** Puts a picture, a PNG in base64, among the person's own: into the gallery, or the downloads of a browser. */
  savePicture(name: string, content: string): Promise<void>;
}
