import { type Element, prefab, type SpriteFrame, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { HallCenter } from '#client/hall/hall_center/HallCenter.ts';
import { HallCenterBtnType, PLACES } from '#client/hall/main/centerArea/HallCenterAreaCfg.ts';
import { HallCenterItemView } from '#client/hall/main/centerArea/HallCenterItemView.ts';
import { Heading, IconButton, INK, Note, Picture, RoundButton, Shade } from '#client/kit/index.ts';
import type { Children } from '#client/kit/place.ts';

const { mode_classic, mode_wild, mode_wildbig, mode_bomb, mode_friend, mode_four, mode_rank, mode_more, icon } =
  R['hall-coreAssets'].texture;

/** Positions are given for a smaller screen. */
const SCALE = 4 / 3;
const VIEWS = { 1: 'nd_view_one', 2: 'nd_view_two', 3: 'nd_view_three' } as const;

interface ModeProps {
  type: keyof typeof HallCenterBtnType;
  view: keyof typeof VIEWS;
  picture: AssetRoute<SpriteFrame>;
  /** Size of the picture in window units. */
  w: number;
  h: number;
  /** Offset from the button to the middle of its picture. */
  dx?: number;
  dy?: number;
  children?: Children;
}

const Mode = ({ type, view, picture, w, h, dx = 0, dy = 0, children }: ModeProps): Element => (
  <node
    name={`btn_${type}`}
    {...PLACES[HallCenterBtnType[type]]}
    w={w / SCALE}
    h={h / SCALE}
    anchorX={0.5 - dx / w}
    anchorY={0.5 - dy / h}
  >
    <Button tween_transition scale_min={0.97} scale_max={1.02} />
    <HallCenterItemView />
    <node x={dx / SCALE} y={dy / SCALE} scale={1 / SCALE}>
      <Picture name={VIEWS[view]} src={picture} w={w} h={h} />
      {children}
    </node>
  </node>
);

const Rules = ({ x, y, size }: { x: number; y: number; size: number }): Element => (
  <RoundButton name="nd_rules" sign="help" size={size} x={x} y={y} active={false} />
);

/** Shows how many games are missing until the mode opens. */
const Lock = (): Element => (
  <Shade name="nd_lockInfo" w={240} h={430} active={false}>
    <node name="locktipsbg">
      <node name="lockInfo">
        <Note text="再玩   局解锁" size={24} color={INK.white} />
        <Heading name="count" x={-14} color={INK.white} />
      </node>
    </node>
  </Shade>
);

const small = { w: 136, h: 192, dy: 14 } as const;
const wide = { w: 284, h: 226, dx: -19, dy: 2 } as const;

export const HallCenterNode = (): Element => (
  <node name="hall_center_node" y={12} w={820} h={500}>
    <Widget right={-9} />
    <HallCenter />
    <node name="nd_containerArea" w={620} h={520} scale={SCALE}>
      <Mode type="classics" view={1} picture={mode_classic} w={240} h={430}>
        <Lock />
      </Mode>
      <Mode type="wild" view={2} picture={mode_wild} w={240} h={209} />
      <Mode type="friend" view={2} picture={mode_friend} {...wide} />
      <Mode type="rank" view={3} picture={mode_rank} {...small} dx={-13}>
        <Rules x={46} y={74} size={38} />
      </Mode>
      <Mode type="more" view={3} picture={mode_more} {...small} dx={-25} />
      <Mode type="four" view={2} picture={mode_four} {...wide} />
      <Mode type="continuebomb" view={2} picture={mode_bomb} w={240} h={209} />
      <Mode type="wildbig" view={1} picture={mode_wildbig} w={240} h={430} dx={-3}>
        <Rules x={92} y={186} size={44} />
        <Note name="nd_peopleInfo" y={-186} color={INK.white} active={false} />
      </Mode>
    </node>
    <IconButton name="btn_recreation" icon={icon.wheel} caption="休闲" disc x={-456} y={170} active={false} />
  </node>
);

export default prefab(HallCenterNode);
