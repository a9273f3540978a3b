/*
 * Lays out one column of the pass's reward road: a stretch of road with a level badge on it, a
 * rare reward above and a legend reward below. Both rewards are built by the same helper, so their
 * inner parts share names and can only be told apart through the parents nd_rewardN and
 * nd_rewardH. The looks for the different states of a reward are laid out together on one spot.
 */
import { type Element, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { ButtonText, Figures, INK, Picture, PictureButton, RewardCell } from '#client/kit/index.ts';
import { Turning } from '#client/kit/Turning.ts';
import { ManorPassRewardItem } from '#client/src/manor/view_pass/ManorPassRewardItem.ts';

const { ui } = R.common;
const art = R['manor-otherPre'].texture.pass;
const CELL = 112;

/**
 * Later siblings are drawn over earlier ones, so the lock, the got mark and the button must stay
 * after the reward cell. The three small pictures sit at x -34, 0 and 34, with the middle one
 * raised to y 18.
 */
const Cell = ({ name, y, rarity }: { name: string; y: number; rarity: 'rare' | 'legend' }): Element => (
  <node name={name} y={y} w={CELL} h={CELL}>
    <Picture name="nd_light" src={ui.rays} w={176} h={176} active={false}>
      <Turning />
    </Picture>
    <RewardCell name="nd_one" size={CELL} rarity={rarity}>
      <Picture name="nd_ready" src={ui.cell_chosen} w={CELL + 6} h={CELL + 6} active={false} />
    </RewardCell>
    <node name="nd_more">
      {[0, 1, 2].map((at) => (
        <Picture x={(at - 1) * 34} y={at === 1 ? 18 : -6} w={46} h={46} />
      ))}
    </node>
    <Picture name="icon_lock" src={art.lock} w={32} h={32} x={46} y={44} />
    <node name="icon_got">
      <Picture src={ui.cell_common} w={CELL} h={CELL} opacity={120} />
      <Picture src={ui.tag_leaf} w={38} h={38} x={44} y={42}>
        <Picture src={ui.sign_check} w={28} h={28} y={1} />
      </Picture>
    </node>
    <PictureButton name="btn_get" face={ui.btn_amber_s} down={ui.btn_amber_s_down} w={142} h={54} y={-66} scale={0.72}>
      <ButtonText text="领取" size={29} y={3} />
    </PictureButton>
  </node>
);

/**
 * The road is anchored at its left end, so it runs from this column's middle to the middle of the
 * next one, and its width has to equal the column's 156. The fill has the same anchor, so a
 * narrower fill shrinks from the right.
 */
export default prefab(() => (
  <node name="ManorPassRewardItem" w={156} h={396}>
    <ManorPassRewardItem />
    <Picture name="nd_progress" src={art.road_off} w={156} h={20} anchorX={0}>
      <Picture name="nd_fill" src={art.road_on} w={156} h={20} anchorX={0} />
    </Picture>
    <node name="nd_level">
      <Picture src={art.level_off} w={58} h={60} />
      <Picture src={art.level_on} w={58} h={60} />
      <Figures name="lbl_lv" size={25} color={INK.main} edge={null} y={1} />
    </node>
    <Cell name="nd_rewardN" y={113} rarity="rare" />
    <Cell name="nd_rewardH" y={-113} rarity="legend" />
  </node>
));
