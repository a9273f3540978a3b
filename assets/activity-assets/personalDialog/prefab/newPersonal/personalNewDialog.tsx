/*
 * The personal centre: a book-style dialog with six tabs. Only the tabs are described here; their
 * pages are not part of this tree.
 */
import { prefab } from '#engine';
import { PersonalNewDialog } from '#client/activity/personalDialog/PersonalNewDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { BookDialog } from '#client/kit/index.ts';

const { profile } = R['activity-assets'].texture;
const { face } = R.common.public.texture.special;

/**
 * Passed to BookDialog in this order, so moving an entry changes the position of its tab.
 */
const TABS = [
  { text: '资料', icon: face },
  { text: '战绩', icon: profile.record },
  { text: '成就', icon: profile.rank },
  { text: '身份', icon: profile.medal },
  { text: '庄园收益', icon: profile.farm },
  { text: '装扮', icon: profile.dress },
];

export default prefab(() => (
  <node name="personalNewDialog">
    <PersonalNewDialog />
    <BookDialog title="个人中心" tabs={TABS} />
  </node>
));
