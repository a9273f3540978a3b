import { type Element, RichText } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Bubble, Figures, INK, Note, Picture, Reading } from '#client/kit/index.ts';
import { ScoreControl } from '#client/room/main/ui/ScoreControl.ts';

const { ui } = R.common;
const { heart_full } = R['room-coreAssets'].texture.mark;

/** Extends the touch area around it. */
const TAP = 48;

const Score = (): Element => (
  <Picture name="room_score_bg" src={ui.shade} w={216} h={40} active={false}>
    <Picture src={R.common.title.imprint} w={32} h={32} x={-84} />
    <Note text="胜后头衔分" size={18} color={INK.white} align="left" x={-64} />
    <Figures name="lab_score" text="0" size={24} color={0xffc94d} x={68} w={68} />
  </Picture>
);

/** Progress of the stamina challenge. */
const Stamina = (): Element => (
  <Picture name="room_phy_bg" src={ui.shade} w={216} h={40} active={false}>
    <node name="node_heart" x={-24}>
      {[1, 2, 3].map((i) => (
        <Picture name={`heart_${i}`} src={heart_full} w={34} h={34} x={(i - 2) * 48} />
      ))}
    </node>
    <node name="node_power_clickArea" w={150} h={TAP} x={-24} />
    <node name="node_point_clickArea" w={TAP} h={TAP} x={80}>
      <Picture name="point" src={ui.sign_up} w={20} h={20} />
    </node>
    <Picture name="power_ani" src={heart_full} w={44} h={44} active={false} />
  </Picture>
);

/** A tip between the badge and the player's cards. */
const Tip = ({ name, w }: { name: string; w: number }): Element => (
  <Picture name={name} src={ui.hint} w={w} h={32} y={6} active={false}>
    <Note name="lab" size={19} color={INK.white} />
  </Picture>
);

const ROW = 29;
const PARTS = [0, 1, 2, 3, 4, 5, 6];
const BOX = { w: 290, h: ROW * (PARTS.length + 2) + 24 };
const Line = ({ name, i }: { name?: string; i: number }): Element => (
  <node {...(name && { name })} x={24 - BOX.w / 2} y={BOX.h / 2 - 28 - (i + 1) * ROW} anchorX={0}>
    <RichText fontSize={20} />
  </node>
);

/** Title score, or the stamina challenge, at the foot of the table. */
export const TitleScore = (): Element => (
  <node>
    <ScoreControl sp_point={[ui.sign_up, ui.sign_down]} />
    <Score />
    <Stamina />
    <node y={32}>
      <Tip name="node_scoreTip" w={170} />
      <Tip name="node_nScoreTip" w={250} />
      <Tip name="up_tip" w={190} />
      <Tip name="power_tip" w={250} />
    </node>
    <node name="node_details" active={false}>
      <node name="node_mask" />
      <Bubble {...BOX} x={-84} y={18}>
        <Reading text="本局得分，获胜才计入" size={20} bold align="left" x={24 - BOX.w / 2} y={BOX.h / 2 - 28} />
        <node name="nd_rows">
          {PARTS.map((i) => (
            <Line i={i} />
          ))}
        </node>
        <Line name="score" i={PARTS.length} />
      </Bubble>
    </node>
  </node>
);
