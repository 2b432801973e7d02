/** What is used of it here; the package describes nothing itself. */
declare module 'jimp-compact' {
  export default class Jimp {
    constructor(width: number, height: number, color: string);
    static read(file: Buffer): Promise<Jimp>;
    readonly bitmap: { width: number; height: number; data: Buffer };
    composite(picture: Jimp, x: number, y: number): Jimp;
    autocrop(): Jimp;
    scaleToFit(width: number, height: number): Jimp;
    greyscale(): Jimp;
    quality(percent: number): Jimp;
    getBufferAsync(type: string): Promise<Buffer>;
  }
}
