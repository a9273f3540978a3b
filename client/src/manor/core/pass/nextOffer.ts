import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { FeatureOpenID } from '../../../generated/FeatureOpenConfigTable/FeatureOpenID.ts';
import { SkipID, skipManager } from '../skip/SkipManager.ts';

export interface Offer {
  name: string;
  /** Number of its picture among the privileges. */
  icon: number;
  /** Type of the privilege that raises the farm's income. */
  income: number;
  /** The privilege comes with a later level of the pass, not with the purchase. */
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

/** The next purchase that would raise the farm's income, or null. */
export async function nextOffer(): Promise<Offer | null> {
  const owns = (feature: FeatureOpenID) => farm.manor?.featureMgr.getActivityIsBuy(feature);
  if (!(await owns(FeatureOpenID.Card))) return MEMBER;
  return apc.ManorPassHelper?.getActIsOpen() && !(await owns(FeatureOpenID.Pass)) ? PASS : null;
}
