import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { FeatureOpenID } from '../../../generated/FeatureOpenConfigTable/FeatureOpenID.ts';
import { SkipID, skipManager } from '../skip/SkipManager.ts';

export interface Offer {
  name: string;
  /** Among the pictures of privileges. */
  icon: number;
  /** The privilege that raises the farm's income. */
  income: number;
  /** The pass brings it with one of its levels, not with the purchase. */
  isLater?: true;
  open(): unknown;
}

const MEMBER: Offer = { name: '会员', icon: 1048, income: 2, open: () => ui.waitsOpen(apc.PrivilegeCenterDialog) };
const PASS: Offer = {
  name: '通行证',
  icon: 1045,
  income: 3,
  isLater: true,
  open: () => skipManager.skip(SkipID.ManorPassView),
};

/** What the player could still buy to get more out of the farm. */
export async function nextOffer(): Promise<Offer | null> {
  const owns = (feature: FeatureOpenID) => farm.manor?.featureMgr.getActivityIsBuy(feature);
  if (!(await owns(FeatureOpenID.Card))) return MEMBER;
  return apc.ManorPassHelper?.getActIsOpen() && !(await owns(FeatureOpenID.Pass)) ? PASS : null;
}
