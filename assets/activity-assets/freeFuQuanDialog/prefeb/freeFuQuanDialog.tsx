/*
 * Lays out the page for claiming coupons, a bare 790 by 490 node without a dialog frame. The
 * FreeFuquanDialog component sits over artwork, a gift sheet, the claim buttons, a shop button and
 * a rules button.
 */
import { prefab } from '#engine';
import { FreeFuquanDialog } from '#client/activity/freeFuQuanDialog/FreeFuquanDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { Heading, INK, Note, Picture, Reading, RoundButton, Sheet, TextButton } from '#client/kit/index.ts';

const { ui, public: shared, doll } = R.common;

/**
 * nd_gift, btn_get and btn_cd start inactive, so none of them shows until activated. The two claim
 * buttons have the same place, size and caption, and btn_cd is the disabled twin; change both
 * together or the button will appear to jump when they swap.
 */
export default prefab(() => (
  <node name="freeFuQuanDialog" w={790} h={490}>
    <FreeFuquanDialog />
    <Picture src={ui.rays} w={420} h={420} x={-200} y={20} opacity={190} />
    <Picture src={doll.farmgirl_happy} w={210} h={315} x={-268} y={-50} />
    <Picture src={shared.texture.prop.icon_fuquan} w={180} h={180} x={-120} y={44} angle={-8} />
    <Sheet name="nd_gift" w={400} h={190} x={178} y={76} active={false}>
      <Heading name="lbl_introduce" size={30} y={48} w={370} />
      <Reading name="lbl_tips" size={23} y={-26} w={360} h={80} color={INK.soft} />
    </Sheet>
    <TextButton name="btn_get" text="领取福券" icon={ui.sign_play} size="l" w={300} x={178} y={-76} active={false} />
    <TextButton
      name="btn_cd"
      text="领取福券"
      icon={ui.sign_play}
      size="l"
      w={300}
      x={178}
      y={-76}
      disable
      active={false}
    />
    <Note name="lbl_leftCount" size={20} x={178} y={-134} />
    <TextButton name="btn_goShop" text="去商城兑换" tone="jade" w={230} x={178} y={-196} />
    <RoundButton name="btn_rule" sign="help" size={52} x={362} y={212} />
  </node>
));
