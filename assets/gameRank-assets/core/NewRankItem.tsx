import { prefab, Sprite } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { NewRankItem } from '#client/hall/gameRank/main/NewRankItem.ts';
import { Figures, INK, Note, Picture, Reading, TextButton } from '#client/kit/index.ts';
import { FARM_FLAGS, Face, MEDALS, ROW } from '../parts/rows.tsx';

const { ui, public: shared } = R.common;
const { prop } = shared.texture;

export default prefab(() => (
  <node name="NewRankItem" {...ROW}>
    <Sprite spriteFrame={ui.row} />
    <NewRankItem
      topSpf={MEDALS}
      giftSpf={[prop.icon_propBag, prop.icon_sur, prop.icon_supriseBox, shared.items[70]]}
      sf_rankFlag={FARM_FLAGS}
      sf_bgAry={[ui.row, ui.row, ui.row_on]}
    />
    <node name="nd_select" {...ROW} active={false}>
      <Sprite spriteFrame={ui.row_on} />
    </node>
    <node name="nd_rank" x={-284} y={2}>
      <Picture name="sp_rank" w={62} h={62} />
      <Figures name="lbl_rank" w={76} size={32} color={INK.soft} />
    </node>
    <node name="nd_merge" active={false} />
    <Face face="sp_header" frame="sp_border" x={-206} />
    <Reading name="lbl_name" x={-148} y={2} w={168} h={34} size={24} bold align="left" />
    <Picture name="sp_rankFlag" x={48} y={2} w={44} h={44} />
    <Figures name="lbl_rankScore" x={74} y={2} size={27} align="left" color={INK.gold} />
    <Reading name="lbl_txt" text="级" x={122} y={2} size={20} />
    <Note name="lbl_rewardTips" y={-26} />
    <TextButton name="btn_look" text="拜访" tone="jade" size="s" w={96} x={206} y={2} />
    <Picture name="sp_gift" x={294} y={2} w={54} h={54} />
  </node>
));
