import { type Element, Layout, prefab, ToggleGroup } from '#engine';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { SettingDialog } from '#client/hall/settingDialog/SettingDialog.ts';
import {
  DialogFrame,
  Heading,
  INK,
  LongText,
  Note,
  Radio,
  Row,
  SlidingSwitch,
  TextButton,
  Well,
} from '#client/kit/index.ts';

const Line = ({ text, y, children }: { text: string; y: number; children: Element }): Element => (
  <Row w={400} h={76} x={-180} y={y}>
    <Heading text={text} align="left" x={-172} size={26} />
    {children}
  </Row>
);

const Link = ({ name, text, x }: { name: string; text: string; x: number }): Element => (
  <node name={name} x={x} y={-212} w={110} h={44}>
    <Button tween_transition />
    <Note text={text} size={20} bold color={INK.link} />
  </node>
);

export default prefab(() => (
  <node name="SettingDialog">
    <SettingDialog isMiniGame />
    <DialogFrame title="设 置" size="m">
      <node name="nd_settingPage">
        <Line text="游戏音乐" y={140}>
          <SlidingSwitch name="nd_musicToggle" on="onMusic" x={118} />
        </Line>
        <Line text="游戏音效" y={52}>
          <SlidingSwitch name="nd_audioToggle" on="onSound" x={118} />
        </Line>
        <Line text="语音性别" y={-36}>
          <node name="comp_sexToggle" x={62}>
            <ToggleGroup />
            <Radio text="男" x={-30} />
            <Radio text="女" x={66} />
          </node>
        </Line>
        <node name="nd_line" x={40} w={2} h={240} />
        <node x={206} y={176} w={230} anchorY={1}>
          <Layout type="vertical" spacingY={16} resize="container" />
          <TextButton name="btn_gameIntrodeuce" text="玩法介绍" w={230} />
          <TextButton name="btn_changeAccount" text="切换账号" tone="jade" w={230} />
          <TextButton name="btn_deleteAccount" text="注销账号" tone="wood" w={230} />
        </node>
        <Note text="游戏仅供娱乐，禁止赌博" y={-124} size={20} />
        <Link name="btn_servererms" text="服务条款" x={-80} />
        <Link name="btn_policy" text="隐私政策" x={80} />
        <Note name="ltxt_version" align="right" x={372} y={-212} />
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
