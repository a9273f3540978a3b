import { type Element, Layout } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { ButtonText, EDGE, Figures, IconButton, INK, Picture, TextButton } from '#client/kit/index.ts';
import { RoomResultBottomArea } from '#client/room/main/result/ui/RoomResultBottomArea.ts';

const { ui, public: shared } = R.common;

/** The buttons of a result. Hidden ones leave no gap. */
export const Foot = (): Element => (
  <node name="comp_bottomArea" y={-280} active={false}>
    <RoomResultBottomArea />
    <node h={88}>
      <Layout resize="container" spacingX={20} />
      <TextButton name="btn_quitRoom" text="离 开" tone="wood" w={170} />
      <TextButton name="btn_addBean" text="补充豆豆" tone="coral" w={210} />
      <TextButton name="btn_xipai" tone="sky" w={200}>
        <node name="layout" h={40} y={4}>
          <Layout resize="container" spacingX={8} />
          <ButtonText text="洗牌" size={30} edge={EDGE.sky} />
          <Picture name="nd_diamond" src={shared.items[5]} w={30} h={30} />
          <Figures name="lbl_btntxt02" size={24} color={INK.white} edge={EDGE.sky} />
        </node>
      </TextButton>
      <TextButton name="btn_change" text="换 桌" tone="jade" w={190} />
      <TextButton name="btn_goOther" text="去普通场" size="l" w={270} />
      <TextButton name="btn_next" size="l" w={270}>
        <ButtonText text="继 续" size={40} x={-28} y={4} />
        <Picture src={ui.round_wood} w={54} h={56} x={84} y={4}>
          <Figures name="lbl_time" size={27} color={INK.white} y={2} w={44} />
        </Picture>
      </TextButton>
    </node>
    <IconButton name="btn_cheer" icon={shared.items[117]} caption="助威" size={60} x={-590} />
  </node>
);
