import { type Element, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { LuckyTurnplateDialog } from '#client/hall/turnplate/LuckyTurnplateDialog.ts';
import { TurnplateItem } from '#client/hall/turnplate/TurnplateItem.ts';
import {
  ButtonText,
  EDGE,
  Figures,
  Heading,
  INK,
  Note,
  Picture,
  RoundButton,
  Sheet,
  TextButton,
} from '#client/kit/index.ts';

const { prize, gift } = R['activity-assets'].texture;
const { ui, public: shared } = R.common;
const { prop } = shared.texture;

const WHEEL = 460;
const SECTORS = 8;
/** Of the middle of a prize from that of the wheel. */
const RADIUS = 138;
const PICTURES = [
  prop.icon_beans01,
  prop.icon_beans02,
  prop.icon_beans03,
  prop.icon_beans04,
  prop.icon_beans05,
  prop.icon_fuquan,
  prop.icon_record,
];

const Sector = ({ at }: { at: number }): Element => {
  const turn = (-at * 2 * Math.PI) / SECTORS;
  return (
    <node x={-Math.sin(turn) * RADIUS} y={Math.cos(turn) * RADIUS} angle={(-360 * at) / SECTORS}>
      <TurnplateItem />
      <Picture name="icon" y={-14} />
      <Note name="label" size={16} bold color={INK.main} y={36} w={112} h={22} />
    </node>
  );
};

export default prefab(() => (
  <node name="luckyTurnPlateDialog" w={790} h={486}>
    <LuckyTurnplateDialog pictures={PICTURES as never} />
    <node x={-158}>
      <node name="nd_wheel" w={WHEEL} h={WHEEL}>
        <Picture src={prize.wheel_disc} w={WHEEL} h={WHEEL} />
        <node name="nd_items">
          {Array.from({ length: SECTORS }, (_, at) => (
            <Sector at={at} />
          ))}
        </node>
      </node>
      <node name="nd_lamps">
        <Picture src={prize.wheel_rim_0} w={WHEEL} h={WHEEL} />
        <Picture src={prize.wheel_rim_1} w={WHEEL} h={WHEEL} opacity={0} />
      </node>
      <Picture name="nd_chosen" src={ui.cell_chosen} w={112} h={112} y={RADIUS + 8} active={false} />
      <Picture src={prize.wheel_hub} w={112} h={127} y={8} />
      <ButtonText text="抽奖" size={27} y={2} edge={EDGE.coral} />
      <Picture name="nd_burst" src={ui.rays} w={420} h={420} active={false} />
    </node>
    <Sheet w={268} h={440} x={248}>
      <Heading text="幸运转盘" size={32} y={178} />
      <RoundButton name="btn_rules" sign="help" size={40} x={104} y={180} />
      <Picture src={gift.wheel} w={104} h={104} y={96} />
      <Note text="今日剩余次数" size={20} y={18} />
      <Figures name="lbl_count" text="0" size={52} color={INK.gold} y={-26} />
      <TextButton name="btn_draw" text="抽 奖" w={210} y={-102}>
        <Picture name="nd_video" src={gift.video} w={34} h={34} x={-72} y={4} active={false} />
      </TextButton>
      <Note name="lbl_tips" size={16} y={-176} w={240} h={48} />
    </Sheet>
  </node>
));
