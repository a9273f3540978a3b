/*
 * Lays out a dialog with three numbered step cards in a row and a reward bar with a claim button
 * below them. Step draws one card and takes its picture as children, so the cards differ only in
 * what is passed in. Positions and widths derive from the imported STEP, which keeps cards, hand
 * and reward bar in line when it changes.
 */
import { type Element, Layout, prefab } from '#engine';
import { beansCollectionDialog as Collection, STEP } from '#client/activity/beansCollection/beansCollectionDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import {
  DialogFrame,
  Figures,
  Heading,
  INK,
  Picture,
  Reading,
  RewardCell,
  Shade,
  Sheet,
  TextButton,
} from '#client/kit/index.ts';
import type { Children } from '#client/kit/place.ts';

const { ui, public: shared } = R.common;
const { gift } = R['activity-assets'].texture;

/**
 * Number 2 is the middle card, so 1, 2 and 3 land at -STEP, 0 and STEP. The sheet is 16 narrower
 * than STEP, which leaves that much space between neighbours.
 */
const Step = ({ number, text, children }: { number: number; text: string; children: Children }): Element => (
  <Sheet w={STEP - 16} h={212} x={(number - 2) * STEP}>
    <Picture src={ui.round_amber} w={42} h={44} x={-92} y={74}>
      <Figures text={String(number)} size={24} y={2} color={INK.white} />
    </Picture>
    <node y={22}>{children}</node>
    <Reading text={text} size={21} bold y={-66} w={STEP - 40} h={58} />
  </Sheet>
);

/**
 * The hand comes after the cards so that it is drawn over them, 48 to the right of the first
 * card's centre. The amber sheet is 3 * STEP - 16 wide, which reaches exactly from the left edge
 * of card 1 to the right edge of card 3.
 */
export default prefab(() => (
  <node name="beansCollectionDialog">
    <Collection />
    <DialogFrame title="收藏有礼" w={900} h={500}>
      <node name="tipsArea" y={78}>
        <Step number={1} text="点击右上角">
          <Shade w={124} h={48}>
            <Heading text="•••   ◎" size={22} color={INK.white} />
          </Shade>
        </Step>
        <Step number={2} text="添加到我的小程序">
          <Picture src={ui.cell_fine} w={100} h={100}>
            <Picture src={shared.items[50]} w={76} h={76} />
          </Picture>
        </Step>
        <Step number={3} text={'从我的小程序进入\n游戏领取奖励'}>
          <Picture src={gift.welfare} w={92} h={92} />
        </Step>
        <Picture name="hand" src={gift.guide_hand} w={66} h={72} x={48 - STEP} y={-10} />
      </node>
      <Sheet tone="amber" w={3 * STEP - 16} h={150} y={-122}>
        <Heading text="入口进入即可领取" size={28} color={INK.gold} x={-252} />
        <node name="rewardlist" x={16}>
          <Layout spacingX={16} resize="container" />
          <RewardCell size={112} />
        </node>
        <TextButton name="btn_reward" text="领取奖励" w={220} x={270} />
      </Sheet>
    </DialogFrame>
  </node>
));
