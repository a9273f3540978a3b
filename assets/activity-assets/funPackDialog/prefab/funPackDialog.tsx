/*
 * Lays out the pack dialog as a vertical list of packs, each row holding its own horizontal list
 * of props. The outer list renders through onPack and the inner one through onProp, and
 * FunPackItem sits on the row with the pictures for its background and beans.
 */
import { Layout, prefab } from '#engine';
import { FunPackDialog } from '#client/activity/funPackDialog/FunPackDialog.ts';
import { FunPackItem } from '#client/activity/funPackDialog/FunPackItem.ts';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Figures, INK, ListView, Picture, RewardCell, TextButton } from '#client/kit/index.ts';
import { Bonus } from '#client/src/common/Bonus.tsx';

const { ui, public: shared } = R.common;
const { icon_beans04, icon_beans07, icon_beans08 } = shared.texture.prop;

/**
 * Both picture arrays have three entries, and the row starts with entry 0 of each: sheet_jade and
 * icon_beans04. The never casts switch off type checking, so a wrong element type here still
 * compiles. Three rows take 3 * 140 + 2 * 14 = 448 of 452.
 */
export default prefab(() => (
  <node name="funPackDialog">
    <FunPackDialog />
    <DialogFrame title="畅玩礼包">
      <ListView name="sv_pack" render="onPack" w={1000} h={452} y={-14} gap={14}>
        <node w={990} h={140}>
          <FunPackItem
            spf_bg={[ui.sheet_jade, ui.sheet_sky, ui.sheet_amber] as never}
            spf_beans={[icon_beans04, icon_beans07, icon_beans08] as never}
          />
          <Picture name="item_bg" src={ui.sheet_jade} w={990} h={140} />
          <Picture name="sp_beans" src={icon_beans04} w={108} h={108} x={-420} />
          <Figures name="long_label" size={33} color={INK.gain} align="left" x={-352} w={290} />
          <node h={26} x={-352} y={-30} anchorX={0}>
            <Layout resize="container" />
            <Bonus name="tags" size={18} />
          </node>
          <ListView name="nd_prop" render="onProp" across w={360} h={116} x={126} gap={12}>
            <RewardCell size={100} />
          </ListView>
          <TextButton name="btn_buy" text="6元" tone="coral" w={160} x={396} />
        </node>
      </ListView>
    </DialogFrame>
  </node>
));
