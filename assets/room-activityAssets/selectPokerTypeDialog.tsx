/*
 * Builds the choice between a bomb and a three with one, each with an empty sheet for its cards.
 * The controller gets the small card prefab to fill them.
 */
import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Hint, Picture, Sheet, Tag } from '#client/kit/index.ts';
import { SelectPokerType } from '#client/room/main/toppoker/SelectPokerType.ts';

/**
 * The tag is centred on the sheet's upper edge, half of 116 above its middle: for y = 70 it is at
 * 128.
 */
const Reading = ({ name, text, y }: { name: string; text: string; y: number }) => (
  <>
    <Sheet name={name} w={330} h={116} y={y} />
    <Tag text={text} tone="coral" w={96} x={-108} y={y + 58} />
  </>
);

/** Asks which of two possible plays is meant. */
export default prefab(() => (
  <node name="selectPokerTypeDialog">
    <SelectPokerType pokerPrefab={R['room-coreAssets'].poker.pre_toppoker} />
    <Picture name="nd_bg_mask" src={R.common.ui.pixel} w={1334} h={750} color={0} opacity={110} />
    <node name="nd_main">
      <node name="mask" w={3000} h={3000} />
      <Hint text="请选择出牌的牌型" y={164} />
      <Reading name="place_one" text="炸弹" y={70} />
      <Reading name="place_two" text="三带一" y={-76} />
    </node>
  </node>
));
