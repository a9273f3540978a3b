import { BlockInput, type Element, Layout } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { Figures, INK, Picture } from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';
import { AssetsMoney } from './AssetsMoney.ts';
import { AssetsMoneyChange } from './AssetsMoneyChange.ts';

const { ui } = R.common;
const { items } = R.common.public;

const CURRENCIES = {
  coin: { name: 'nd_coinInfo', icon: items[50], w: 186 },
  bloodCoin: { name: 'nd_bloodCoinInfo', icon: items[119], w: 176 },
  fuquan: { name: 'nd_fuquanInfo', icon: items[2], w: 170 },
  diamond: { name: 'nd_diamondInfo', icon: items[5], w: 170 },
  gold: { name: 'nd_goldInfo', icon: items[55], w: 170 },
  money: { name: 'nd_moneyInfo', icon: items[10000], w: 170 },
  goldBar: { name: 'nd_goldBarInfo', icon: items[10003], w: 170 },
  people: { name: 'nd_peopleInfo', icon: R['manor-res'].map.bubble_population, w: 160 },
} as const;
type Currency = keyof typeof CURRENCIES;
/** Currencies that the player can buy: a tap opens the shop. */
const SOLD: readonly Currency[] = ['coin', 'fuquan', 'diamond', 'money', 'goldBar'];
/** Slots with a plus sign at the end. The lobby draws its own on the blood coins. */
const WITH_PLUS: readonly Currency[] = [...SOLD, 'bloodCoin'];

const MoneySlot = ({ of, w = CURRENCIES[of].w }: { of: Currency; w?: number | undefined }): Element => {
  const { name, icon } = CURRENCIES[of];
  const isSold = SOLD.includes(of);
  const hasPlus = WITH_PLUS.includes(of);
  return (
    <Picture name={name} src={ui.pill_plain} w={w} h={48}>
      {isSold ? <Button tween_transition /> : <BlockInput />}
      <AssetsMoneyChange />
      <node name="icon" w={46} h={46} x={23 - w / 2}>
        <Picture name="picture" src={icon} w={46} h={46} />
        {isSold && (
          <Picture name="btn_addBlue" src={ui.round_jade} w={36} h={36} x={w - 46}>
            <Picture src={ui.sign_plus} w={20} h={20} y={1} />
          </Picture>
        )}
      </node>
      <Figures name="label" size={24} color={INK.white} x={hasPlus ? 3 : 20} w={w - (hasPlus ? 92 : 64)} />
    </Picture>
  );
};

export interface MoneyBarProps extends Place {
  /** Slots from left to right. Farm currencies are shown only on the farm. */
  slots: readonly Currency[];
  /** Width of one slot. */
  w?: number | undefined;
  /** False: no coins fly here, and amounts change at once. */
  flies?: boolean;
  /** For the farm's panel that sells currencies. */
  isManorRecharge?: boolean;
}

/** Shows what the player owns, always up to date, with a link to the shop. It is as wide as its slots. */
export const MoneyBar = ({ slots, w, flies = true, isManorRecharge = false, ...place }: MoneyBarProps): Element => (
  <node h={48} {...place}>
    <Layout type="horizontal" spacingX={14} resize="container" />
    <AssetsMoney playAnim={flies} isManorRecharge={isManorRecharge} />
    {slots.map((of) => (
      <MoneySlot of={of} w={w} />
    ))}
  </node>
);
