import { sys } from '#engine';

/** Text entries on the device that don't belong to `storage`. */
export const StorageUtils = {
  getStorage: (key: string): string | null => sys.storage.get(key),
  setStorage: (key: string, text: string): void => sys.storage.set(key, text),
};
