// Small records of the room's model.
/** A card skill that shows over a seat. For a set of cards, `cid` is the set's id, and `skill` is missing. */
export interface SkillShown {
  uid: number;
  cid: number;
  skill?: number;
}

export interface VipTip {
  name: string;
  vipLevel: number;
  uid: number;
}
