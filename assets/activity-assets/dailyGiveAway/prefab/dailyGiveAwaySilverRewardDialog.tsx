/*
 * Lays out a prize wheel as a ring of 14 cells around a silver purse and the draw button. Each
 * entry of MULTIPLIERS makes one Cell, and the same index picks both its text and its place from
 * ringPlaces.
 */
import { type Element, prefab } from '#engine';
import { DailyGiveAwaySilverRewardDialog } from '#client/activity/dailyGiveAway/DailyGiveAwaySilverRewardDialog.ts';
import { ringPlaces } from '#client/activity/shared/ringPlaces.ts';
import { R } from '#client/core/common/reference/R.ts';
import { ButtonText, DialogFrame, EDGE, INK, Note, Picture, Sheet, TextButton, Well } from '#client/kit/index.ts';

const { ui } = R.common;
const { prize } = R['activity-assets'].texture;

/**
 * Cells are placed on a grid of 180 by 114, so this size leaves a gap of 8 both ways.
 */
const CELL = { w: 172, h: 106 } as const;

/** Default multipliers, until the server has sent its own. */
const MULTIPLIERS = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 12, 15, 20, 30];

/**
 * Both faces print the multiplier, for example index 10 gives 12倍, so a new value has to be set on
 * both. The reward face starts hidden and covers the normal one when shown.
 */
const Cell = ({ index }: { index: number }): Element => (
  <node {...ringPlaces({ w: 180, h: 114 })[index]!} {...CELL}>
    <Sheet name="bg_item_normal" {...CELL}>
      <ButtonText text={`${MULTIPLIERS[index]}倍`} size={34} color={INK.gold} edge={null} />
    </Sheet>
    <Picture name="bg_item_reward" src={ui.sheet_amber} {...CELL} active={false}>
      <ButtonText text={`${MULTIPLIERS[index]}倍`} size={40} edge={EDGE.coral} />
      <Picture src={ui.cell_chosen} w={CELL.w + 6} h={CELL.h + 6} />
    </Picture>
  </node>
);

/**
 * The order of the cells in nd_prop is the order of MULTIPLIERS, so adding an entry also needs a
 * further place from ringPlaces.
 */
export default prefab(() => (
  <node name="dailyGiveAwaySilverRewardDialog">
    <DailyGiveAwaySilverRewardDialog />
    <DialogFrame title="百万转盘" help="btn_rule">
      <Well w={944} h={484} y={-22} />
      <node name="nd_prop" y={-22}>
        {MULTIPLIERS.map((_, index) => (
          <Cell index={index} />
        ))}
      </node>
      <Picture src={ui.rays} w={260} h={260} y={16} opacity={170} />
      <Picture src={prize.purse_silver_open} w={112} h={112} y={33} />
      <TextButton name="btn_lottery" text="抽 奖" w={280} y={-62}>
        <Picture src={ui.sign_play} w={40} h={40} x={-66} y={4} active={false} />
        <Note name="lbl_base" size={20} bold color={INK.gold} y={-52} />
      </TextButton>
    </DialogFrame>
  </node>
));
