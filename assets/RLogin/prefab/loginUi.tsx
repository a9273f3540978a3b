import { Layout, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  Edge,
  Heading,
  Hint,
  IconButton,
  Note,
  Picture,
  PictureButton,
  Progress,
  Screen,
  TextButton,
} from '#client/kit/index.ts';
import { HotUpdate } from '#client/src/gameUi/login/HotUpdate.ts';
import { LoginBtnCrl } from '#client/src/gameUi/login/LoginBtnCrl.ts';
import { LoginHfive } from '#client/src/gameUi/login/LoginHfive.ts';
import { LoginNative } from '#client/src/gameUi/login/LoginNative.ts';
import { LoginProgress } from '#client/src/gameUi/login/LoginProgress.ts';
import { LoginUi } from '#client/src/gameUi/login/LoginUi.ts';

const { service, repair, age } = R.RLogin.texture;

const ADVICE =
  '健康游戏忠告:抵制不良游戏，拒绝盗版游戏。注意自我保护，谨防受骗上当。适度游戏益脑，沉迷游戏伤身。合理安排时间，享受健康生活。';
const PLEDGE = '开发团队承诺积极履行《网络游戏行业防沉迷自律公约》';
const OWNER = '著作权人、运营单位、出版单位：豆豆村工作室　　游戏名称：斗地主';

const small = { size: 18, color: 0xffffff, opacity: 230 } as const;
const onArt = { color: 0xffffff, edge: 0x0e474c } as const;
const link = { color: 0xffd968, edge: 0x0e474c } as const;
const wide = { size: 'l', w: 264, active: false } as const;

export default prefab(() => (
  <node name="LoginUi">
    <LoginUi />
    <LoginBtnCrl />
    <LoginProgress />
    <LoginNative />
    <HotUpdate />
    <LoginHfive />
    <Screen>
      <Edge bottom={140}>
        <node h={96} y={30}>
          <Layout resize="container" spacingX={32} />
          <TextButton name="btn_quitGame" text="退出游戏" tone="wood" {...wide} />
          <TextButton name="btn_wechat" text="微信登录" tone="jade" {...wide} />
          <TextButton name="btn_qq" text="QQ登录" tone="sky" {...wide} />
          <TextButton name="btn_apple" text="通过Apple登录" tone="wood" {...wide} />
          <TextButton name="btn_third" text="登录游戏" {...wide} />
          <TextButton name="btn_fast" text="游客登录" {...wide} />
        </node>
        <node name="nd_progressTips" y={28}>
          <Heading text="正在初始化" size={26} {...onArt} />
        </node>
        <Progress name="nd_progress" w={620} h={30} y={-12} dark>
          <Heading name="lbl_progressNum" text="0%" size={20} {...onArt} />
        </Progress>
      </Edge>
      <Edge bottom={100}>
        <node name="nd_readArea" active={false}>
          <node name="nd_noRead" x={-252} w={44} h={44}>
            <Picture src={R.common.ui.check_off} w={30} h={30} />
          </node>
          <node name="nd_isRead" x={-252} w={44} h={44} active={false}>
            <Picture src={R.common.ui.check_on} w={30} h={30} />
          </node>
          <Heading text="我已详细阅读并同意" size={22} x={-122} {...onArt} />
          <node name="btn_termsOfService" x={54} w={110} h={44}>
            <Heading text="服务条款" size={22} {...link} />
          </node>
          <Heading text="和" size={22} x={122} {...onArt} />
          <node name="btn_privacyPolicy" x={190} w={110} h={44}>
            <Heading text="隐私政策" size={22} {...link} />
          </node>
        </node>
      </Edge>
      <Edge bottom={140}>
        <node name="progress_node" active={false}>
          <Progress name="pg_component" w={620} h={30}>
            <Heading name="pg_label" text="0%" size={20} {...onArt} />
            <Heading name="txt_node" text="正在检查更新" size={24} y={36} {...onArt} />
          </Progress>
        </node>
        <TextButton name="repair_node" text="重试" active={false} />
      </Edge>
      <Edge right={67} top={162}>
        <PictureButton name="btn_ageTips" face={age} w={88} h={116}>
          <Heading text="16+" size={36} y={18} color={0x35692a} />
          <Note text="适龄提示" size={18} bold y={-27} color={0x35692a} />
        </PictureButton>
      </Edge>
      <Edge left={57} bottom={140}>
        <IconButton name="btn_service" icon={service} caption="客服" disc active={false} />
        <Hint name="nd_serviceTips" text="您有收到新的消 息，请及时查看" w={380} x={240} active={false} />
      </Edge>
      <Edge right={57} bottom={140}>
        <node name="nd_repairArea" active={false}>
          <IconButton name="btn_repair" icon={repair} caption="修 复" disc />
          <Hint text="如长时间没反应请点击修复，关闭后再重新进入即可" w={560} x={-230} y={84} />
        </node>
      </Edge>
      <Edge bottom={200}>
        <Hint name="nd_flowerTips" text="完成对局可领K歌鲜花 每日最高可领取5188朵" w={620} active={false} />
      </Edge>
      <Edge bottom={64}>
        <Note text={ADVICE} {...small} />
        <Note text={PLEDGE} y={-24} {...small} />
        <Note text={OWNER} y={-48} {...small} />
      </Edge>
      <Edge left={28} bottom={16}>
        <Note name="lbl_version" align="left" {...small} />
      </Edge>
    </Screen>
  </node>
));
