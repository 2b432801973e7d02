import { type Json, Model } from './Model';

/** Figures that start at zero: what the server leaves out, or sends as null, keeps its first value. */
export abstract class Summary extends Model {
  override deserialize(source?: object | null): this {
    const defaults: Json = { ...this };
    super.deserialize(source);
    const self = this as Json;
    for (const key of Object.keys(defaults)) self[key] ??= defaults[key];
    return this;
  }
}
