/*
 * Builds the controls along the lower part of the screen: a row of function buttons at the right,
 * the current task at the left and a column of shortcuts at the right edge. Small helpers give the
 * buttons a common look and a red dot, while the components placed on the group nodes drive them.
 * The node names are the link to such code, so they should change only together with it. The task
 * bar lies inside a mask, which lets it slide out of sight while its icon stays.
 */
import { type Element, Layout, Mask, type SpriteFrame, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import {
  Bubble,
  ButtonText,
  EDGE,
  IconButton,
  Picture,
  PictureButton,
  Reading,
  Shade,
  Tag,
} from '#client/kit/index.ts';
import type { Children } from '#client/kit/place.ts';
import {
  BottomFunction,
  BottomShortcut,
  BottomTask,
  HallBottom,
} from '#client/src/manor/core/map/map_ui/HallBottom.ts';
import { GameTaskIndicatorView } from '#client/src/manor/core/task/GameTaskIndicatorView.ts';
import { Dot } from '../../hall-coreAssets/parts/dot.tsx';
import { TappingHand } from '../../hall-coreAssets/parts/hand.tsx';

const { icon } = R['hall-coreAssets'].texture;
const { scene } = R['manor-res'];
const { ui } = R.common;
/**
 * Size of the icon buttons in the row and of the task icon; their dots get the same value, so that
 * button and dot change together.
 */
const SIZE = 60;
/**
 * Base size of a shortcut: the button face becomes 46 + 4 = 50 wide and 46 + 8 = 54 high.
 */
const SMALL = 46;

/**
 * `children` takes extras for a single entry, such as a tag or a hint, and may be left out.
 */
interface EntryProps {
  name: string;
  picture: AssetRoute<SpriteFrame>;
  caption: string;
  children?: Children;
}
/**
 * The extras come after the dot, so they are drawn over it where both overlap, as with a tag near
 * the upper right corner.
 */
const Entry = ({ name, picture, caption, children }: EntryProps): Element => (
  <IconButton name={name} icon={picture} caption={caption} size={SIZE} edge={EDGE.jade}>
    <Dot name="redPoint" size={SIZE} />
    {children}
  </IconButton>
);

/**
 * `picture` is limited to three keys of the icon set, so another shortcut needs its key added to
 * this union first. The dot gets `lift` 0, unlike the one in Entry.
 */
const Shortcut = ({ name, picture }: { name: string; picture: 'service' | 'mail' | 'setting' }): Element => (
  <PictureButton name={name} face={ui.round_jade} w={SMALL + 4} h={SMALL + 8}>
    <Picture src={icon[picture]} w={34} h={34} y={2} />
    <Dot name="redPoint" size={SMALL} lift={0} />
  </PictureButton>
);

/**
 * Both the group and its row have their anchor on the right edge, so the row grows to the left and
 * its right end stays in place. The Layout places the buttons and fits the row to them: ten
 * buttons have nine gaps of 4, or 36 in all. The shade stands outside the row, because the Layout
 * would otherwise place it like a button; its width of 958 is fixed here and doesn't follow the
 * row. Tags and the hint start inactive.
 */
const Functions = (): Element => (
  <node name="nd_function" h={94} anchorX={1}>
    <Widget right={14} />
    <BottomFunction />
    <Shade name="nd_bgBottom" w={958} h={94} anchorX={1} />
    <node name="btnLayout" x={-6} h={94} anchorX={1}>
      <Layout type="horizontal" spacingX={4} resize="container" />
      <PictureButton name="btn_spread" face={ui.medallion} w={38} h={38}>
        <Picture src={ui.sign_back} w={22} h={22} scaleX={-1} color={0xc4751a} />
      </PictureButton>
      <Entry name="btn_porker" picture={scene.cards} caption="斗地主">
        <node name="nd_landlordTips" active={false}>
          <Bubble y={56} w={330} h={64}>
            <Reading name="write" size={19} w={300} />
          </Bubble>
          <TappingHand y={10} />
        </node>
      </Entry>
      <Entry name="btn_store" picture={icon.shop} caption="商城" />
      <Entry name="btn_rank" picture={icon.rank} caption="排行榜" />
      <Entry name="btn_friend" picture={scene.friend} caption="好友">
        <Tag name="nd_help" text="求助" tone="coral" w={52} x={24} y={38} active={false} />
      </Entry>
      <Entry name="btn_wareHouse" picture={scene.warehouse} caption="仓库">
        <Tag name="nd_dilatation" text="可扩容" tone="coral" w={66} x={20} y={38} active={false} />
        <Tag name="nd_full" text="满" tone="coral" w={36} x={26} y={38} active={false} />
      </Entry>
      <Entry name="btn_manorMarket" picture={scene.market} caption="市集" />
      <Entry name="btn_order" picture={scene.order} caption="订单" />
      <Entry name="btn_dress" picture={scene.dress} caption="装扮" />
      <PictureButton name="btn_build" face={ui.btn_amber_l} down={ui.btn_amber_l_down} w={168} h={92}>
        <Picture src={scene.build} w={58} h={58} x={-42} y={4} />
        <ButtonText text="建造" size={38} x={28} y={5} />
        <Dot name="redPoint" size={100} lift={0} />
      </PictureButton>
    </node>
  </node>
);

/**
 * One shape serves both directions: `turned` mirrors the sign and moves the button from x 292 to x
 * 112. Both values count from the left edge of the task bar, even though the hide button sits
 * inside the mask. The mask's anchor of -52 / 270 puts its origin 52 to the left of its window,
 * right on the bar's own origin, so the window spans 52 to 322. The hide button, 38 wide, reaches
 * from 273 to 311 and is fully visible while the bar is out.
 */
const Arrow = ({ name, turned }: { name: string; turned?: boolean }): Element => (
  <PictureButton name={name} face={ui.medallion} w={38} h={38} x={turned ? 112 : 292}>
    <Picture src={ui.sign_back} w={22} h={22} scaleX={turned ? -1 : 1} color={0xc4751a} />
  </PictureButton>
);

/** The visible part of the bar, which slides behind its button. */
const WINDOW = { x: 52, w: 270 } as const;

/** The current task, at the lower left. */
const TaskBar = (): Element => (
  <node name="nd_task" w={360} h={92} anchorX={0}>
    <Widget left={14} />
    <BottomTask />
    <GameTaskIndicatorView />
    <node name="comp_mask" w={WINDOW.w} h={120} anchorX={-WINDOW.x / WINDOW.w}>
      <Mask />
      <node name="nd_taskBar">
        <Shade name="btn_taskBarClickArea" w={304} h={90} x={156} />
        <Picture name="light" src={ui.cell_chosen} w={312} h={98} x={156} active={false} />
        <Reading name="lbl_taskDetail" size={19} w={192} h={62} x={178} color={0xffffff} />
        <Arrow name="btn_taskHide" />
        <TappingHand name="nd_hand" x={196} y={32} angle={180} active={false} />
      </node>
    </node>
    <Arrow name="btn_taskShow" turned />
    <IconButton name="btn_taskIcon" icon={icon.task} caption="任务" size={SIZE} edge={EDGE.jade} x={46} y={-4}>
      <Dot name="redPoint" size={SIZE} />
    </IconButton>
  </node>
);

/**
 * The root is stretched over its parent, so the margins of the groups (14 at the right and left,
 * 16 for the shortcuts) are measured from the parent's edges. These inner Widgets set only the
 * horizontal side. The shortcut column resizes with its contents: three buttons of 54 with two
 * gaps of 12 make 186.
 */
export const HallBottomNode = (): Element => (
  <node name="hall_bottom_node">
    <Widget left={0} right={0} top={0} bottom={0} />
    <HallBottom />
    <Functions />
    <TaskBar />
    <node name="nd_shortcut" w={54}>
      <Widget right={16} />
      <BottomShortcut />
      <node name="btnLayout">
        <Layout type="vertical" spacingY={12} resize="container" />
        <Shortcut name="btn_service" picture="service" />
        <Shortcut name="btn_mail" picture="mail" />
        <Shortcut name="btn_setting" picture="setting" />
      </node>
    </node>
  </node>
);
