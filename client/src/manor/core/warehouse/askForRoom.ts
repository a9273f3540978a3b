import { SkipID, skipManager } from '../skip/SkipManager.ts';

/** The warehouse is full: shows what a larger one takes. `text`: why the player is there. */
export const askForRoom = (text = '仓库空间不足'): void =>
  void skipManager.skip(SkipID.ExtendDialog, { isClose: true, text });
