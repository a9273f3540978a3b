import { apc } from '../apc.ts';
import { PersistStorage } from './persist-storage.ts';
import { type StorageData, storageDefaults } from './storage-defaults.ts';

/** The program's stored settings. A change of the version number drops them all. */
export const storage = new PersistStorage<StorageData>('vaz', storageDefaults, { version: { current: 0 } });
export const persist = storage.persist.bind(storage);

declare global {
  interface ApcMembers {
    storage: typeof storage;
  }
}
apc.defineVar('storage', storage);
