import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** The farm's constants. */
export class MiscellaneousConfigType extends rowType({
  /** Minutes that one unit of `acceleratedGold` buys. */
  accelerationTime: column.number,
  acceleratedGold: column.item,
  freeRenamecnt: column.number,
  renameNeedItem: column.items,
  /** The total that the sign-in dialog shows. */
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
