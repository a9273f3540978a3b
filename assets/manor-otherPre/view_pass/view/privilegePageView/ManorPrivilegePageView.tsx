/*
 * Builds the privileges page of the pass: a sideways list of privilege cards, a note that the
 * benefits end with the event, and a buy button that starts hidden. A list row is one column
 * holding two cards, so ManorPassPrivilegeItem serves a pair of privileges rather than a single
 * one.
 */
import { type Element, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, Heading, INK, ListView, Note, Picture, Sheet, TextButton } from '#client/kit/index.ts';
import { ManorPassPrivilegeItem } from '#client/src/manor/view_pass/ManorPassPrivilegeItem.ts';
import { ManorPassPrivilegePage } from '#client/src/manor/view_pass/ManorPassPrivilegePage.ts';

const { ui } = R.common;
const art = R['manor-otherPre'].texture.pass;

/**
 * The lock and the tick badge share the spot at (-30, -42) beside the status text and are both
 * visible by default, so one has to be hidden when the card is filled.
 */
const Cell = ({ y }: { y: number }): Element => (
  <node y={y} w={364} h={148}>
    <Sheet w={364} h={148} tone="amber" />
    <Picture src={ui.rays} w={146} h={146} x={-108} opacity={170} />
    <Picture name="nd_privilegeIcon" w={92} h={92} x={-108} />
    <Heading name="lbl_privilegeName" size={24} align="left" x={-44} y={36} w={210} />
    <Figures name="lbl_value" size={30} color={INK.gain} align="left" x={-44} y={-2} w={200} />
    <Picture name="nd_privilegeBuyIcon" src={art.lock} w={28} h={28} x={-30} y={-42} />
    <Picture name="nd_got" src={ui.tag_leaf} w={28} h={28} x={-30} y={-42}>
      <Picture src={ui.sign_check} w={22} h={22} y={1} />
    </Picture>
    <Note name="lbl_privilegeUnLockTips" size={21} bold align="left" x={-10} y={-42} w={150} />
  </node>
);

/**
 * Cards 148 high at y 79 and -79 leave 10 between them. Columns are 370 wide around cards of 364,
 * which provides the spacing with gap 0, and three columns take 1110 of 1140, so six privileges
 * show at once. The two cards have no names of their own; their order under nd_items tells upper
 * from lower.
 */
export default prefab(() => (
  <node name="ManorPrivilegePageView">
    <ManorPassPrivilegePage />
    <ListView name="comp_list" w={1140} h={316} y={26} gap={0} across render="onRenderPrivilegeList">
      <node w={370} h={312}>
        <ManorPassPrivilegeItem />
        <node name="nd_items">
          <Cell y={79} />
          <Cell y={-79} />
        </node>
      </node>
    </ListView>
    <Note text="各项福利在活动结束后失效！" size={20} align="left" x={-555} y={-160} />
    <TextButton name="btn_buy" tone="coral" size="s" w={126} x={494} y={-160} limit={1000} active={false} />
  </node>
));
