/*
 * Lays out gift code exchange without a frame, passing isDialog={false} to the component the
 * dialog also uses. The input and button keep the dialog's names, and the empty btn_close node
 * draws nothing but keeps that name in the tree.
 */
import { prefab } from '#engine';
import { GiftExchangeDialog } from '#client/activity/giftExchangeDialog/GiftExchangeDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { Field, INK, Picture, Reading, TextButton } from '#client/kit/index.ts';

const { ui, public: shared } = R.common;

/** The gift exchange, as a page of the daily gifts. */
export default prefab(() => (
  <node name="giftExchangePanel" w={790} h={490}>
    <GiftExchangeDialog isDialog={false} />
    <Picture src={ui.rays} w={300} h={300} y={130} opacity={200} />
    <Picture src={shared.items[70]} w={150} h={150} y={130} />
    <Reading text="输入礼包码，兑换游戏豆和道具" size={23} y={20} color={INK.soft} />
    <Field name="comp_input" hint="请输入兑换码" w={520} h={66} maxLength={32} y={-44} />
    <TextButton name="btn_exchange" text="兑 换" size="l" y={-150} />
    <node name="btn_close" />
  </node>
));
