// Small records of the room's model.
/** A card skill shown over a seat; of a set of cards, its id stands in `cid` and there is no skill. */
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
