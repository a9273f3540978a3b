import { type Element, prefab } from '#engine';
import { multipleLotteryDialog as MultipleLotteryDialog } from '#client/activity/multipleLotteryDialog/multipleLotteryDialog.ts';
import { ringPlaces } from '#client/activity/shared/ringPlaces.ts';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, INK, Note, Picture, RoundButton, Sheet, TextButton, Well } from '#client/kit/index.ts';

const { ui } = R.common;
const CELL = { w: 142, h: 104 } as const;
const PLACES = ringPlaces({ w: 150, h: 112 });

const Cell = ({ index }: { index: number }): Element => (
  <node {...PLACES[index]!} {...CELL}>
    <Sheet {...CELL} />
    <node name="sp_light" {...CELL} active={false}>
      <Sheet tone="amber" {...CELL} />
      <Picture name="sp_check" src={ui.cell_chosen} w={CELL.w + 6} h={CELL.h + 6} />
    </node>
    <Picture name="sp_icon" w={70} h={70} y={14} />
    <Note name="lbl_name" size={18} bold y={-34} w={134} h={24} color={INK.main} />
  </node>
);

export default prefab(() => (
  <node name="multipleLotteryDialog2" w={790} h={490}>
    <MultipleLotteryDialog />
    <Well w={776} h={470} y={-4} />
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
