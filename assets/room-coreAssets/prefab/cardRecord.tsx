/*
 * Builds the card counter: a row of 15 figures with a count under each, and a well at the left for
 * small cards. The retract button comes before the sheet, so the sheet covers its upper part and
 * the arrow stays visible below. Wild tags, the multiple mark and its tips start inactive.
 */
import { prefab, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Bubble, Figures, INK, Note, Picture, Sheet, Well } from '#client/kit/index.ts';
import { RemeberPoker } from '#client/room/main/ui/RemeberPoker.ts';
import { TopCard } from '../table/topCard.tsx';

const { ui } = R.common;
const HEIGHT = 86;
/**
 * Heads and counts are both made from this list, so child i of the counts belongs to figure i. A
 * change of order moves both.
 */
const FIGURES = ['王', '王', '2', 'A', 'K', 'Q', 'J', '10', '9', '8', '7', '6', '5', '4', '3'];
/**
 * The last column, 14, is at -30 and the first at -30 - 14 × 31.6 = -472.4, measured from the
 * panel's right edge. That leaves about 14 units between the first stripe and the well.
 */
const COLUMN = 31.6;
/** Aligned to the right edge, because the space at the left varies. */
const columnAt = (i: number): number => -30 - (FIGURES.length - 1 - i) * COLUMN;
/**
 * Both jokers have the same figure, so just the index tells which one is red.
 */
const BIG_JOKER = 0;
/** The maximum number of small cards in any game. */
const CARDS = [0, 1, 2, 3, 4, 5, 6, 7];

/**
 * Even columns get a stripe of 27, narrower than the column of 31.6, so that gaps remain.
 */
const Head = ({ figure, i }: { figure: string; i: number }) => (
  <node x={columnAt(i)}>
    {i % 2 === 0 && <Picture src={ui.pixel} color={0xf7ecd9} w={27} h={66} />}
    <Figures size={23} text={figure} y={15} color={i === BIG_JOKER ? 0xd13a34 : 0x4a332a} />
  </node>
);

/** The card counter, at the upper edge. */
export default prefab(() => (
  <node name="cardRecord" w={620} h={HEIGHT}>
    <Widget top={8} centerX={0} />
    <RemeberPoker />
    <Picture name="btn_retract" src={ui.shade} w={60} h={40} y={-40}>
      <Picture src={ui.sign_up} w={16} h={16} y={-12} />
    </Picture>
    <Sheet name="bg_cardRecord" w={620} h={HEIGHT} />
    <node name="nd_content" x={-310}>
      <Well name="nd_well" w={110} h={66} x={10} anchorX={0} />
      <node name="layer_minipoker">
        {CARDS.map(() => (
          <TopCard scale={0.62} />
        ))}
      </node>
      <node name="nd_columns" x={620}>
        <node>
          {FIGURES.map((figure, i) => (
            <Head figure={figure} i={i} />
          ))}
        </node>
        <node name="layer_pokerCount">
          {FIGURES.map((_, i) => (
            <Figures size={23} text="0" x={columnAt(i)} y={-17} />
          ))}
        </node>
      </node>
      <node name="layer_wildTag">
        <Picture src={R.common.poker.Poker.wildTag_sky} w={22} h={22} y={34} active={false} />
        <Picture src={R.common.poker.Poker.wildTag_floor} w={22} h={22} y={34} active={false} />
      </node>
      <Picture name="multiple_mask" src={ui.tag_coral} x={96} y={-38} w={48} h={26} active={false}>
        <Note size={18} bold color={INK.white} />
      </Picture>
      <Bubble name="multiple_tips" w={220} h={48} x={96} y={-52} down={false} active={false}>
        <Note size={20} />
      </Bubble>
    </node>
  </node>
));
