import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Avatar, Figures, INK, Note, Picture, RoundButton } from '#client/kit/index.ts';
import { RoomPlayerItem } from '#client/room/newMain/player/RoomPlayerItem.ts';
import { AssetsMoneyChange } from '#client/src/common/AssetsMoneyChange.ts';
import { PLAYS } from '../../../art/look/moves.ts';
import { LandlordLight } from '../table/landlordLight.tsx';
import { Moving } from '../table/moving.tsx';

const { member, ui } = R.common;
const { effect, mark } = R['room-coreAssets'].texture;

const HEAD = 88;

/** A player at the table. `RoomPlayerItem` places the parts for each seat. */
export default prefab(() => (
  <node name="pre_playerItem">
    <RoomPlayerItem spfArr_cheerIcon={[mark.cheer_2, mark.cheer_3, mark.cheer_4, mark.cheer_5]} />
    <node name="nd_baseInfo" w={150} h={56}>
      <Picture name="nd_plate" src={ui.shade} w={150} h={56} />
      <Picture name="nd_ownInfo" src={ui.pill_plain} w={184} h={48} active={false} />
      <Note name="lbl_name" bold size={18} color={INK.white} y={12} w={136} h={24} />
      <node name="nd_money" y={-13}>
        <AssetsMoneyChange />
        <Picture name="nd_iconBean" x={-46} w={24} h={24} />
        <Figures name="lbl_beanCount" size={20} color={0xffd978} x={16} w={98} />
        <Figures name="lbl_score" size={20} color={0xffd978} w={120} />
      </node>
      <RoundButton name="btn_addBean" sign="plus" tone="jade" size={34} x={73} />
      <Picture name="nd_titleInfo" y={-48} active={false}>
        <Picture name="sp_titleName" />
      </Picture>
    </node>
    {/* The sign of a frame stands over the plate. */}
    <node name="nd_layer_head" w={HEAD + 14} h={HEAD + 14}>
      <node name="nd_plainBorder">
        <Avatar size={HEAD} />
      </node>
      <Picture name="nd_headImg" src={R.common.public.texture.special.face} w={HEAD} h={HEAD} />
      <Picture name="nd_border" w={HEAD * 1.7} h={HEAD * 1.7} active={false} />
    </node>
    <node name="nd_layer_vip">
      <Picture src={member.vip_free} w={36} h={36} active={false} />
      <Picture src={member.vip_gold} w={36} h={36} active={false} />
      <Picture src={member.vip_diamond} w={36} h={36} active={false} />
    </node>
    <Picture name="nd_layer_noble" src={member.noble} w={42} h={42} active={false}>
      <Figures name="lbl_lv" size={18} color={INK.white} y={-1} />
    </Picture>
    <node name="nd_layer_double">
      <Picture src={mark.tag_double} anchorX={0} active={false} />
      <Picture src={mark.tag_super} anchorX={0} active={false} />
    </node>
    <node name="nd_layer_landlord" active={false}>
      <LandlordLight size={150} />
      <Picture name="tag_landlordHat" src={effect.tag_landlordHat} />
    </node>
    <node name="nd_bloodRank" active={false}>
      <Picture src={mark.record_result_0} scale={0.6} active={false} />
      <Picture src={mark.record_result_1} scale={0.6} active={false} />
      <Picture src={mark.record_result_2} scale={0.6} active={false} />
    </node>
    <Picture name="nd_pressureInfo" src={ui.shade} w={118} h={30} active={false}>
      <Note text="压制分:" size={18} color={INK.white} x={-23} />
      <Figures size={19} color={0xffd978} x={32} w={44} />
    </Picture>
    <Moving name="nd_alertLight" play={PLAYS.alarm} here loop scale={0.7} active={false} />
    <Picture name="nd_autoTips" src={mark.auto_tips} scale={0.8} active={false} />
    <Picture name="nd_iconCheer" w={44} h={44} y={20} active={false} />
  </node>
));
