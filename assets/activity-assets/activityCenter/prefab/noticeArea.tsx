/*
 * Lays out a notice page: a gold title over a long text on one sheet. Both start without text and
 * are reached by name.
 */
import { prefab } from '#engine';
import { NoticeArea } from '#client/activity/activityCenter/NoticeArea.ts';
import { Heading, INK, LongText, Sheet } from '#client/kit/index.ts';
import { ACTIVITY } from '../../parts/activity.tsx';

export default prefab(() => (
  <node name="noticeArea" {...ACTIVITY}>
    <NoticeArea />
    <Sheet w={820} h={478} />
    <Heading name="title" y={190} size={32} color={INK.gold} />
    <LongText name="lbl_content" w={740} h={350} y={-24} size={24} />
  </node>
));
