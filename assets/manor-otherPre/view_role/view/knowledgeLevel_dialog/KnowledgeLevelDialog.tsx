/*
 * Lays out the screen shown on a new knowledge level, inside the shared Triumph frame.
 */
import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { EDGE, Heading, INK, Picture, Title } from '#client/kit/index.ts';
import { KnowledgeLevelDialog } from '#client/src/manor/view_role/KnowledgeLevelDialog.ts';
import { Triumph } from '../../../parts/triumph.tsx';

const { ui } = R.common;

/**
 * Two pairs show the change from old to new, each with an arrow between. The old values stand
 * left, smaller and with a wood edge; the new ones stand right and larger, 120 against 84 and 52
 * against 40.
 */
export default prefab(() => (
  <node name="KnowledgeLevelDialog" w={1334} h={750}>
    <KnowledgeLevelDialog />
    <Triumph>
      <Title name="lbl_last" size={84} x={-120} y={246} edge={EDGE.wood} />
      <Picture src={ui.sign_next} w={64} h={64} y={240} />
      <Title name="lbl_cur" size={120} x={120} y={248} edge={EDGE.amber} />
      <Heading name="lbl_knowledge" size={34} color={INK.white} y={157} w={800} />
      <Heading name="lbl_effect" size={28} color={INK.white} y={62} w={500} />
      <Title name="lbl_lastNum" size={40} x={-110} y={0} edge={EDGE.wood} />
      <Picture src={ui.sign_next} w={38} h={38} />
      <Title name="lbl_curNum" size={52} x={110} y={0} edge={EDGE.jade} />
    </Triumph>
  </node>
));
