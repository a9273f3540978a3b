/*
 * Shows what an extension of the warehouse needs: a row of materials in front of the store wall,
 * with a button below. A second view in the same node tells that the warehouse has reached its
 * limit. The two buttons share one place and start inactive, so ExtendDialog has to choose what
 * shows.
 */
import { prefab, Sprite } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Figures, INK, ListView, Picture, Reading, TextButton } from '#client/kit/index.ts';
import { ExtendDialog } from '#client/src/manor/view_warehouse/ExtendDialog.ts';
import { Material } from '../../../../parts/material.tsx';

const { bubble_population, icon_limit } = R['manor-res'].map;

/**
 * list_item starts active and lbl_tip, which lies over the same area, does not, so showing the
 * limit also means hiding the list. Five cells of 134 take 670 of the list's 710, which leaves 40
 * for gaps. The 90 on btn_increase is plain text and does not follow the capacity by itself.
 */
export default prefab(() => (
  <node name="ExtendDialog">
    <ExtendDialog />
    <DialogFrame size="m" title="仓库扩建">
      <node name="nd_materials">
        <Reading name="lbl_desc" text="所需材料如下" size={24} y={182} w={600} active={false} />
        <Picture src={R['manor-res'].scene.store} w={740} h={270} y={18} />
        <ListView name="list_item" w={710} h={230} y={16} across render="onItemRender">
          {/* Five in sight: that is the most that anything takes. */}
          <Material w={134} />
        </ListView>
        <node name="lbl_tip" y={18} active={false}>
          <node y={34} scale={0.3}>
            <Sprite spriteFrame={R['manor-res'].buildings['10002']} sizeMode="raw" />
          </node>
          <Reading text="当前仓库已达上限,请清理后重试！" size={24} y={-62} w={600} />
        </node>
      </node>
      <TextButton name="btn_increase" text="增加至90" w={250} y={-174} active={false} />
      <TextButton name="btn_finish" text="完成" tone="jade" y={-174} active={false}>
        <Picture src={bubble_population} w={44} h={49.5} x={130}>
          <Picture src={icon_limit} w={22} h={22} x={15} y={-12} />
        </Picture>
        <Figures name="lbl_people" align="left" x={160} color={INK.good} />
      </TextButton>
    </DialogFrame>
  </node>
));
