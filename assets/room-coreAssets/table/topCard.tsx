import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { CARD, CardParts, Picture } from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';
import { PokerTop } from '#client/room/main/poker/PokerTop.ts';

const { Poker } = R.common.poker;

/** A small card, face up or down, with marks for both kinds of wild cards. */
export const TopCard = (place: Place): Element => (
  <node {...place} w={CARD.mini.w} h={CARD.mini.h}>
    <PokerTop />
    <CardParts kind="mini">
      <Picture name="wildTag_sky" src={Poker.wildTag_sky} active={false} />
      <Picture name="wildTag_floor" src={Poker.wildTag_floor} active={false} />
    </CardParts>
  </node>
);
