/*
 * Lays out a gift bag's contents as three equal cells above a purchase button that carries its
 * price.
 */
import { Layout, prefab } from '#engine';
import { bonusGiftBagDialog as BonusGiftBagDialog } from '#client/activity/bonusGiftBagDialog/bonusGiftBagDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import {
  DialogFrame,
  EDGE,
  Figures,
  Heading,
  INK,
  Picture,
  Reading,
  RewardCell,
  TextButton,
  Well,
} from '#client/kit/index.ts';

const { public: shared } = R.common;

/**
 * The three cells use the same child names, icon and name, so a child must be looked up within its
 * own cell, and the cells themselves are told apart by their order in propList. Three cells of 180
 * with two gaps of 30 take 600 of the 680 wide well. The button's face is a resizing layout, so
 * word, coin and price stay centred as a group when the price changes length.
 */
export default prefab(() => (
  <node name="bonusGiftBagDialog">
    <BonusGiftBagDialog />
    <DialogFrame title="礼包详情" w={760} h={440}>
      <Well w={680} h={216} y={42} />
      <node name="propList" y={42} h={180}>
        <Layout resize="container" spacingX={30} />
        {[0, 1, 2].map(() => (
          <node w={180} h={180}>
            <RewardCell name="icon" size={116} y={22} />
            <Reading name="name" size={19} bold y={-62} w={178} h={48} />
          </node>
        ))}
      </node>
      <TextButton name="btn_go" w={240} y={-132}>
        <node name="face" h={40} y={4}>
          <Layout resize="container" spacingX={6} />
          <Heading text="购买" size={32} color={INK.white} edge={EDGE.amber} />
          <Picture src={shared.items[5]} w={38} h={38} />
          <Figures name="price" size={30} color={INK.white} edge={EDGE.amber} />
        </node>
      </TextButton>
    </DialogFrame>
  </node>
));
