import { type Element, Layout, prefab, ToggleGroup } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { PLAY_RULES } from '#client/core/data/table/friendRoom.ts';
import { Friend_OpenRoomDialog } from '#client/hall/openRoom/Friend_OpenRoomDialog.ts';
import {
  CheckBox,
  DialogFrame,
  INK,
  Note,
  Picture,
  Radio,
  SectionTitle,
  Sheet,
  Tabs,
  TextButton,
} from '#client/kit/index.ts';
import type { Children } from '#client/kit/place.ts';

const ROW = { w: 980, h: 42 };
const TITLE_X = -480;
const FIRST_X = -346;
/** Distance between two choices. */
const STEP = 172;

interface RowProps {
  name: string;
  title?: string;
  /** The row's index among rows of its kind. */
  at: number;
  texts: readonly string[];
  /** The columns of the choices, if a long one needs two. */
  columns?: readonly number[];
}

const Line = ({ title, children }: { title: string | undefined; children: Children }): Element => (
  <node {...ROW}>
    {title !== undefined && <SectionTitle text={title} size={20} x={TITLE_X} color={INK.main} />}
    {children}
  </node>
);

const Choices = ({ name, title, at, texts, columns = [0, 1, 2, 3] }: RowProps): Element => (
  <Line title={title}>
    <node name={name}>
      <ToggleGroup />
      {texts.map((text, i) => (
        <Radio text={text} x={FIRST_X + columns[i]! * STEP} on="onChoose" data={`${at} ${i}`} />
      ))}
    </node>
  </Line>
);

const Switches = ({ name, title, at, texts }: RowProps): Element => (
  <Line title={title}>
    <node name={name}>
      {texts.map((text, i) => (
        <CheckBox text={text} x={FIRST_X + i * STEP} on="onSwitch" data={`${at} ${i}`} />
      ))}
    </node>
  </Line>
);

const three = ['', '', ''];

export default prefab(() => (
  <node name="openRoomDialog">
    <Friend_OpenRoomDialog />
    <DialogFrame title="好友房" h={624}>
      <Tabs items={['斗地主']} x={-430} y={236} />
      <Sheet w={1020} h={400} y={12} />
      <node name="discirbe_area" w={ROW.w} y={202} anchorY={1}>
        <Layout type="vertical" spacingY={1} />
        <Choices name="modelselect_togle" title="模式选择：" at={0} texts={['不洗牌', '洗牌']} />
        <Choices name="openmatch_togle" title="开设局数：" at={1} texts={three} />
        <Choices name="lowmultiple_togle" title="底分倍数：" at={2} texts={three} />
        <Choices name="heightmultiple_togle" title="封顶倍数：" at={3} texts={[...three, '']} />
        <node name="pay_area" {...ROW}>
          <Choices name="roompayment_togle" title="房费支付：" at={4} texts={['房主付', 'AA支付']} />
        </node>
        <Choices
          name="callpointmodel_togle"
          title="叫分模式："
          at={5}
          texts={['叫地主', '不叫,1分/2分', '不叫,1分/2分/3分']}
          columns={[0, 1, 3]}
        />
        <Choices
          name="callpointsequence_togle"
          title="叫分顺序："
          at={6}
          texts={['顺序首叫', '赢牌首叫', '随机首叫']}
        />
        <Switches name="playModle_togle" title="玩法选择：" at={0} texts={PLAY_RULES.map(([, text]) => text)} />
        <Switches name="registerVoice_togle" at={1} texts={['记牌器']} />
      </node>
      <Picture name="bubble" src={R.common.ui.tag_coral} w={150} h={28} y={184}>
        <Note name="lbl_fee" size={18} bold color={INK.white} />
      </Picture>
      <Note
        text={'禁止参与赌博、作弊、私下交易等行为，\n一经发现将封停账号处理'}
        size={18}
        x={94}
        y={-246}
        w={340}
        h={52}
      />
      <TextButton name="btn_joinRoom" text="加入房间" tone="sky" x={-400} y={-246} />
      <TextButton name="btn_gameRecord" text="我的战绩" tone="jade" x={-190} y={-246} />
      <TextButton name="openRoom_btn" text="创建房间" x={390} y={-246} w={230} />
    </DialogFrame>
  </node>
));
