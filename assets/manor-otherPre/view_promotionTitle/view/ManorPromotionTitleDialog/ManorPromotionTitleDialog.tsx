/*
 * Lays out the dialog for manor titles, with one page per title in a sideways list, an arrow at
 * each side and a promotion button below. The pages come from the ManorPromotionTitleItem prefab.
 */
import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, ListView, RedDot, RoundButton, TextButton } from '#client/kit/index.ts';
import { ManorPromotionTitleDialog } from '#client/src/manor/view_promotionTitle/ManorPromotionTitleDialog.ts';

const { ManorPromotionTitleItem } = R['manor-otherPre'].view_promotionTitle.view.ManorPromotionTitleDialog;

/**
 * The list is 1000 by 520 with no gap, exactly the size of one page, so a page fills the view. The
 * three red dots share a name and must be looked up through their own buttons.
 */
export default prefab(() => (
  <node name="ManorPromotionTitleDialog">
    <ManorPromotionTitleDialog />
    <DialogFrame title="庄园身份">
      <ListView
        name="comp_pageList"
        w={1000}
        h={520}
        y={-16}
        gap={0}
        across
        mode="pages"
        render="onRenderPage"
        row={ManorPromotionTitleItem}
      />
      <TextButton name="btn_promotion" text="晋 升" y={-240}>
        <RedDot name="red_point" x={86} y={28} active={false} />
      </TextButton>
      <RoundButton name="btn_skipPageLeft" sign="back" tone="amber" size={64} x={-540}>
        <RedDot name="red_point" x={24} y={24} active={false} />
      </RoundButton>
      <RoundButton name="btn_skipPageRight" sign="next" tone="amber" size={64} x={540}>
        <RedDot name="red_point" x={24} y={24} active={false} />
      </RoundButton>
    </DialogFrame>
  </node>
));
