/*
 * Lays out the mini game's settings as two pages in one frame. The first has music and sound
 * switches, a choice between two voices, account buttons and links to the agreements; the second,
 * inactive at first, shows an agreement with a confirm button. Small local templates build the
 * repeated rows and cells, and SettingDialog on the root receives isMiniGame to tell it which
 * variant it drives.
 */
import { type Element, Layout, prefab, Sprite, type SpriteFrame, ToggleGroup } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { SettingDialog } from '#client/hall/settingDialog/SettingDialog.ts';
import { Choice } from '#client/kit/Choice.ts';
import {
  DialogFrame,
  Heading,
  INK,
  LongText,
  Note,
  Picture,
  SectionTitle,
  Sheet,
  SlidingSwitch,
  TextButton,
  Well,
} from '#client/kit/index.ts';

const { ui, doll } = R.common;
const { profile } = R['activity-assets'].texture;

type Face = AssetRoute<SpriteFrame>;

/**
 * The node name is given to the switch itself rather than to the row, so nd_musicToggle and
 * nd_audioToggle refer directly to the switches.
 */
const Sound = ({ name, text, icon, on, y }: SoundProps): Element => (
  <node y={y}>
    <Picture src={ui.medallion} w={60} h={60} x={-128}>
      <Picture src={icon} w={40} h={40} />
    </Picture>
    <Heading text={text} align="left" x={-86} size={26} />
    <SlidingSwitch name={name} on={on} x={98} />
  </node>
);

interface SoundProps {
  name: string;
  text: string;
  icon: Face;
  /**
   * Name of the handler for the switch, such as onMusic; a string, so a renamed method is not
   * caught by the type checker.
   */
  on: string;
  y: number;
}

/**
 * One option of the voice group. The checkmark covers the whole cell with a different background
 * and frame, and the face, sign and text come after it so that they remain visible when the option
 * is chosen. Both options hold a Choice, and the ToggleGroup on their parent ties them together.
 */
const Voice = ({ text, face, sign, x }: { text: string; face: Face; sign: Face; x: number }): Element => (
  <node x={x} w={146} h={146}>
    <Sprite spriteFrame={ui.cell_common} />
    <Choice />
    <Picture name="checkmark" src={ui.cell_legend} w={146} h={146}>
      <Picture src={ui.cell_chosen} w={146} h={146} />
    </Picture>
    <Picture src={face} w={74} h={111} y={14} />
    <Picture src={sign} w={30} h={30} x={50} y={48} />
    <Heading text={text} size={22} y={-52} />
  </node>
);

/**
 * The height is fixed at -212 to keep the links on the line of the version text. At 104 wide and
 * placed at -60 and 60, they leave a gap of 16 between their touch areas.
 */
const Link = ({ name, text, x }: { name: string; text: string; x: number }): Element => (
  <node name={name} x={x} y={-212} w={104} h={50}>
    <Button tween_transition />
    <Note text={text} size={20} bold color={INK.link} />
  </node>
);

/**
 * The two long texts on the second page share one position and neither starts inactive, so code
 * has to hide one when it opens the page. They are empty here and need their text set. The three
 * account buttons of 230 with gaps of 18 form a row 726 wide, close to the 736 spanned by the two
 * sheets above.
 */
export default prefab(() => (
  <node name="SettingDialog">
    <SettingDialog isMiniGame />
    <DialogFrame title="设 置" size="m">
      <node name="nd_settingPage">
        <Sheet w={360} h={226} x={-188} y={72}>
          <Sound name="nd_musicToggle" text="游戏音乐" icon={profile.service} on="onMusic" y={52} />
          <Picture src={ui.pixel} w={300} h={2} color={0xf0e2c6} />
          <Sound name="nd_audioToggle" text="游戏音效" icon={profile.bell} on="onSound" y={-50} />
        </Sheet>
        <Sheet w={360} h={226} x={188} y={72}>
          <SectionTitle text="语音性别" x={-156} y={88} />
          <node name="comp_sexToggle" y={-16}>
            <ToggleGroup />
            <Voice text="男" face={doll.farmer_happy} sign={profile.male} x={-83} />
            <Voice text="女" face={doll.farmgirl_happy} sign={profile.female} x={83} />
          </node>
        </Sheet>
        <node name="nd_line" />
        <node y={-96} h={72}>
          <Layout type="horizontal" spacingX={18} resize="container" />
          <TextButton name="btn_gameIntrodeuce" text="玩法介绍" tone="jade" w={230} />
          <TextButton name="btn_changeAccount" text="切换账号" tone="sky" w={230} />
          <TextButton name="btn_deleteAccount" text="注销账号" tone="wood" w={230} />
        </node>
        <Note text="游戏仅供娱乐，禁止赌博" y={-164} size={19} />
        <Link name="btn_servererms" text="服务条款" x={-60} />
        <Link name="btn_policy" text="隐私政策" x={60} />
        <Note name="ltxt_version" align="right" x={366} y={-212} />
      </node>
      <node name="nd_servermsPage" active={false}>
        <Well w={740} h={350} y={26} />
        <LongText name="nd_servererms" w={700} h={326} y={26} size={20} />
        <LongText name="nd_policy" w={700} h={326} y={26} size={20} />
        <TextButton name="btn_sure" text="确 定" size="s" y={-196} />
      </node>
    </DialogFrame>
  </node>
));
