/*
 * Offers a way on when the warehouse lacks room or a product is missing: nd_product offers the
 * goods for gold bars, nd_space leads to the warehouse upgrade. Both use the same area of the
 * frame and start inactive, so the component has to turn on one of them.
 */
import { prefab, Sprite } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Figures, Heading, Picture, Reading, TextButton } from '#client/kit/index.ts';
import { HintDialog } from '#client/src/manor/hint/HintDialog.ts';
import { PriceButton } from '../../../../parts/price.tsx';

/**
 * The word public is reserved in modules, so it can't be a variable and gets the name shared.
 */
const { ui, public: shared } = R.common;

/**
 * The empty cell comes before sp_icon and lbl_count because later siblings are drawn on top.
 */
export default prefab(() => (
  <node name="HintDialog">
    <HintDialog />
    <DialogFrame size="s" title="空间不足">
      <node name="nd_product" active={false}>
        <Picture src={ui.cell_common} w={120} h={120} y={62} />
        <Picture name="sp_icon" w={92} h={92} y={66} />
        <Figures name="lbl_count" size={22} x={34} y={20} />
        <Reading text="用金条购买，马上就能继续" size={23} y={-36} w={480} />
        <PriceButton name="btn_buy" icon={shared.items[10003]} tone="jade" y={-112} w={170} />
      </node>
      <node name="nd_space" active={false}>
        <node y={74} scale={0.28}>
          <Sprite spriteFrame={R['manor-res'].buildings['10002']} sizeMode="raw" />
        </node>
        <Heading name="lbl_capacity" size={28} y={0} />
        <Reading name="lbl_way" text="通过升级你的仓库来增加容量" size={23} y={-44} w={480} />
        <TextButton name="btn_extend" text="立即升级" y={-116} />
      </node>
    </DialogFrame>
  </node>
));
