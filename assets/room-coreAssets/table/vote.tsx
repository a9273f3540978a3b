import { type Element, Layout, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, INK, Note, Picture } from '#client/kit/index.ts';
import { Vote } from '#client/room/openRoom/vote/Vote.ts';

const { ui } = R.common;

interface SignProps {
  face: typeof ui.round_jade;
  sign: typeof ui.sign_check;
  active?: boolean;
}

const Sign = ({ face, sign, active = false }: SignProps): Element => (
  <Picture src={face} w={46} h={49} active={active}>
    <Picture src={sign} w={32} h={32} y={2} />
  </Picture>
);

/** Shows who asks to dissolve the friend room, and the time left for the vote. */
export const VotePanel = (): Element => (
  <Picture name="nd_vote" src={ui.shade_deep} w={330} h={112} active={false}>
    <Vote />
    <Widget top={104} centerX={0} />
    <node y={32}>
      <Layout spacingX={6} resize="container" />
      <Note text="投票解散中" size={22} bold color={INK.white} />
      <Figures name="time_label" text="(25)" size={24} color={0xffd978} />
    </node>
    <node name="vote_dissolve_list" y={-18}>
      {[-1, 0, 1].map((at) => (
        <node x={at * 76}>
          <Sign face={ui.round_off} sign={ui.sign_help} active />
          <Sign face={ui.round_jade} sign={ui.sign_check} />
          <Sign face={ui.round_coral} sign={ui.sign_close} />
        </node>
      ))}
    </node>
  </Picture>
);
