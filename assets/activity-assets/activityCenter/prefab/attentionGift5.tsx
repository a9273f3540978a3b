/*
 * Lays out three follow-up tasks, each a sheet with a picture, title, reward text, progress and
 * button. The script class has a lowercase name and is imported as Welfare because JSX reads a
 * lowercase tag as a built-in element.
 */
import { prefab } from '#engine';
import { welFareDialog as Welfare } from '#client/activity/welfare/welFareDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, GotMark, Heading, INK, Note, Picture, Progress, Sheet, TextButton } from '#client/kit/index.ts';
import { ACTIVITY } from '../../parts/activity.tsx';

const { gift } = R['activity-assets'].texture;
/**
 * Each entry is title, button text, picture. The const assertion keeps them as tuples, so
 * destructuring gives each part its own type.
 */
const ROWS = [
  ['收藏游戏', '去收藏', gift.sign],
  ['关注公众号', '去关注', gift.friend],
  ['添加浮窗', '去添加', gift.spark],
] as const;

/**
 * Rows are 118 high with a step of 130, leaving 12 between them. btn_go and the finish mark share
 * x 322.
 */
export default prefab(() => (
  <node name="attentionGift5" {...ACTIVITY}>
    <Welfare />
    <Heading text="关注有礼" size={30} color={INK.gold} align="left" x={-410} y={214} />
    <node name="nd_rows" y={96}>
      {ROWS.map(([title, action, picture], at) => (
        <Sheet w={820} h={118} y={-at * 130}>
          <Picture src={picture} w={76} h={76} x={-348} />
          <Heading text={title} size={26} align="left" x={-290} y={26} />
          <Note name="rewardlabel" size={20} align="left" x={-290} y={-22} w={260} />
          <Progress name="pg" w={220} h={24} x={116} tone="leaf" />
          <Figures name="pg_label" size={18} color={INK.white} edge={INK.main} x={116} />
          <TextButton name="btn_go" text={action} tone="jade" size="s" x={322} />
          <GotMark name="finish" x={322} />
        </Sheet>
      ))}
    </node>
  </node>
));
