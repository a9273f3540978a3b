/*
 * Builds the ranking shown after a series of games with friends: a podium for three players, two
 * places beside it, and buttons to share or to play again. The same function makes the text block
 * of all five places, so each place carries the same node names and differs in position and size.
 * The controller is on the root, while the visible parts, apart from the veil, are under one main
 * node.
 */
import { type Element, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  Avatar,
  CloseButton,
  EDGE,
  Figures,
  Heading,
  INK,
  Note,
  Ribbon,
  Sheet,
  TextButton,
  Veil,
} from '#client/kit/index.ts';
import { GameRankDialog } from '#client/room/openRoom/records/GameRankDialog.ts';
import { Glory, PaperRain } from '../room-resultAssets/panel/marks.tsx';
import { Podium } from '../room-resultAssets/panel/podium.tsx';

/**
 * The width of one column. The podium takes it as its own width, and the side places stand at 512
 * and -512, two columns from the middle. Names get 212 and sheets 216, which leaves 40 between
 * neighbouring sheets.
 */
const STEP = 256;

/** A player's points and wins, below the face. */
const lines = (isFirst = false): Element[] => [
  <Heading name="name_label" size={isFirst ? 34 : 29} color={INK.white} edge={EDGE.dark} y={-44} w={STEP - 44} />,
  <Sheet w={STEP - 40} h={isFirst ? 112 : 90} y={isFirst ? -130 : -114} />,
  <Note text="累计：" size={18} align="left" x={-96} y={isFirst ? -108 : -96} />,
  <Figures
    name="cumulative_score_label"
    size={isFirst ? 38 : 30}
    align="right"
    x={96}
    y={isFirst ? -108 : -96}
    w={142}
  />,
  <Note text="胜局：" size={18} align="left" x={-96} y={isFirst ? -152 : -132} />,
  <Figures name="winscore_label" size={24} align="right" x={96} y={isFirst ? -152 : -132} />,
];

/** The place of a friend who left earlier and is fourth or fifth. */
const Beside = ({ x }: { x: number }): Element => (
  <node x={x} y={168}>
    <Avatar name="nd_face" face={R.common.public.texture.special.face} size={84} y={48} />
    {lines()}
  </node>
);

/**
 * Index 0 is the winner: a 252 high block, a 148 face and the larger text. Among the side places
 * the right one comes before the left in child order.
 */
export default prefab(() => (
  <node name="friendGameRankDialog">
    <GameRankDialog />
    <Veil deep />
    <node name="nd_main">
      <Glory y={120} />
      <Ribbon text="对局排行" y={318} />
      <CloseButton x={560} y={310} />
      <Podium
        name="gameRanks"
        y={-208}
        w={STEP}
        heights={[252, 212, 178]}
        faces={[148, 112, 112]}
        lines={(at) => lines(at === 0)}
      >
        <Beside x={2 * STEP} />
        <Beside x={-2 * STEP} />
      </Podium>
      <Note name="lbl_again" text="本轮对局已结束，再来一场将会重新计算分数" size={20} color={INK.white} y={-238} />
      <TextButton name="shareRank_btn" text="分享排行" tone="sky" x={-130} y={-306} w={210} />
      <TextButton name="gameAgain_btn" text="再来一局" x={130} y={-306} w={210} />
      <PaperRain />
    </node>
  </node>
));
