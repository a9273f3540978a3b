/*
 * Builds the main window of the manor pass: a header with level, progress, remaining time and top
 * prize, three tabs, an empty holder for the current page, and three tip bubbles. ManorPassView on
 * the root receives the PassPoint prefab, and the tree offers it nd_fly as a layer and nd_flyTo as
 * a target for points. Each bubble carries its own class, which arrives through the `own` property
 * of Tip.
 */
import { type Element, Layout, prefab, RichText } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  DialogFrame,
  EDGE,
  Figures,
  Heading,
  INK,
  LitTab,
  Note,
  Picture,
  Progress,
  Reading,
  RedDot,
  RoundButton,
  Shade,
  Sheet,
  TextButton,
} from '#client/kit/index.ts';
import type { Children } from '#client/kit/place.ts';
import { Turning } from '#client/kit/Turning.ts';
import { ProgressBarAni } from '#client/src/framework/list/ProgressBarAni.ts';
import { ManorPassView } from '#client/src/manor/view_pass/ManorPassView.ts';
import { PrivilegeBubble, RewardBubble, TaskBubble } from '#client/src/manor/view_pass/TipBubble.ts';

const { ui, public: shared } = R.common;
const art = R['manor-otherPre'].texture.pass;
/**
 * The pass point picture, shared by the flight target in the header and the reward line of the
 * task bubble so that they match.
 */
const POINTS = shared.items[10001];

/**
 * The turning rays are a parent of nothing but Turning; the pass emblem, the level number and the
 * prize are siblings, so they stay upright. nd_flyTo lies on the left end of the progress bar: the
 * bar starts at -239 - 210 = -449 and the picture is centred at -446.
 */
const Head = (): Element => (
  <Picture src={art.head} w={1182} h={96} y={210}>
    <Picture src={ui.rays} w={176} h={176} x={-520} opacity={150}>
      <Turning />
    </Picture>
    <Picture src={art.pass} w={92} h={92} x={-520} />
    <Figures name="lbl_level" text="1" size={42} color={INK.white} edge={EDGE.amber} x={-520} y={-1} w={80} />
    <Progress name="pb_exp" w={420} h={28} x={-239} y={-4} dark>
      <node name="barRun">
        <ProgressBarAni />
      </node>
      <Figures name="lbl_exp" size={20} color={INK.white} edge={EDGE.amber} w={200} />
    </Progress>
    <Picture name="nd_flyTo" src={POINTS} w={44} h={44} x={-446} y={-4} />
    <Picture src={art.time} w={26} h={26} x={-138} y={29} />
    <Note name="lbl_time" size={19} bold color={INK.white} align="left" x={-119} y={29} w={150} />
    <TextButton name="btn_buyLv" text="购买等级" tone="jade" size="s" w={160} x={79} y={-2} />
    <Shade w={384} h={76} x={381}>
      <Heading name="lbl_top" size={25} color={0xffe0a3} align="left" x={-166} y={14} w={190} />
      <Note name="lbl_prize" size={20} bold color={INK.white} align="left" x={-166} y={-16} w={190} />
      <Picture src={ui.rays} w={124} h={124} x={100}>
        <Turning />
      </Picture>
      <Picture name="sp_prize" w={84} h={84} x={100} />
    </Shade>
  </Picture>
);

/**
 * The outer node is the one to show and to move, and the body hangs above it.
 */
interface TipProps {
  name: string;
  w: number;
  /**
   * Height of the body without its border. With h 192 the body is centred at 192 / 2 + 12 = 108,
   * so its lower edge is 12 above the origin. The background reaches 14 further on each side and
   * ends at -2, which brings the tail to the origin at any height.
   */
  h: number;
  /**
   * Behaviour component of the bubble, placed on the outer node beside the body rather than inside
   * it.
   */
  own: Element;
  /**
   * Laid out from the centre of the body, not from the tail.
   */
  children?: Children;
}

/** A bubble. Its position is the point of its tail. */
const Tip = ({ name, w, h, own, children }: TipProps): Element => (
  <node name={name} active={false}>
    {own}
    <node w={w} h={h} y={h / 2 + 12}>
      <Picture src={ui.bubble_down} w={w + 28} h={h + 28} />
      {children}
    </node>
  </node>
);

/**
 * This layer has the same centre and height as the page area, so a vertical position on the page
 * carries over unchanged. lbl_title and lbl_write occur in two bubbles and must be looked up
 * within their own. The Layout rows shrink to their contents, which keeps a line of text, icon and
 * button centred when the text changes length.
 */
const Bubbles = (): Element => (
  <node name="nd_bubbles" w={1150} h={392} y={-92}>
    <Tip name="nd_rewardTips" w={330} h={192} own={<RewardBubble />}>
      <node name="lbl_from" y={70}>
        <RichText fontSize={19} horizontalAlign="center" />
      </node>
      <Heading name="lbl_title" size={25} y={39} w={300} />
      <Reading name="lbl_write" size={19} y={-3} w={300} h={54} />
      <node y={-64}>
        <Layout type="horizontal" spacingX={14} resize="container" />
        <Note name="lbl_lock" text="开启高级通行证解锁" size={18} color={INK.gain} />
        <TextButton name="btn_check" text="查 看" size="s" w={110} />
      </node>
    </Tip>
    <Tip name="nd_taskTips" w={330} h={124} own={<TaskBubble />}>
      <Reading name="lbl_taskDesc" size={22} y={34} w={300} />
      <node y={-20}>
        <Layout type="horizontal" spacingX={6} resize="container" />
        <Note text="奖励:" size={20} />
        <Picture src={POINTS} w={34} h={34} />
        <Figures name="lbl_score" size={22} />
        <TextButton name="btn_go" text="立即前往" tone="sky" size="s" w={136} />
      </node>
    </Tip>
    <Tip name="nd_privilegeTips" w={330} h={112} own={<PrivilegeBubble />}>
      <Heading name="lbl_title" size={26} y={28} w={300} />
      <Reading name="lbl_write" size={20} y={-18} w={300} h={54} />
    </Tip>
  </node>
);

/**
 * nd_page stays empty until a page is put into it. The order after it matters: bubbles are drawn
 * over the page, and nd_fly over both, so that flying points are not hidden. Tabs are 168 wide and
 * start 176 apart, at 0, 176 and 352.
 */
export default prefab(() => (
  <node name="ManorPassView">
    <ManorPassView pfb_point={R['manor-otherPre'].view_pass.view.PassPoint} />
    <DialogFrame title="庄园通行证" w={1230} h={606}>
      <RoundButton name="btn_help" sign="help" size={48} x={552} y={132} />
      <Head />
      <node name="nd_tabs" x={-488} y={126}>
        {['奖励', '任务', '权益'].map((text, at) => (
          <LitTab text={text} w={168} size={27} x={at * 176}>
            <RedDot name="red_point" x={72} y={20} active={false} />
          </LitTab>
        ))}
      </node>
      <Sheet w={1166} h={392} y={-92} />
      <node name="nd_page" y={-92} />
      <Bubbles />
      <node name="nd_fly" />
    </DialogFrame>
  </node>
));
