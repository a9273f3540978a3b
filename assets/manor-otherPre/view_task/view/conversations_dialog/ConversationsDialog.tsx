/*
 * Lays out story conversations over a veil: a speech box at the bottom, the speaker's portrait and
 * name, and a skip button in the top right corner. Widgets tie these parts to the window edges, so
 * they hold their place at other window sizes.
 */
import { prefab, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { OffCorner, Picture, Plate, Reading, Sheet, TextButton, Veil } from '#client/kit/index.ts';
import { ConversationsDialog } from '#client/src/manor/view_task/ConversationsDialog.ts';

const { ui } = R.common;
const ALL = { left: 0, right: 0, top: 0, bottom: 0 } as const;

/**
 * Sibling order matters: the portrait comes before the sheet, which therefore covers its lower
 * part, from y 16 to 105, while the name plate comes after and stays on top. The skip button is
 * outside nd_speech, so it doesn't vanish when the speech box is hidden. The next arrow is the
 * back sign mirrored by scaleX -1.
 */
export default prefab(() => (
  <node name="ConversationsDialog" w={1334} h={750}>
    <Widget {...ALL} />
    <ConversationsDialog />
    <Veil />
    <node name="nd_main" w={1334} h={750}>
      <Widget {...ALL} />
      <node name="nd_speech" w={1000} h={210} active={false}>
        <Widget bottom={36} />
        <node name="nd_npc" x={-380} y={196} active={false}>
          <Picture name="image_npc" w={300} h={360} />
        </node>
        <Sheet w={1000} h={210} />
        <node name="nd_npcName" x={-380} y={104} active={false}>
          <Plate w={150} />
        </node>
        <Reading name="lbl_chat" size={28} align="left" x={-450} y={6} w={860} h={130} />
        <Picture name="btn_next" src={ui.medallion} w={50} h={50} x={452} y={-60} active={false}>
          <Picture src={ui.sign_back} w={22} h={22} scaleX={-1} color={0xc4751a} />
        </Picture>
      </node>
      <node w={150} h={60}>
        <Widget right={30} top={30} />
        <OffCorner />
        <TextButton name="btn_skip" text="跳过" tone="wood" size="s" />
      </node>
    </node>
  </node>
));
