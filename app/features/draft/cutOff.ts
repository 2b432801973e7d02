/** The failure since which the cloud is out of reach. The next sale knows of it from its first line on. */
let failure: unknown = null;

export const isCutOff = () => failure !== null;
export const cutOffBy = () => failure;
/** It is there, and has no room to write anything down. */
export const isCloudFull = () => (failure as { status?: number } | null)?.status === 507;
/** Whoever gets no answer says so here, and null once there was one: nobody waits for the same again. */
export const noteCutOff = (latest: unknown) => {
  failure = latest;
};
