/*
 * Asks the player to accept the terms and the privacy policy before playing. It holds two
 * alternative areas in one frame, an app version that starts inactive and a mini game version that
 * starts active, with the accept and refuse buttons shared below them. The mini game area can also
 * show either full agreement inside the dialog.
 */
import { type Element, prefab } from '#engine';
import { ServiceDialog } from '#client/activity/serviceDialog/ServiceDialog.ts';
import { DialogFrame, Heading, LongText, Note, Reading, Sheet, TextButton } from '#client/kit/index.ts';
import { PRIVACY, TERMS } from '#client/src/common/agreements.ts';

const APP_NOTICE = [
  '1. 我们会妥善保管您的个人信息，不会向无关的第三方提供。',
  '2. 我们只收集所用功能需要的信息，例如设备信息和存储权限。',
  '3. 在您同意之后，游戏才会启动其中的第三方组件，并读取设备标识，用于统计和风险控制。',
  '4. 各项权限的用途，请查看完整的隐私政策。',
].join('\n');

const LINK = 0x1c78a8;
/**
 * The node is 170 by 44, so the touch area does not depend on the length of the text. Leaving out
 * y places the link at 0.
 */
const Link = (props: { name: string; text: string; x: number; y?: number }): Element => (
  <node name={props.name} x={props.x} y={props.y ?? 0} w={170} h={44}>
    <Heading text={props.text} size={26} color={LINK} />
  </node>
);

/**
 * The text box is smaller than its sheet by 25 at each side and 14 at top and bottom, which keeps
 * the text off the border.
 */
const Agreement = ({ text }: { text: string }): Element => (
  <Sheet w={740} h={334} y={36}>
    <LongText text={text} w={690} h={306} y={1} />
  </Sheet>
);

/**
 * Both agreements start inactive while tips_area is active, and they take up the same middle area,
 * so one replaces the other. The button btn_sure is on the same line as btn_noAccpet and
 * btn_accpet and starts inactive.
 */
export default prefab(() => (
  <node name="ServiceDialog">
    <ServiceDialog />
    <DialogFrame size="m" title="用户须知" close={false}>
      <node name="nd_appArea" active={false}>
        <Reading text={APP_NOTICE} size={24} w={700} h={200} y={82} align="left" anchorX={0.5} />
        <Link name="btn_appTerms" text="《服务条款》" x={-110} y={-74} />
        <Link name="btn_appPolicy" text="《隐私政策》" x={110} y={-74} />
      </node>
      <node name="nd_miniGameArea">
        <node name="tips_area">
          <Reading
            text="进入游戏前，请阅读并同意以下内容。如不同意，将无法进入游戏。"
            size={26}
            w={660}
            h={90}
            y={110}
          />
          <Link name="btn_termsOfService" text="服务条款" x={-120} y={10} />
          <Link name="btn_pricacyPolicy" text="隐私政策" x={120} y={10} />
          <Note text="（点击上方即可查看详情）" y={-40} />
        </node>
        <node name="termsOfService" active={false}>
          <Agreement text={TERMS} />
        </node>
        <node name="privacypolicy" active={false}>
          <Agreement text={PRIVACY} />
        </node>
        <TextButton name="btn_sure" text="确 定" y={-186} active={false} />
      </node>
      <TextButton name="btn_noAccpet" text="不同意" tone="wood" x={-140} y={-186} />
      <TextButton name="btn_accpet" text="同 意" x={140} y={-186} />
    </DialogFrame>
  </node>
));
