import { type Element, Widget } from '#engine';
import { Hint, TextButton } from '#client/kit/index.ts';
import { SelfInfo } from '#client/room/main/ui/SelfInfo.ts';
import { Layer } from './layer.tsx';

/** Shows the state of the player's own seat: autoplay, no card that beats the last play, or out of money. */
export const OwnState = (): Element => (
  <Layer name="layer_selfInfo">
    <SelfInfo />
    <node name="btn_noAutoPlace" w={200} h={80}>
      <Widget bottom={130} centerX={0} />
      <TextButton name="btn_noAuto" tone="sky" text="取消托管" active={false} />
    </node>
    <node name="btn_changeRoomPlace" w={200} h={80}>
      <Widget bottom={120} centerX={0} />
      <TextButton name="btn_changeRoom" text="换 桌" active={false} />
    </node>
    <node name="SelfDonotDealPlace" w={420} h={44}>
      <Widget bottom={150} centerX={0} />
      <Hint name="SelfDonotDeal" text="没有牌能大过上家" active={false} />
    </node>
    <Hint name="bankrupt_tips" y={60} active={false} />
  </Layer>
);
