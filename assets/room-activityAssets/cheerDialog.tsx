/*
 * Builds the window where a player picks one of four lucky figures to cheer, with a multiple set
 * by the minus and plus buttons. Each figure is a card with a CheerItem, and the cards stand in
 * lay_role in the order of FIGURES. zuweiBig and the hint about skipping the animation lie outside
 * the frame and after it, so that they appear above the window; both start inactive.
 */
import { type Element, Layout, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  DialogFrame,
  Figures,
  Heading,
  Hint,
  INK,
  Note,
  Picture,
  RoundButton,
  Sheet,
  TextButton,
  Well,
} from '#client/kit/index.ts';
import { CheerDialog } from '#client/room/openRoom/cheer/CheerDialog.ts';
import { CheerItem } from '#client/room/openRoom/cheer/CheerItem.ts';

const { cheer } = R['room-activityAssets'];
const { public: common, ui } = R.common;

/**
 * The order sets the places of the cards from left to right. The pictures start at number 2, so
 * position 0 goes with cheer_2 and position 3 with cheer_5.
 */
const FIGURES = [
  ['金童助威', cheer.cheer_2],
  ['吉祥锦鲤', cheer.cheer_3],
  ['福神高照', cheer.cheer_4],
  ['金龙戏水', cheer.cheer_5],
] as const;
/**
 * Width of a card. Four of them with gaps of 14 take 954.
 */
const W = 228;

/**
 * Subtracting 1.5 centres the four cards, at x -363, -121, 121 and 363. btn_free and btn_pay share
 * one place and neither is set inactive, so code has to hide one of them. The price lies in a
 * Layout, which keeps icon and number centred together at any length.
 */
const Figure = ({ at }: { at: number }): Element => {
  // The index comes from the map over FIGURES itself, so an entry exists; another caller would
  // have to keep to 0 to 3.
  const [name, picture] = FIGURES[at]!;
  return (
    <Sheet w={W} h={330} x={(at - 1.5) * (W + 14)} y={34}>
      <CheerItem />
      <Heading text={name} size={28} y={130} />
      <Picture name="nd_figure" src={picture} w={134} h={134} y={40} />
      <node y={-52}>
        <Layout spacingX={6} resize="container" />
        <Note text="福气加成" size={18} />
        <Figures name="lbl_percent" text="100%" size={26} color={INK.gain} />
      </node>
      <TextButton name="btn_free" text="首次免费" size="m" y={-116} w={186} />
      <TextButton name="btn_pay" text="" tone="jade" size="m" y={-116} w={186}>
        <node y={4}>
          <Layout spacingX={8} resize="container" />
          <Picture src={common.items[5]} w={38} h={38} />
          <Figures name="lbl_cost" size={30} color={INK.white} />
        </node>
      </TextButton>
    </Sheet>
  );
};

/** For fun: it changes nothing in the game. */
export default prefab(() => (
  <node name="cheerDialog">
    <CheerDialog />
    <DialogFrame title="助威祈福" help="btn_rule">
      <node name="lay_role">
        {FIGURES.map((_, at) => (
          <Figure at={at} />
        ))}
      </node>
      <node y={-186}>
        <Note text="助威倍数" size={22} color={INK.main} x={-170} />
        <RoundButton name="btn_sub" sign="minus" x={-70} />
        <Well w={90} h={50}>
          <Figures name="lbl_multiple" text="1" size={30} />
        </Well>
        <RoundButton name="btn_add" sign="plus" x={70} />
      </node>
      <Note text="本功能仅提供娱乐，对游戏不产生影响" size={18} y={-248} />
    </DialogFrame>
    <node name="zuweiBig" w={420} h={420} active={false}>
      <Picture name="nd_rays" src={ui.rays} w={620} h={620} />
      <Picture name="nd_figureBig" w={300} h={300} />
    </node>
    <Hint name="lbl_tips" text="双击可快速跳过动画" y={-300} active={false} />
  </node>
));
