import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** Constants of the farm. */
export class MiscellaneousConfigType extends rowType({
  /** Minutes that one `acceleratedGold` skips. */
  accelerationTime: column.number,
  acceleratedGold: column.item,
  freeRenamecnt: column.number,
  renameNeedItem: column.items,
  /** Total value of the rewards, shown in the sign-in dialog. */
  signToltalValue: column.number,
  shopRefreshTime: column.number,
  shopSearchCD: column.number,
  gradeInterval: column.text,
  sevendayOpentimes: column.number,
  resortCooltimes: column.number,
  contributeTimes: column.number,
  passValidity: column.number,
  shareVideoTimes: column.number,
  firstTask: column.number,
  watchVideoExpiredCheckIn: column.number,
  unitPassExp: column.number,
  createGift: column.items,
  expiredCheckInBaseConsume: column.items,
  unitPassExpCost: column.items,
}) {}
