/*
 * Builds the lucky room: a wheel of twelve prizes on the left, and on the right the balance, the
 * refresh buttons, the rule text and the draw buttons. ManorLuckyRoomDialog sits on the root,
 * while ManorLuckyRoomMoreDraw sits on the hidden panel for choosing a number of draws. Both areas
 * contain a btn_draw, an nd_item, an lbl_num and an lbl_cnt, so a search by name has to start
 * inside the right one.
 */
import { type Element, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { Alternating } from '#client/kit/Alternating.ts';
import {
  ButtonText,
  DialogFrame,
  EDGE,
  Figures,
  Heading,
  INK,
  Note,
  Picture,
  Reading,
  RoundButton,
  Sheet,
  TextButton,
  Well,
} from '#client/kit/index.ts';
import { ManorLuckyRoomDialog } from '#client/src/manor/view_luckyRoom/ManorLuckyRoomDialog.ts';
import { ManorLuckyRoomMoreDraw } from '#client/src/manor/view_luckyRoom/ManorLuckyRoomMoreDraw.ts';

const { ui, public: shared } = R.common;
const { lucky, buildings } = R['manor-res'];

const WHEEL = 520;
/**
 * Fixes both the number of prize nodes and the angle between them, 360 / 12 = 30 degrees. Changing
 * it moves the prizes but not the artwork of the disc or the beam.
 */
const PLACES = 12;
/** Distance of the prizes from the centre of the wheel. */
const RADIUS = 158;

/**
 * The tick badge starts hidden and marks a prize as already won, in line with the rule text that a
 * prize can be drawn only once. The count is 72 wide: places 0 and 1 are 79 apart horizontally, so
 * a smaller RADIUS would soon make neighbouring counts collide.
 */
const Place = ({ at }: { at: number }): Element => {
  // Radians measured clockwise from the top, which is why sine gives x and cosine gives y below.
  // Place 0 lands at (0, 158), place 1 at about (79, 137) and place 3 at (158, 0).
  const turn = (at * 2 * Math.PI) / PLACES;
  return (
    <node x={Math.sin(turn) * RADIUS} y={Math.cos(turn) * RADIUS}>
      <Picture name="icon" w={50} h={50} y={8} />
      <Figures name="lbl_cnt" size={19} color={INK.white} edge={INK.main} y={-24} w={72} />
      <Picture name="over" src={ui.tag_leaf} w={30} h={30} x={18} y={24} active={false}>
        <Picture src={ui.sign_check} w={23} h={23} y={1} />
      </Picture>
    </node>
  );
};

/**
 * Children are drawn in order: disc, beam, prizes, rim, then the pointer and the item picture at
 * the hub. The beam is therefore behind the prizes it lights up. Its anchorY of 0 puts its lower
 * edge on the centre of the wheel, so turning it sweeps it round the hub like a clock hand. The
 * two rim pictures coincide exactly, the second starting transparent, and share a node with
 * Alternating.
 */
const Wheel = (): Element => (
  <node name="nd_wheel" x={-262} y={-16} w={WHEEL} h={WHEEL}>
    <Picture src={lucky.disc} w={WHEEL} h={WHEEL} />
    <Picture name="pitch" src={lucky.beam} w={111} h={214} anchorY={0} />
    <node name="nd_drawBg">
      {Array.from({ length: PLACES }, (_, at) => (
        <Place at={at} />
      ))}
    </node>
    <node>
      <Alternating />
      <Picture src={lucky.rim_0} w={WHEEL} h={WHEEL} />
      <Picture src={lucky.rim_1} w={WHEEL} h={WHEEL} opacity={0} />
    </node>
    <node name="draw">
      <Picture src={lucky.pointer} w={132} h={150} y={10.5} />
    </node>
    <Picture src={shared.items[14003]} w={56} h={56} />
  </node>
);

/** Selects the number of draws. */
const Picker = (): Element => (
  <node name="com_numDraw" y={-77} active={false}>
    <ManorLuckyRoomMoreDraw />
    <Sheet w={450} h={130} />
    <RoundButton name="btn_sub" sign="minus" x={-176} y={30} />
    <Figures name="lbl_num" size={36} x={-96} y={30} w={90} />
    <RoundButton name="btn_add" sign="plus" x={-16} y={30} />
    <TextButton name="btn_max" text="最大" size="s" tone="jade" x={116} y={30} />
    <Picture name="nd_item" w={34} h={34} x={-130} y={-31}>
      <Figures name="lbl_cnt" size={26} align="left" x={24} />
    </Picture>
    <TextButton name="btn_draw" text="抽取" size="s" x={116} y={-31} />
  </node>
);

/**
 * Positions in the right-hand column are relative to its own centre at x 278. The free and the
 * paid refresh buttons stand in nearly the same place, so the free one starts hidden and the two
 * should not be visible together; it sits 12 higher to leave room for the daily count beneath it.
 * Picker follows the rule text and covers that same area when shown, so it has to stay after the
 * Well and the Reading.
 */
export default prefab(() => (
  <node name="ManorLuckyRoomDialog">
    <ManorLuckyRoomDialog />
    <DialogFrame title="幸运小屋">
      <Wheel />
      <node x={278}>
        <Picture src={buildings[10030]} w={190} h={154.7} x={-112} y={180} />
        <node name="nd_top" x={110} y={196} w={196} h={56}>
          <Button tween_transition />
          <Picture src={ui.pill_plain} w={196} h={50} />
          <Picture name="nd_item" w={40} h={40} x={-72} />
          <Figures name="lbl_num" size={26} color={INK.white} x={20} w={110} />
        </node>
        <TextButton name="btn_gailv" text="奖励概率" size="s" tone="sky" w={150} x={110} y={132} />
        <Sheet w={450} h={100} y={44}>
          <Note text="新奖品" size={20} align="left" x={-204} y={18} />
          <Heading name="lbl_time" size={28} align="left" x={-204} y={-14} w={170} />
          <TextButton
            name="btn_freeRefresh"
            tone="jade"
            text="免费刷新"
            icon={ui.sign_play}
            size="s"
            w={190}
            x={112}
            y={12}
            active={false}
          >
            <Note text="今日：" size={18} align="right" y={-42} />
            <Figures name="lbl_vedio" size={18} align="left" y={-42} color={INK.soft} />
          </TextButton>
          <TextButton name="btn_refresh" tone="jade" w={190} size="s" x={112}>
            <ButtonText text="刷新" size={25} edge={EDGE.jade} x={-44} y={3} />
            <Picture src={shared.items[10003]} w={32} h={32} x={8} y={3} />
            <Figures name="lbl_cost" size={24} color={INK.white} edge={EDGE.jade} x={52} y={3} w={56} />
          </TextButton>
        </Sheet>
        <Well w={450} h={112} y={-84} />
        <Reading
          text={'每份奖品只能抽中一次，\n全部抽中后换上新奖品'}
          size={22}
          color={INK.soft}
          y={-84}
          w={390}
          h={70}
        />
        <Picker />
        <TextButton name="btn_keyDraw" text="一键抽取" tone="jade" size="l" w={216} x={-116} y={-196} />
        <TextButton name="btn_draw" size="l" w={216} x={116} y={-196}>
          <ButtonText text="抽1次" size={32} x={-36} y={4} w={106} />
          <Picture name="icon_gold" w={30} h={30} x={40} y={4} />
          <Figures name="lbl_cnt" size={26} color={INK.white} edge={EDGE.amber} x={74} y={4} />
        </TextButton>
      </node>
    </DialogFrame>
  </node>
));
