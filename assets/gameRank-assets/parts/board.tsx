import { BlockInput, type Element, Sprite, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  Figures,
  INK,
  ListView,
  LitTab,
  Note,
  Picture,
  Reading,
  Ribbon,
  RoundButton,
  Well,
} from '#client/kit/index.ts';
import type { Children } from '#client/kit/place.ts';
import { CardRow, ROW } from './rows.tsx';

const { ui } = R.common;

/** Distance from the left edge of the screen to the middle of the rows. */
export const ROWS_X = 546;
const WIDTH = 916;
/** How far the frame reaches beyond the screen's edge, which is needed on long screens. */
const BEYOND = 110;
const LIST = { top: 134, bottom: 124 };

export interface BoardProps {
  tabs: readonly string[];
  /** Shown beside the list. */
  children?: Children;
}

/** The rows of a board between its head and the own row. */
export const BoardList = ({ name, render, row }: { name: string; render: string; row: never }): Element => (
  <ListView name={name} render={render} row={row} x={ROWS_X} w={ROW.w + 4} h={400} gap={5} edges={LIST} gradual />
);

/** The leaderboard, which slides in from the left: tabs, list and the player's own row. It is as high as the screen. */
export const Board = ({ tabs, children }: BoardProps): Element => (
  <node name="nd_left" x={-667} w={WIDTH + 100} h={750} anchorX={0}>
    <Widget top={0} bottom={0} />
    <node name="nd_content" h={750} anchorX={0}>
      <Widget top={0} bottom={0} />
      <node name="nd_frame" x={(WIDTH - BEYOND) / 2} w={WIDTH + BEYOND} h={774}>
        <Widget top={-12} bottom={-12} />
        <Sprite spriteFrame={ui.dialog} />
        <BlockInput />
      </node>
      <node y={375}>
        <Widget top={0} />
        <Ribbon text="排行榜" w={330} x={ROWS_X} y={-40} />
        <RoundButton name="btn_quit" sign="back" tone="coral" size={56} x={52} y={-54} />
        <node name="nd_season" y={-106} active={false}>
          <Reading text="赛季结算" x={224} size={20} bold color={INK.soft} align="left" />
          <Figures name="ltxt_seanson" x={314} size={20} align="left" />
        </node>
        <Note name="lbl_desc" x={224} y={-106} size={20} align="left" />
        <RoundButton name="btn_rules" sign="help" size={42} x={850} y={-103} />
        <node name="nd_btnSelectArea" y={-134}>
          {tabs.map((text, index) => (
            <LitTab
              side
              mark="pick"
              text={text}
              w={184}
              h={66}
              size={text.length > 3 ? 24 : 27}
              x={116}
              y={-index * 74 - (index > 2 ? 14 : 0)}
            />
          ))}
        </node>
        <node name="nd_rankTypeArea" />
      </node>
      <Well w={ROW.w + 16} h={508} x={ROWS_X}>
        <Widget top={LIST.top - 6} bottom={LIST.bottom - 6} />
      </Well>
      <BoardList name="comp_List" render="onRankRender" row={R['gameRank-assets'].core.GameRankItem as never} />
      {children}
      <node y={-320}>
        <Widget bottom={67} />
        <node x={ROWS_X}>
          <CardRow own />
        </node>
      </node>
      <RoundButton name="btn_scorllToTop" sign="up" tone="sky" x={ROWS_X} y={150} />
      <RoundButton name="btn_scorllToBottom" sign="down" tone="sky" x={ROWS_X} y={-180} />
      <RoundButton name="btn_arrow" sign="back" tone="amber" size={64} x={WIDTH - 6} />
    </node>
  </node>
);

/** Lies below the board. Tapping it closes the board. */
export const BoardMask = (): Element => (
  <Picture name="nd_bgMask" src={ui.pixel} color={0x0a1c24} opacity={173}>
    <Widget left={0} right={0} top={0} bottom={0} />
  </Picture>
);
