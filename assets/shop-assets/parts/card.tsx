import { type Element, Layout } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { ButtonText, Figures, INK, Note, Picture, Sheet } from '#client/kit/index.ts';
import type { Children } from '#client/kit/place.ts';
import { CARD, ShopCard } from '#client/shop/core/Counter.ts';
import { LimitFrequentClickCustom } from '#client/src/common/visual/LimitFrequentClickCustom.ts';

const { ui, public: shared } = R.common;

/** An item for sale. The whole card is a button, with the picture "itemicon" and the price "price_label". */
export const Card = ({ item, price = 'yuan', flags, children }: CardProps): Element => (
  <Sheet {...CARD}>
    <Button tween_transition />
    <ShopCard />
    {item}
    <LimitFrequentClickCustom />
    <Picture name="shelf" src={R['shop-assets'].core.texture.shelf} w={216} h={122} y={56} />
    <Picture name="itemicon" w={108} h={108} y={55} />
    <node name="nd_foot">
      <Picture name="btn_buy" src={ui.btn_amber_s} w={180} h={50} y={-93}>
        <node h={40} y={3}>
          <Layout resize="container" spacingX={5} />
          {price !== 'yuan' && <Picture name={price} src={ICON[price]} w={34} h={34} />}
          <ButtonText name="price_label" size={26} />
        </node>
      </Picture>
      {children}
    </node>
    <node name="nd_head">{flags}</node>
  </Sheet>
);

interface CardProps {
  /** The component that fills the card. */
  item: Element;
  price?: Price;
  /** Shown at the upper edge. */
  flags?: Children;
  /** Shown below the shelf. */
  children?: Children;
}

/** The name of the currency icon's node. */
type Price = 'yuan' | 'diamond' | 'btnIcon';
const ICON = { diamond: shared.items[5], btnIcon: shared.items[2] } as const;

/** A number "amount" and its unit, side by side. */
export const Amount = ({ amount, unit }: Record<'amount' | 'unit', string>): Element => (
  <node y={-24} h={34}>
    <Layout resize="container" spacingX={2} />
    <Figures name={amount} size={28} />
    <Note name={unit} size={19} bold />
  </node>
);

/** A short name that fits below the shelf. */
export const CardName = ({ name }: { name: string }): Element => (
  <Note name={name} size={21} bold color={INK.main} y={-24} w={216} h={30} />
);
