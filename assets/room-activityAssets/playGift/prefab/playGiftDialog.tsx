/*
 * Builds the gift box shown for playing games, over a deep veil, with buttons to close it or open
 * it. The light comes before the box and is larger, 300 against 250, so it shows around the edges.
 */
import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Hint, Picture, TextButton, Veil } from '#client/kit/index.ts';
import { RoomPlayGiftDialog } from '#client/room/activity/playGift/RoomPlayGiftDialog.ts';

const { ui } = R.common;
const { lucky_box } = R['activity-assets'].texture.prize;

export default prefab(() => (
  <node name="playGiftDialog">
    <RoomPlayGiftDialog />
    <Veil deep />
    <node name="nd_main">
      <Picture name="nd_light" src={ui.rays} y={60} w={300} h={300} />
      <Picture name="nd_giftBox" src={lucky_box} y={60} w={250} h={250} />
      <Hint text="对局礼盒" y={-130} w={360} />
      <TextButton name="btn_close" text="关 闭" tone="wood" x={-130} y={-230} />
      <TextButton name="btn_open" text="开 启" x={130} y={-230} />
    </node>
  </node>
));
