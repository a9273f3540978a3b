import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { CARD, Picture } from '#client/kit/index.ts';

/** The card that flies to a hand during the deal. */
export default prefab(() => (
  <Picture name="pre_postView" src={R.common.poker.Poker.poker_view_back} w={CARD.hand.w} h={CARD.hand.h} />
));
