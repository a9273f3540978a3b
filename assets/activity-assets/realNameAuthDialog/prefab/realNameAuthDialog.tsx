/*
 * Lays out a form for real-name registration with a name field, an identity number field and a
 * submit button, together with the advertised reward.
 */
import { prefab } from '#engine';
import { RealNameAuth } from '#client/activity/realNameAuthDialog/RealNameAuth.ts';
import { R } from '#client/core/common/reference/R.ts';
import {
  CloseButton,
  DialogFrame,
  Field,
  Figures,
  Heading,
  Note,
  Picture,
  Reading,
  TextButton,
} from '#client/kit/index.ts';

const WHY = '绑定身份证可以保护您的账号安全。账号丢失时，可以凭身份证找回。绑定后还可以绑定和解绑手机。';

/**
 * The frame's own close option is off and a separate button named closeBtn takes its place. The
 * number field stops at 18 characters, the length of a mainland identity number. The countdown
 * line starts inactive and its time is sample text, so it needs a real value before it is shown.
 */
export default prefab(() => (
  <node name="RealNameAuth">
    <RealNameAuth />
    <DialogFrame title="认证领50万豆" size="m" close={false}>
      <CloseButton name="closeBtn" x={400} y={248} />
      <Reading text="根据文化部《网络游戏管理暂行版本》您需要实名认证" size={20} y={172} />
      <node name="rewardNode" y={130}>
        <Picture src={R.common.public.items['50']} w={44} h={44} x={-90} />
        <Figures name="rewardNumLab" text="50万游戏豆" x={20} />
      </node>
      <Heading text="姓名:" size={24} x={-250} y={70} />
      <Field name="youname" w={400} x={10} y={70} maxLength={30} />
      <Heading text="身份证:" size={24} x={-250} y={4} />
      <Field name="younum" w={400} x={10} y={4} maxLength={18} />
      <Note text="*若为其他身份证明，请联系客服" y={-44} />
      <Note text={WHY} w={640} y={-88} />
      <Note name="rewardTimeLab" text="认证倒计时：59:28" y={-128} active={false} />
      <TextButton name="comit" text="提交认证" y={-186} />
    </DialogFrame>
  </node>
));
