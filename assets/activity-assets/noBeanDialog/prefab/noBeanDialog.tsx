/*
 * Builds the dialog shown when the player runs short of beans, offering two ways to get some,
 * three purchase offers and a few shortcuts below. Way and Offer are local templates, each with
 * its own component instance, so cards of a kind differ here just in name or position. Finished
 * states, badges and the video button start hidden, and the default layout shows the plain
 * buttons.
 */
import { type Element, prefab } from '#engine';
import { TitleStars } from '#client/activity/dailyGift/TitleStars.tsx';
import { AutoItem } from '#client/activity/noBeanDialog/AutoItem.ts';
import { NoBeanDialog } from '#client/activity/noBeanDialog/NoBeanDialog.ts';
import { SuperOddsItem } from '#client/activity/noBeanDialog/SuperOddsItem.ts';
import { R } from '#client/core/common/reference/R.ts';
import {
  DialogFrame,
  Flag,
  Heading,
  Hint,
  INK,
  ListPrice,
  Note,
  Picture,
  Reading,
  RedDot,
  Sheet,
  TextButton,
} from '#client/kit/index.ts';

const { ui, public: shared } = R.common;
const { prop } = shared.texture;
const { gift } = R['activity-assets'].texture;

/**
 * The button and finishMask share one position, so showing the mask calls for hiding the button.
 * The count of 10 is sample text on a node that starts hidden.
 */
const Way = ({ name, x }: { name: string; x: number }): Element => (
  <node name={name} x={x} y={156} w={482} h={134}>
    <AutoItem />
    <Sheet w={482} h={134} />
    <Picture src={ui.rays} w={134} h={134} x={-160} opacity={160} />
    <Picture name="icon" w={96} h={96} x={-160} />
    <Heading name="write_label" size={28} x={80} y={32} w={280} color={INK.gain} />
    <TextButton name="btn_func" text="存取豆" size="s" tone="jade" w={210} x={80} y={-28} />
    <Heading name="finishMask" text="已领完" size={26} x={80} y={-28} color={INK.soft} active={false} />
    <RedDot name="countNode" count="10" x={188} y={0} active={false} />
  </node>
);

/**
 * The wrapper nodes around the flags let each badge be switched as a unit. The double badge is
 * drawn after upRight at the same height and covers much of it when shown. Its left edge is -106 -
 * 52 = -158, exactly the edge of the 316 wide card.
 */
const Offer = ({ x }: { x: number }): Element => (
  <node x={x} w={316} h={268}>
    <SuperOddsItem />
    <Sheet tone="amber" w={316} h={268} />
    <Picture src={ui.rays} w={156} h={156} y={58} opacity={170} />
    <Picture src={prop.icon_beans07} w={112} h={112} y={58} />
    <Heading name="rewardNum_label" size={25} y={-18} w={280} color={INK.gain} />
    <ListPrice name="originalPrice_label" size={18} y={-46} color={INK.soft} />
    <node y={-46}>
      <Note name="give_label" size={18} bold color={INK.gain} />
    </node>
    <TextButton name="btn_func" text="购买" size="s" tone="coral" w={200} y={-91} />
    <Heading name="finishMask" text="已购买" size={28} y={-91} color={INK.good} active={false} />
    <node name="upRight">
      <Flag text="特惠" tone="coral" x={-126} y={102} />
    </node>
    <node name="discountMask" active={false}>
      <Flag text="超值" tone="plum" x={-126} y={64} />
    </node>
    <node name="doubleMask" active={false}>
      <Flag text="首充双倍" tone="plum" w={104} x={-106} y={102} />
    </node>
  </node>
);

/**
 * Both rows end at the same outer edges: 249 + 241 = 490 for the ways and 332 + 158 = 490 for the
 * offers. Gaps are 16 in each row, so a change of card width needs new x values too.
 */
export default prefab(() => (
  <node name="noBeanDialog">
    <NoBeanDialog autoItemspf_arr={[gift.safe, prop.icon_beans05, gift.dailyOffer]} />
    <DialogFrame title="游戏豆不足">
      <TitleStars name="star_father" y={294} />
      <Way name="autoItem_one" x={-249} />
      <Way name="autoItem_two" x={249} />
      <node name="superOddsItems" y={-61}>
        {[-332, 0, 332].map((x) => (
          <Offer x={x} />
        ))}
      </node>
      <TextButton name="btn_fastGo" text="去玩" size="s" tone="jade" w={260} x={0} y={-231} />
      <TextButton name="node_look" text="看视频领豆" size="s" tone="jade" w={220} x={-400} y={-231} active={false} />
      <Reading name="node_more" text="获取更多 >" size={22} w={160} h={44} x={420} y={-231} color={INK.link} />
      <node y={-330}>
        <Hint w={300} />
        <Note name="bloodTips" size={22} color={INK.white} />
      </node>
    </DialogFrame>
  </node>
));
