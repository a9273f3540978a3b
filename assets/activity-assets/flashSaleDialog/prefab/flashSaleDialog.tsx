/*
 * Lays out the flash-sale dialog in two columns: the bean prize centred on x -228, and the
 * remaining stock, reward list, price and buy button centred on x 150. Labels declared with a name
 * and no text get no content from this tree, and reward cells are produced from the single Goods
 * template through onReward.
 */
import { Layout, prefab } from '#engine';
import { FlashSaleDialog } from '#client/activity/flashSaleDialog/FlashSaleDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import {
  DialogFrame,
  Figures,
  INK,
  ListPrice,
  ListView,
  Note,
  Picture,
  Reading,
  TextButton,
  Well,
} from '#client/kit/index.ts';
import { Bonus } from '#client/src/common/Bonus.tsx';
import { Goods } from '../../parts/goods.tsx';

const { ui, public: shared } = R.common;

/**
 * The stock line and the bean amount sit in container-resizing layouts, so their fixed words stay
 * next to the number however many digits it has. Moving a column means changing x on each of its
 * elements.
 */
export default prefab(() => (
  <node name="flashSaleDialog">
    <FlashSaleDialog />
    <DialogFrame size="m" title="限时抢购">
      <node h={34} x={150} y={182}>
        <Layout resize="container" spacingX={5} />
        <Reading text="今日剩余:" size={21} />
        <Figures name="lbl_residue" size={24} color={INK.gain} />
        <Reading text="份" size={21} />
      </node>
      <Picture src={ui.rays} w={330} h={330} x={-228} y={16} opacity={170} />
      <Picture src={shared.texture.prop.icon_beans07} w={176} h={176} x={-228} y={38} />
      <node h={50} x={-228} y={-78}>
        <Layout resize="container" spacingX={4} />
        <Figures name="lbl_beanNum" size={42} color={INK.gain} edge={INK.white} />
        <Note text="游戏豆" size={22} bold />
      </node>
      <Bonus name="tags" x={-228} y={-116} size={18} />
      <Note name="lbl_annunciate" text="恭喜玩家获得" size={20} x={150} y={144} />
      <Well w={410} h={172} x={150} y={34} />
      <ListView name="rewardList" render="onReward" across w={368} h={158} x={150} y={28} gap={28}>
        <Goods size={104} />
      </ListView>
      <ListPrice name="lbl_price" size={22} x={150} y={-86} />
      <TextButton name="btn_buy" text="1元抢购" tone="coral" w={250} x={150} y={-146} />
    </DialogFrame>
  </node>
));
