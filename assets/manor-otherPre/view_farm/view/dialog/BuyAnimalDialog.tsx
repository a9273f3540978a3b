/*
 * Builds the small confirmation dialog for buying another animal: a question, a picture of the
 * animal and a button bearing the price. The picture and the price are left empty here for the
 * BuyAnimalDialog class on the root to fill.
 */
import { Layout, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { ButtonText, DialogFrame, EDGE, Picture, PictureButton, Reading } from '#client/kit/index.ts';
import { BuyAnimalDialog } from '#client/src/manor/view_farm/BuyAnimalDialog.ts';

const { ui, public: shared } = R.common;

/**
 * The coin and the price sit in a Layout that resizes to its contents, so they stay centred on the
 * button as the number grows.
 */
export default prefab(() => (
  <node name="BuyAnimalDialog">
    <BuyAnimalDialog />
    <DialogFrame title="购买动物" size="s">
      <Reading text="你想要购买另一只动物吗?" size={26} y={96} />
      <Picture name="sp_animal" w={120} h={120} y={5} />
      <PictureButton name="btn_buy" face={ui.btn_jade_m} down={ui.btn_jade_m_down} w={210} h={72} y={-116}>
        <node y={4} h={40}>
          <Layout resize="container" spacingX={6} />
          <Picture src={shared.items[10003]} w={38} h={38} />
          <ButtonText name="lbl_price" size={30} edge={EDGE.jade} />
        </node>
      </PictureButton>
    </DialogFrame>
  </node>
));
