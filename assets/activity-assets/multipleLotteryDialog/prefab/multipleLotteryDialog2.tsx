/*
 * Builds the lottery dialog: a ring of prize cells around a draw button, above a slowly useful
 * backdrop of turning rays. The ring positions are computed once and drive both how many cells
 * exist and where each one stands. Cells start plain, with their highlight parts hidden, and the
 * grade pictures go to the component for use at run time.
 */
import { type Element, prefab } from '#engine';
import { multipleLotteryDialog as MultipleLotteryDialog } from '#client/activity/multipleLotteryDialog/multipleLotteryDialog.ts';
import { ringPlaces } from '#client/activity/shared/ringPlaces.ts';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, INK, Note, Picture, RoundButton, Sheet, TextButton } from '#client/kit/index.ts';
import { Turning } from '#client/kit/Turning.ts';

const { ui } = R.common;
/** Laid out at this size, then scaled up with its pictures. */
const CELL = { w: 104, h: 77 } as const;
/**
 * The scaled cell measures 104 * 1.4 = 145.6 by 77 * 1.4 = 107.8, slightly less than the 150 by
 * 112 given to ringPlaces.
 */
const SCALE = 1.4;
const PLACES = ringPlaces({ w: 150, h: 112 });
/**
 * Order matters, because the component receives these as a plain array.
 */
const GRADES = [ui.cell_common, ui.cell_fine, ui.cell_rare, ui.cell_superb, ui.cell_legend];

/**
 * The index must come from PLACES itself, as the non-null assertion relies on it. Sizes in here
 * are before scaling, so the 14.5 name text appears at about 20.
 */
const Cell = ({ index }: { index: number }): Element => (
  <node {...PLACES[index]!} {...CELL} scale={SCALE}>
    <Picture name="sp_grade" src={ui.cell_common} {...CELL} />
    <Picture name="sp_rays" src={ui.rays} w={74} h={74} active={false} />
    <node name="sp_light" {...CELL} active={false}>
      <Sheet w={CELL.w - 4} h={CELL.h - 4} />
      <Picture name="sp_check" src={ui.cell_chosen} w={CELL.w + 6} h={CELL.h + 6} />
    </node>
    <node name="nd_pile" y={16} active={false}>
      <Picture name="left" x={-27} />
      <Picture name="right" x={27} />
    </node>
    <Picture name="sp_icon" y={11} />
    <Note name="lbl_name" size={14.5} bold y={-20} w={90} h={20} color={INK.main} />
  </node>
);

export default prefab(() => (
  <node name="multipleLotteryDialog2" w={790} h={490}>
    <MultipleLotteryDialog grades={GRADES as never} />
    <Sheet tone="jade" w={782} h={474} y={-4} />
    <node y={-4}>
      <Picture src={ui.rays} w={470} h={470}>
        <Turning />
      </Picture>
    </node>
    <node name="nd_prop" y={-4}>
      {PLACES.map((_, index) => (
        <Cell index={index} />
      ))}
    </node>
    <Note name="lbl_tips" size={18} y={76} w={420} />
    <TextButton name="btn_lottery" text="抽 奖" icon={ui.sign_play} size="l" w={260} y={4} />
    <node y={-66}>
      <Note text="今日剩余次数" size={20} x={-12} />
      <Figures name="lbl_cnt" size={26} x={66} color={INK.gain} />
    </node>
    <RoundButton name="btn_rule" sign="help" size={46} x={186} y={4} />
  </node>
));
