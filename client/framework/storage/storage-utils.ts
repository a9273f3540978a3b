import { sys } from '#engine';

/** Plain texts, outside of the settings. */
export const StorageUtils = {
  getStorage: (key: string): string | null => sys.storage.get(key),
  setStorage: (key: string, text: string): void => sys.storage.set(key, text),
};
