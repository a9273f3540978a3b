import { type Element, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { INK, Note, Picture, TextButton } from '#client/kit/index.ts';
import type { Children, Place } from '#client/kit/place.ts';
import { RoomOperateBtnCrl } from '#client/room/main/main/RoomOperateBtnCrl.ts';
import { CanNotOutArea } from '#client/room/main/selfbutton/CanNotOutArea.ts';
import { CanOutArea } from '#client/room/main/selfbutton/CanOutArea.ts';
import { DoubleArea } from '#client/room/main/selfbutton/DoubleArea.ts';
import { RoomOpenDealBtn } from '#client/room/main/selfbutton/RoomOpenDealBtn.ts';
import { SnatchArea } from '#client/room/main/selfbutton/SnatchArea.ts';
import { SelfBtnChange } from '#client/room/main/ui/SelfBtnChange.ts';
import { SnatchArea_pw } from '#client/room/main/ui/SnatchArea_pw.ts';
import { Clock } from './clock.tsx';
import { Layer } from './layer.tsx';

/** A row of buttons above the player's hand. */
const Group = ({ children, ...place }: Place & { children?: Children }): Element => (
  <node {...place} w={700} h={88}>
    <Widget bottom={294} centerX={0} />
    {children}
  </node>
);

/** A number at the corner of a button. */
const Badge = ({ name, w = 48, ...place }: Place & { w?: number }): Element => (
  <Picture src={R.common.ui.tag_coral} w={w} h={28} {...place}>
    <Note name={name ?? 'label'} size={18} bold color={INK.white} />
  </Picture>
);

const Double = (): Element => (
  <Group name="nd_double" active={false}>
    <DoubleArea />
    <TextButton name="nodouble_node" tone="wood" text="不加倍" w={176} x={-250} />
    <Clock name="clock" x={-106} y={-30} />
    <TextButton name="normaldouble_node" text="加倍" w={166} x={36} />
    <TextButton name="superdouble_node" tone="coral" text="超级加倍" w={206} x={240}>
      <Badge name="lbl_count" w={36} x={92} y={30} />
      <Picture name="bg_bubble" src={R.common.ui.tag_sky} w={96} h={30} y={48} active={false}>
        <Picture src={R.common.public.items[5]} w={26} h={26} x={-28} />
        <Note size={18} bold color={INK.white} x={10} />
      </Picture>
    </TextButton>
  </Group>
);

/** Replaces calling and grabbing in friend rooms that bid by points. */
const ScoreBids = (): Element => (
  <Group name="nd_scores" active={false}>
    <SnatchArea_pw />
    <TextButton name="NoSnatch" tone="wood" text="不叫" w={130} x={-250} />
    <Clock name="clock" x={-140} y={-30} />
    <TextButton name="one_score" tone="sky" text="1分" w={130} x={-30} />
    <TextButton name="two_score" tone="sky" text="2分" w={130} x={110} />
    <TextButton name="three_score" text="3分" w={130} x={250} />
  </Group>
);

/**
 * The action buttons, one group at a time. The table of four lowers every group but the last. The standby area is added
 * behind them by code.
 */
export const Actions = (): Element => (
  <Layer name="layer_operateBtn">
    <RoomOperateBtnCrl
      pfb_normalPerpare={R['room-coreAssets'].prefab.standby}
      pfb_friendPerpare={R['room-coreAssets'].prefab.friendPrepare}
    />
    <Group name="nd_snatch" active={false}>
      <SnatchArea />
      <TextButton name="NoSnatch" tone="wood" text="不叫" w={166} x={-160} />
      <Clock name="clock" y={-30} />
      <TextButton name="Call" text="叫地主" w={186} x={160} />
      <TextButton name="Snatch" text="抢地主" w={186} x={160} />
    </Group>
    <ScoreBids />
    <Double />
    <Group name="nd_selfBtn">
      <SelfBtnChange />
      <node name="comp_canoutArea" w={700} h={88} active={false}>
        <CanOutArea />
        <TextButton name="btn_pass" tone="wood" text="不出" w={166} x={-215} />
        <TextButton name="btn_openDeal" tone="jade" text="明牌" w={166} x={-215}>
          <Badge name="mulitple" x={70} y={30} />
        </TextButton>
        <TextButton name="btn_prompt" tone="sky" text="提示" w={166} x={60} />
        <TextButton name="btn_out" text="出牌" w={174} x={243} />
      </node>
      <node name="comp_cannotoutArea" w={700} h={88} active={false}>
        <CanNotOutArea />
        <TextButton name="canNotOut" tone="wood" text="要不起" w={186} x={60} />
      </node>
    </Group>
    <Group name="nd_openDeal" active={false}>
      <RoomOpenDealBtn />
      <TextButton name="btn_openDeal" tone="jade" text="明牌" w={186}>
        <Badge name="lbl_mulitiple" x={80} y={30} />
      </TextButton>
    </Group>
  </Layer>
);
