/*
 * Shows four fixed tips for earning more title points as one rich text, in which the first two
 * tips end in a tappable link to a purchase.
 */
import { prefab, RichText } from '#engine';
import { powerUpDialog as PowerUpDialog } from '#client/activity/bonusGiftBagDialog/powerUpDialog.ts';
import { DialogFrame, INK } from '#client/kit/index.ts';

/**
 * The handler travels as text inside the markup, so the type checker does not notice when
 * onShopProp or onShopVip is renamed elsewhere.
 */
const link = (method: string): string => `<on click="${method}"><color=#3767c9>点击这里去购买</color></on>`;
/**
 * Joining with two breaks leaves an empty line between tips.
 */
const GUIDE = [
  `1、使用头衔分30%加成卡，在商城和房间中出售，${link('onShopProp')}。`,
  `2、会员的头衔分加成50%，周卡、月卡、季卡不叠加，${link('onShopVip')}。`,
  '3、体力对局连胜时，头衔分最多加成10%。',
  '4、体力对局的场次越高，头衔分加成越多。',
].join('<br/><br/>');

export default prefab(() => (
  <node name="powerUpDialog">
    <PowerUpDialog />
    <DialogFrame title="加分攻略" w={760} h={460}>
      <node name="RichText" w={640} y={-10} color={INK.main}>
        <RichText string={GUIDE} fontSize={24} maxWidth={640} />
      </node>
    </DialogFrame>
  </node>
));
