import { type Element, Layout, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { CloseButton, INK, Note, Picture, TextButton } from '#client/kit/index.ts';
import { MatchTipsAni } from '#client/room/main/ui/MatchTipsAni.ts';
import { RoomTipsInfoArea } from '#client/room/main/ui/RoomTipsInfoArea.ts';
import { Layer } from './layer.tsx';

const { shade } = R.common.ui;

/** Short notices: the price of the hand, members who enter, gifts and tasks. */
export const GameTips = (): Element => (
  <Layer name="layer_gameTips">
    <RoomTipsInfoArea />
    <node name="edge">
      {/* Strips hang on it like tabs, their right corners outside. */}
      <Widget right={-14} />
      <Picture name="nd_bgTips" src={shade} w={264} h={54} active={false}>
        <Note name="lbl_ticket" size={19} color={INK.white} x={-8} y={12} w={222} h={26} />
        <Note name="lbl_cap" size={19} color={INK.white} x={-8} y={-12} w={222} h={26} />
      </Picture>
      <Picture name="nd_playGiftTips" src={shade} w={300} h={44} y={212} active={false}>
        <Note size={19} color={INK.white} w={280} h={26} />
      </Picture>
    </node>
    <Picture name="nd_taskTips" src={shade} w={320} h={60} active={false}>
      <node name="btn_taskTips" w={270} h={60} x={-25} />
      <node name="nd_task">
        <Note name="lbl_task" size={18} color={INK.white} x={-20} w={260} h={44} />
        <CloseButton name="btn_closeTask" x={150} y={20} scale={0.6} />
      </node>
    </Picture>
    <Picture name="nd_vipTips" src={R.common.ui.hint} w={620} h={44} y={236} active={false}>
      <node name="month">
        <Note size={21} bold color={0x9ff0c4} />
      </node>
      <node name="season">
        <Note size={21} bold color={0xffd978} />
      </node>
    </Picture>
  </Layer>
);

/** Shown during matchmaking. */
export const MatchTips = (): Element => (
  <>
    <node name="node_matchTips" y={-40} h={44} active={false}>
      <MatchTipsAni fontPrefab={R['room-coreAssets'].prefab.matchFont} />
      <Layout resize="container" />
    </node>
    <TextButton name="btn_cancelRoom" tone="wood" text="取消匹配" y={-104} active={false} />
  </>
);
