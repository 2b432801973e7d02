/** The size classes in which the server hands out its pictures. */
export const ResourceResizeType = { SMALL: 'small', MEDIUM: 'medium', LARGE: 'large' } as const;
export type ResourceResizeType = (typeof ResourceResizeType)[keyof typeof ResourceResizeType];

export type ResourceSource = string | { uri?: string | null } | null;

/** The address of a picture at a size class. Signed and local addresses stay as they are. */
export const resourceAddress = (source?: ResourceSource, size?: ResourceResizeType): string | null => {
  const address = (typeof source === 'string' ? source : source?.uri) || null;
  // assumed: the name of this parameter
  return address && size && /^https?:[^?]*$/.test(address) ? `${address}?size=${size}` : address;
};
