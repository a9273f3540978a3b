/*
 * Lays out an offer panel with two price tabs, three day cards and a buy button. Tab and Day build
 * the repeated parts, with their hidden states already in place. The pictures for rewards and card
 * backgrounds go to DailyOddsDialog as lists, while each card carries its own OddsItem.
 */
import { type Element, prefab } from '#engine';
import { DailyOddsDialog } from '#client/activity/dailyOddsDialog/DailyOddsDialog.ts';
import { OddsItem } from '#client/activity/dailyOddsDialog/OddsItem.ts';
import { R } from '#client/core/common/reference/R.ts';
import {
  ButtonText,
  EDGE,
  Figures,
  Flag,
  GotMark,
  Heading,
  INK,
  Note,
  Picture,
  PictureButton,
  RoundButton,
  TextButton,
} from '#client/kit/index.ts';
import { Bonus } from '#client/src/common/Bonus.tsx';

const { ui, public: shared } = R.common;
const { prop } = shared.texture;

const CELL = { w: 236, h: 268 } as const;

/**
 * The thin tilted strip sits over originalPrice at x 78 and strikes it through. The selected face
 * comes before the texts so that both prices stay readable on it.
 */
const Tab = ({ x }: { x: number }): Element => (
  <PictureButton face={ui.btn_jade_m} w={280} h={72} x={x} y={198}>
    <Picture name="currentSelect" src={ui.btn_amber_m} w={280} h={72} active={false} />
    <ButtonText name="nowPrice" size={30} edge={EDGE.dark} x={-52} y={4} w={150} />
    <ButtonText name="originalPrice" size={21} edge={EDGE.dark} x={78} y={4} w={106} />
    <Picture src={ui.pixel} w={84} h={2} x={78} y={4} angle={8} color={INK.cream} opacity={210} />
  </PictureButton>
);

/**
 * Index 0 to 2 gives x -250, 0 and 250, and the captions count from 1. The groups icon_arr,
 * rewardNumlabel_arr and finishmask_Arr each hold two children in the same left-to-right order, so
 * child 0 of each belongs to the left reward. The lock group comes last so that its
 * half-transparent sheet dims the whole card.
 */
const Day = ({ index }: { index: number }): Element => (
  <node {...CELL} x={(index - 1) * 250}>
    <OddsItem />
    <Picture name="bg_sprite" src={ui.sheet} {...CELL} />
    <Heading name="day_label" text={`第 ${index + 1} 天`} size={26} y={104} />
    <Flag w={68} x={-84} y={66} tone="coral"></Flag>
    <Heading name="disCount_label" size={20} x={-86} y={69} color={INK.white} />
    <node y={-22}>
      {[-54, 54].map((x) => (
        <Picture src={ui.cell_legend} w={96} h={96} x={x} />
      ))}
      <node name="icon_arr">
        {[-54, 54].map((x) => (
          <Picture w={66} h={66} x={x} y={8} />
        ))}
      </node>
      <node name="rewardNumlabel_arr">
        {[-54, 54].map((x) => (
          <Figures size={20} x={x} y={-32} w={92} color={INK.white} edge={INK.main} />
        ))}
      </node>
      <node name="finishmask_Arr">
        {[-54, 54].map((x) => (
          <node x={x + 36} y={36}>
            <GotMark />
          </node>
        ))}
      </node>
    </node>
    <Bonus name="tags" size={18} y={-116} />
    <node name="lock" active={false}>
      <Picture src={ui.sheet} {...CELL} opacity={140} />
      <Picture src={ui.medallion} w={56} h={56} y={-98} />
      <Picture src={ui.sign_lock} w={34} h={34} y={-97} color={INK.faint} />
    </node>
  </node>
);

/**
 * The order in reward_spf matters if it is read by index: icon_superDouble stands at both 3 and 5,
 * and dropping the first would move icon_lookpoker from 4 to 3. The note lbl_bought shares its
 * height with btn_buy and starts hidden, so one is meant to replace the other.
 */
export default prefab(() => (
  <node name="dailyOdds" w={790} h={490}>
    <DailyOddsDialog
      reward_spf={[
        prop.icon_beans05,
        prop.icon_fuquan,
        prop.icon_record,
        prop.icon_superDouble,
        prop.icon_lookpoker,
        prop.icon_superDouble,
      ]}
      itembg_spf={[ui.sheet, ui.sheet_amber]}
    />
    <node name="selectBtn">
      <Tab x={-150} />
      <Tab x={150} />
    </node>
    <RoundButton name="btn_question" sign="help" size={52} x={362} y={204} />
    <node name="showItem" y={10}>
      {[0, 1, 2].map((index) => (
        <Day index={index} />
      ))}
    </node>
    <TextButton name="btn_buy" text="立即购买" size="l" w={270} y={-186} />
    <Note name="lbl_bought" text="今日已购买，明日再来" size={24} bold y={-186} active={false} />
  </node>
));
